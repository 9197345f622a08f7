/*
 * Plays with the star plate through its windows and compares what the client shows with what the
 * server holds. StarPlateTests starts on a map where the plate can be edited: a tap on a stone
 * changes the open window, and hiding the window hands the choice to the module and the server.
 * DreamtPlateTests starts inside a dream, where editing is barred, and has to travel out before
 * stones can be polished or laid. Both start the sample world in their constructors, and the
 * expected counts and slots rest on what it contains.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A plate of night sky, its stones, and what the server holds of them.</summary>
public sealed class StarPlateTests : GameTest
{
    /// <summary>
    /// Stones and items are numbered separately: 2901 is a stone in GetGemLevel and the dust in
    /// GetItemCount, so the call decides which is meant.
    /// </summary>
    const string EVENING = "2901", MOON = "2902", DROP = "2903", HEART = "2904", DUST = "2901";

    public StarPlateTests() : base(sampleWorld: true)
    {
        Start();
        Enter("plate");
    }

    static string[] Slots => moduleDreamStarPlate.GetCurPlateData()!.gemIds;

    /// <summary>
    /// Asks the server anew at each reading, whereas Slots reads the client's copy. A test that
    /// checks both proves that they agree.
    /// </summary>
    RespDreamStarPlate.Plate Held => Account.Ask(new ReqGetDreamStarPlateData()).data!.plate!;

    /// <summary>
    /// Finds a cell by the name of its picture, which is the second entry of the icon, because the
    /// order in the grid is not fixed here. First throws if none of the six cells shows it.
    /// </summary>
    static Node Cell(GridView grid, string[]? icon) =>
        Enumerable.Range(0, 6).Select(grid.GetItemByIndex)
            .First(cell => cell!.Get<DreamStarPlateSetItem>()!.icon.Sprite?.Name == icon![1])!;

    void Choose(DreamStarPlateSetView window, string gem) => Tap(Cell(window.gvGems, moduleDreamStarPlate.GetGemIcon(gem)));

    [Fact]
    public void Stones_change_places_and_come_out_again()
    {
        DreamStarPlateSetView.Show(0);
        var window = Opened<DreamStarPlateSetView>();
        // The plate begins as evening, moon, empty, with the first slot selected. This tap swaps
        // the two stones, the next one takes the moon out, and the heart then goes into the third
        // slot, which leaves empty, evening, heart.
        Choose(window, MOON); // from the second slot into the first
        Choose(window, MOON); // and out
        Tap(window.editgem_plate.imgGems[2].Node);
        Choose(window, HEART);
        Choose(window, DROP); // nobody owns it yet
        Assert.True(window.editgem_plate.objGemOutlines[2].ActiveSelf);
        // The module still has the old stones, since the window keeps its changes to itself until
        // it is hidden.
        Assert.Equal([EVENING, MOON, ""], Slots);
        window.Hide();
        Step(30);
        string[] chosen = ["", EVENING, HEART];
        Assert.Equal(chosen, Slots);
        Assert.Equal(chosen, Held.gemIds);

        // A refused update returns false and must leave the client's slots as they were.
        Server.Faults.Next("updateDreamStarPlateGems", Fault.Refuse(ErrorCodes.NOT_THERE));
        Assert.False(Wait(moduleDreamStarPlate.UpdateDreamStarPlateGems([MOON, "", ""])));
        Assert.Equal(chosen, Slots);
    }

    [Fact]
    public void A_slow_server_takes_nothing_back_that_was_picked()
    {
        // Both answers come late, so the polishing ends while the window is open with a stone
        // already picked. Its answer must not put the old slots back.
        Server.Faults.Next("upgradeDreamStarPlateGem", Fault.Late(2));
        Server.Faults.Next("updateDreamStarPlateGems", Fault.Late(2));
        var polished = moduleDreamStarPlate.UpgradeDreamStarPlateGem(DROP);
        DreamStarPlateSetView.Show(0);
        var window = Opened<DreamStarPlateSetView>();
        Choose(window, MOON);
        Assert.True(Wait(polished));
        window.Hide();
        Step(30);
        Assert.Equal([MOON, EVENING, ""], Slots);
        // Nobody waits for this update, so the next one is sent right behind it. The server has to
        // end with the later of the two.
        moduleDreamStarPlate.UpdateDreamStarPlateGems(["", "", ""]).Forget();
        Assert.True(Wait(moduleDreamStarPlate.UpdateDreamStarPlateGems([MOON, EVENING, ""])));
        Assert.Equal([MOON, EVENING, ""], Held.gemIds);
    }

    [Fact]
    public void A_new_sky_takes_one_tap()
    {
        Account.Give("2912", 1);
        Tap(Opened<DreamStarPlateNewView>().btnOk);
        Assert.True(moduleDreamStarPlate.HasNewBackgrounds() && moduleDreamStarPlate.ShowNotice());
        DreamStarPlateSetView.Show(1);
        var window = Opened<DreamStarPlateSetView>();
        Tap(window.gvPlates.GetItemByIndex(2)!);
        Tap(window.gvPlates.GetItemByIndex(3)!); // still rolled up
        window.Hide();
        Step(30);
        // The tap on the fourth sky changed nothing: client and server both hold the third, 2903,
        // and the notice is gone.
        Assert.Equal(("2903", "2903", false),
            (moduleDreamStarPlate.GetCurPlateData()!.background, Held.background, moduleDreamStarPlate.HasNewBackgrounds()));
    }

    [Fact]
    public void Dust_makes_stones()
    {
        Assert.Equal((QMConfig.DREAMSTARPLATE_GEMSTATUS_CANNOTUPGRADE, QMConfig.DREAMSTARPLATE_GEMSTATUS_CANUPGRADE),
            (moduleDreamStarPlate.GetGemStatus(EVENING), moduleDreamStarPlate.GetGemStatus(DROP)));
        Assert.True(Wait(moduleDreamStarPlate.UpgradeDreamStarPlateGem(DROP)));
        // The first polish leaves six dust and the second uses them up, so the heart stays at
        // level 1.
        Assert.Equal((1, 6), (moduleDreamStarPlate.GetGemLevel(DROP), moduleItem.GetItemCount(DUST)));
        Assert.True(Wait(moduleDreamStarPlate.UpgradeDreamStarPlateGem(DROP)));
        Assert.False(Wait(moduleDreamStarPlate.UpgradeDreamStarPlateGem(HEART))); // no dust is left
        Assert.Equal((2, 1, 0),
            (moduleDreamStarPlate.GetGemLevel(DROP), moduleDreamStarPlate.GetGemLevel(HEART), moduleItem.GetItemCount(DUST)));
    }

    /// <summary>
    /// Slots may come as a list of numbers or as a list of stones, or be missing. Whatever is
    /// missing is filled with empty strings: a single stone 2902 gives "2902||".
    /// </summary>
    [Theory]
    [InlineData("""{ "_gemIds": ["2901", "", "2904"] }""", "2901||2904")]
    [InlineData("""{ "gems": [{ "tplId": "2902" }] }""", "2902||")]
    [InlineData("{}", "||")]
    public void A_plate_always_has_three_slots(string sent, string slots) =>
        Assert.Equal(slots, string.Join('|', Json.Read<RespDreamStarPlate.Plate>(sent)!.gemIds));

    /// <summary>
    /// The first dream gives level 1. After that the limits are 5, 15 and 30, so the steps from
    /// level 2 on take 10 and 15 dreams; 29 is still level 3.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(4, 1)]
    [InlineData(5, 2)]
    [InlineData(15, 3)]
    [InlineData(29, 3)]
    [InlineData(30, 4)]
    public void Each_level_takes_five_dreams_more(int dreams, int level) => Assert.Equal(level, StarPlate.LevelAt(dreams));

    [Fact]
    public void A_level_is_told_once_and_every_third_brings_a_sky()
    {
        // The level shown last is set to 3, so that reaching 6 is news.
        moduleUser.SetConfig("LastShowDreamStarPlateLevel", 3);
        Account.Give("2903", 6); // from level 3 to 6
        Assert.Equal("6", Opened<DreamStarPlateUpgradeView>().lblSegment.Value);
        Tap(Opened<DreamStarPlateUpgradeView>().btnOk);
        Tap(Opened<DreamStarPlateNewView>().btnOk);
        // Sends the level again that was just shown, which must not announce it a second time. The
        // message names no stones, and the slots read as three empty ones afterwards: they are not
        // kept from before.
        Account.Connection!.Send("dreamStarPlateUpdate", body: new { data = new { level = 6 } });
        Step(60);
        Assert.False(moduleDreamStarPlate.CanShowLevelUp());
        Assert.Equal("|| 2901", $"{string.Join('|', Slots)} {moduleDreamStarPlate.GetCurPlateData()!.background}");
    }

    [Fact]
    public void Others_see_the_plate_on_the_card()
    {
        // The player looks at his own card by the way that leads to other people's.
        var card = Wait(moduleOtherUser.GetOtherAccountBaseInfo(Account.Id, 0))!;
        AccountOtherInfoView.Show(card);
        var window = Opened<AccountOtherInfoView>();
        Tap(window.toggle_astrolabe.obj);
        // An empty slot is drawn in a clear colour.
        Assert.Equal(("3", "item-stone-evening-star", Color.Clear),
            (window.plate.lblSegment.Value, window.plate.imgGems[0].Sprite!.Name, window.plate.imgGems[2].Color));
        Tap(window.plate.Node);
        Assert.True(Opened<DreamStarPlateShowView>().plate.imgGems[1].Sprite!.Name == "item-stone-moon");
    }

    [Fact]
    public void The_server_takes_no_stone_that_nobody_has()
    {
        // In turn: one stone in two slots, a stone that the player lacks, a list shorter than
        // three, and a sky that he lacks.
        Refused(ErrorCodes.IMPOSSIBLE,
            new ReqUpdateDreamStarPlateGems(["2901", "2901", ""]),
            new ReqUpdateDreamStarPlateGems(["2905", "", ""]),
            new ReqUpdateDreamStarPlateGems(["2901"]),
            new ReqUpdateDreamStarPlateBackground("2904"));
        Refused(ErrorCodes.NOT_THERE, new ReqUpgradeDreamStarPlateGem("9"));
    }
}

/// <summary>How dreams bring the star plate.</summary>
public sealed class DreamtPlateTests : GameTest
{
    public DreamtPlateTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("dreamer-deep");
    }

    /// <summary>Goes to another map, and waits until it is loaded.</summary>
    void Travel(Func<Task<bool>> go)
    {
        // The event is awaited before the journey begins, or a quick arrival could be missed.
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        Assert.True(Wait(go()));
        Until(() => loaded.IsCompleted, 60);
    }

    [Fact]
    public void Dreams_bring_the_plate_and_its_dust_but_nobody_rearranges_stars_meanwhile()
    {
        var plates = moduleDreamStarPlate;
        Assert.Equal((1, 3, QMConfig.DREAMSTARPLATE_GEMSTATUS_CANUPGRADE),
            (plates.GetLevel(), Account.Count("2901"), plates.GetGemStatus("2901")));
        // There is dust enough for polishing, yet inside the dream the notice, the polishing and
        // the window are all held back. After the journey the same polish succeeds.
        Assert.Equal((false, false), (plates.CanEdit(), plates.ShowNotice()));
        Assert.False(Wait(plates.UpgradeDreamStarPlateGem("2901")));
        DreamStarPlateSetView.Show(2);
        Never(static () => Window<DreamStarPlateSetView>() is not null, 0.5f);
        Travel(moduleGuildMine.GuildMineFinishMap);
        Assert.True(plates.ShowNotice());
        Assert.True(Wait(plates.UpgradeDreamStarPlateGem("2901")));
    }

    [Fact]
    public void What_lies_on_the_plate_helps_from_the_first_dream_on()
    {
        var mine = moduleGuildMine;
        Travel(mine.GuildMineFinishMap);
        Account.Give("2901", 20);
        // The gift reaches the client a little later than the account. Dust was there before, so
        // the count has to pass 20.
        Until(() => moduleItem.GetItemCount("2901", QMConfig.BAG_TYPE_FORCE_NORMAL) > 20);
        var plates = moduleDreamStarPlate;
        Assert.True(Wait(plates.UpgradeDreamStarPlateGem("2905")) && Wait(plates.UpgradeDreamStarPlateGem("2903")));
        Assert.True(Wait(plates.UpdateDreamStarPlateGems(["2905", "", "2903"])));
        int dust = Account.Count("2901");
        Travel(() => mine.GuildMineEnterMap("", "", "", autoBuy: false));
        Step(10);
        Assert.Equal(dust, Account.Count("2901")); // one has to find a way out first
        // Client and server each work out the blessings of the plate by themselves, and the two
        // results must be equal.
        Assert.Equal((2, 2), (mine.GetBuffValueByParam(QMConfig.GMINEBUFFTOOLSALL), Blessings.Sum(Account, QMConfig.GMINEBUFFTOOLSALL)));
        Assert.Equal((-10, -10), (mine.GetBaseData()!.awakeValue, GuildMine.Need(Account).awakeValue));
    }
}
