/*
 * Follows a player's finds from the dream bag to the bag at home, to money or to the post, and
 * counts them on the server's account. WakeUp leads to the window where finds are chosen; from
 * there the list kept in moduleGuildMine goes to the server as guildMineRecoveryItem, either by
 * way of the windows or by a direct call. Other tests take the chute, the shop, the cups and the
 * firework, and the last one works out levels from plain numbers. A player has to Enter before a
 * map is loaded.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Whatever goes wrong after a run, each find is at home, still to be chosen or in the post, and never there twice.</summary>
public sealed class WayHomeTests : GameTest
{
    const string SOCK = "2811", SHEEP = "2812", MINUTE = "2831";

    public WayHomeTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
    }

    int AtHome(string item) => Account.Count(item);

    int Dreamt(string item) => Account.Count(item, Bags.Dream);

    /// <summary>
    /// Looks the window up by its class name, so LayoutType needs a member of the same name, or
    /// Enum.Parse throws. Null means that the window isn't there or is hidden just now.
    /// </summary>
    static T? Shown<T>() where T : LayoutBase =>
        GUIManager.Instance.GetLayoutData(Enum.Parse<LayoutType>(typeof(T).Name))?.LayoutIntance is T { isShow: true } window
            ? window
            : null;

    void WakeUp()
    {
        Enter("waker");
        LoadMap(701);
        // The condition also acts: as long as the choice isn't on screen, it hides the main menu's
        // views whenever it is asked.
        Until(static () =>
        {
            if (Shown<GuildMineSelectRecycleView>() is not null) return true;
            GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews); // whatever greets the player comes first
            return false;
        }, 30);
    }

    [Fact]
    public void Only_the_green_button_decides()
    {
        WakeUp();
        int socks = Dreamt(SOCK), sheep = Dreamt(SHEEP), money = moduleUser.GetFinance("money");
        moduleGuildMine.AddRecoveryList($"Dream-{SOCK}");
        // Going back must not close the window. Hide does close it, but decides nothing, so the
        // socks are still in the dream afterwards.
        Shown<GuildMineSelectRecycleView>()!.GoBack();
        Step(60);
        Assert.NotNull(Shown<GuildMineSelectRecycleView>());
        Shown<GuildMineSelectRecycleView>()!.Hide(); // as when the connection is lost
        Step(60);
        Assert.Equal((socks, 0), (Dreamt(SOCK), AtHome(SOCK)));

        // True as long as a choice is open, and then the window comes back; once the finds are
        // settled the same call gives false.
        Assert.True(moduleGuildMine.BringHome());
        Until(static () => Shown<GuildMineSelectRecycleView>() is not null, 30);
        Tap(Shown<GuildMineSelectRecycleView>()!.btn_next);
        Until(static () => Shown<ConfirmView>() is not null, 10); // there was room for more
        Tap(Shown<ConfirmView>()!.btn_ok);
        Until(static () => Shown<GuildMineExclusiveItemView>() is not null, 30);
        Assert.Equal(socks, Dreamt(SOCK));
        // Denied once, the request has to get through without the player's help: the window closes
        // and the finds arrive all the same.
        Server.Faults.Next("guildMineRecoveryItem", Fault.Deny(ErrorCodes.TOO_EARLY));
        Tap(Shown<GuildMineExclusiveItemView>()!.btn_ok);
        Until(static () => Shown<GuildMineExclusiveItemView>() is null, 30);
        // One entry stands for the whole stack of socks. The sheep weren't chosen, so they leave
        // the dream without coming home, and money grows instead.
        Assert.Equal((0, socks, 0, 0, 0), (Dreamt(SOCK), AtHome(SOCK), Dreamt(SHEEP), AtHome(SHEEP), Dreamt(MINUTE)));
        Assert.True(sheep > 0 && moduleUser.GetFinance("money") > money);
        Assert.Equal(0, moduleGuildMine.GetBaseData()!.recoverySign);
        Assert.False(moduleGuildMine.BringHome());
    }

    [Fact]
    public void Nobody_falls_asleep_again_before_choosing_what_to_keep()
    {
        WakeUp();
        Shown<GuildMineSelectRecycleView>()!.Hide();
        Step(60);
        GuildMineEntryView.Show();
        // The entry button must lead back to the choice, and no run may have begun on the server.
        Tap(Opened<GuildMineEntryView>().btn_entry);
        Opened<GuildMineSelectRecycleView>();
        Assert.Null(GuildMine.Of(Account));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nothing_is_there_twice_or_not_at_all_when_the_line_fails(int trouble)
    {
        WakeUp();
        int socks = Dreamt(SOCK);
        moduleGuildMine.AddRecoveryList($"Dream-{SOCK}");
        Server.Faults.Next("guildMineRecoveryItem", ((Fault[])[Fault.Drop, Fault.Twice, Fault.Half, Fault.Close])[trouble]);
        // Taken before the trouble, so that the check reads the same account however the
        // connection ends.
        var account = Account;
        moduleGuildMine.GuildMineRecoveryItem().Forget();
        // A fixed wait rather than Until: a second delivery that came after the first would
        // otherwise go unseen.
        Step(600);
        Assert.Equal((0, socks), (account.Count(SOCK, Bags.Dream), account.Count(SOCK)));
    }

    [Fact]
    public void Whoever_is_cut_off_while_his_finds_fly_home_chooses_again()
    {
        WakeUp();
        Tap(Shown<GuildMineSelectRecycleView>()!.btn_select);
        Tap(Shown<GuildMineSelectRecycleView>()!.btn_next);
        // Cut right after the tap, while the finds are on their way. The client has to reconnect
        // by itself and offer the choice anew.
        Server.Connections[^1].Close();
        Until(static () => moduleView.isReconnect, 5);
        Until(static () => moduleMap.IsMapSettled(), 30);
        Never(static () => Shown<GuildMineExclusiveItemView>() is not null, 2); // nobody could leave it, as nothing is chosen any more
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Until(static () => Shown<GuildMineSelectRecycleView>() is not null, 30);
    }

    [Fact]
    public void Nobody_takes_home_what_he_has_not_found()
    {
        WakeUp();
        int all = Account.StacksIn(Bags.Dream).Count();
        // Each list has to be refused as a whole, also the last, where a sock stands beside a bad
        // entry. The entries go straight into the list, past AddRecoveryList, so that nothing is
        // sorted out on the way in.
        foreach (string[] list in (string[][])[[], ["Item-1001"], [$"Dream-{SOCK}", $"Dream-{SOCK}"], [$"Dream-{MINUTE}"], ["Dream-2800"],
            [$"Dream-{SOCK}", "Dream-9"]])
        {
            moduleGuildMine.ClearRecoveryList();
            moduleGuildMine.GetRecoveryList().AddRange(list);
            Assert.False(Wait(moduleGuildMine.GuildMineRecoveryItem()));
        }
        Assert.Equal(all, Account.StacksIn(Bags.Dream).Count());
    }

    [Fact]
    public void When_the_season_is_over_the_post_brings_everything()
    {
        WakeUp();
        int socks = Dreamt(SOCK);
        Server.World.Ahead += TimeSpan.FromDays(13);
        Step(180);
        Assert.Equal((0, 0), (Dreamt(SOCK), Dreamt(MINUTE)));
        Assert.Null(Shown<GuildMineSelectRecycleView>());
        Assert.True(Account.HasMail("2800"));
        Assert.Equal(0, AtHome(SOCK));
        // Without socks at the start, the zeros above would prove nothing.
        Assert.True(socks > 0);
        foreach (var letter in Ask(new ReqGetMailList()).data.Where(static letter => letter.mailId == "2800"))
            Assert.InRange(Ask(new ReqGetMailInfo(letter.gId)).data!.rewardIds.Length, 1, 6); // the window shows no more
    }

    [Fact]
    public void Breakfast_is_over_when_the_post_has_brought_it()
    {
        WakeUp();
        Shown<GuildMineSelectRecycleView>()!.Hide();
        GuildMineExclusiveItemView.Show();
        Until(static () => Shown<GuildMineExclusiveItemView>() is not null, 10);
        // Leaving the Circle sends the finds off by post, so the open window has nothing left to
        // decide and must close by itself.
        Account.Guild!.Remove(Account);
        Until(static () => Shown<GuildMineExclusiveItemView>() is null, 10);
    }

    [Fact]
    public void Who_leaves_his_Circle_in_the_middle_of_a_dream_wakes_up_and_gets_his_finds()
    {
        Enter("finder");
        LoadMap(712);
        Account.Guild!.Remove(Account);
        Step(600);
        Assert.Null(GuildMine.Of(Account));
        Assert.Equal(0, Dreamt(SOCK));
        Assert.True(Account.HasMail("2800"));
        Assert.NotEqual(712, MapManager.CurMapId);
    }

    [Fact]
    public void The_chute_takes_three_and_rattles_once()
    {
        Enter("finder");
        LoadMap(712);
        var chute = MapManager.Instance.GetObjectDataByResourceID(2428101, find_in_fog: false, find_fog_first: false)!;
        int restless = GuildMine.Need(Account).awakeValue, socks = Dreamt(SOCK);
        string[] finds = [.. moduleItem.GetGuildMineItemList(ModuleGuildMine.FIND, sort: true)!];
        // Four are too many, and the refusal must not use the chute up; after three have gone in,
        // even one more is refused.
        Assert.False(Throw(4));
        Assert.True(Throw(3));
        // Counts on the socks being among the first three by gid. They go home as a whole stack,
        // and itemCount falls by one for each entry.
        Assert.Equal((0, socks, restless + 10, finds.Length - 3),
            (Dreamt(SOCK), AtHome(SOCK), moduleGuildMine.GetBaseData()!.awakeValue, moduleGuildMine.GetBaseData()!.itemCount));
        Assert.False(Throw(1));

        bool Throw(int count)
        {
            moduleGuildMine.AutoSelectRecovery(count, finds.OrderBy(static gid => gid));
            return Wait(moduleGuildMine.GuildMineRecovery("712", $"{chute.id}"));
        }
    }

    [Fact]
    public void Hush_is_sold_three_times_in_a_run_at_the_server_s_price()
    {
        Enter("finder");
        LoadMap(712);
        int spiritual = Account.Finance("spiritual"), gems = Account.Finance("superMoney");
        Assert.False(Wait(moduleGuildMine.GuildMineBuySpiritual("50001")));
        for (int i = 1; i <= 4; i++)
        {
            Assert.Equal(i < 4, Wait(moduleGuildMine.GuildMineBuySpiritual("2813")));
            Assert.Equal(Math.Min(i, 3), moduleGuildMine.GetBaseData()!.buySpiritualTimes);
        }
        var once = Account.Need<TplGoods>("2813");
        Assert.Equal((spiritual + 3 * once.itemNum, gems - 3 * (int)once.financeNum),
            (Account.Finance("spiritual"), Account.Finance("superMoney")));
    }

    [Fact]
    public void The_last_cup_may_spill_if_one_doesn_t_mind()
    {
        Enter("waker");
        LoadMap(701);
        int most = moduleGuildMine.GetMaxSpiritual();
        // ChangeFinance takes a difference: adding most - 5 minus the present amount leaves
        // exactly 5 below the limit.
        Account.ChangeFinance("spiritual", most - 5 - Account.Finance("spiritual"));
        // Giving the negative count empties the stock, which leaves 2821 as the cup to choose.
        foreach (string other in (string[])["2822", "2823"]) Account.Give(other, -Account.Count(other));
        Step(10);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Step(30);
        AddSpiritualView.Show();
        Until(static () => Shown<AddSpiritualView>() is not null, 10);
        var window = Shown<AddSpiritualView>()!;
        int cups = Account.Count("2821");
        Assert.Equal("0", window.lbl_num.Value); // it wouldn't fit
        Tap(window.btn_certain);
        Tap(window.btn_add);
        Until(static () => Shown<ConfirmView>() is not null, 10);
        Tap(Shown<ConfirmView>()!.btn_ok);
        Tap(window.btn_add);
        // After the consent one cup may be added, but no second. The label shows only the 5 that
        // fit, while the account gets the full value: a cup of 20 would end 15 above the limit.
        Assert.Equal(("1", "+5", cups), (window.lbl_num.Value, window.lbl_offset.Value, Account.Count("2821")));
        Tap(window.btn_certain);
        int cup = moduleTpl.GetItemTpl("2821")!.value;
        Assert.Equal((most - 5 + cup, cups - 1), (Account.Finance("spiritual"), Account.Count("2821")));
    }

    [Fact]
    public void A_dreamt_firework_burns_and_leaves_those_of_the_town_alone()
    {
        Enter("finder");
        Account.Give("10099", 1);
        LoadMap(712);
        int own = BagDataManager.Instance.GetGuildMineBombCount(), spiritual = Account.Finance("spiritual");
        MapCameraController.instance.PreCreateGuildMineBomb(new(640, 360, 0));
        MapCameraController.instance.MoveToFreePlace();
        var bomb = MapCameraController.instance.CurEditingObj!;
        Until(() => bomb.Node.GetBelow<ObjGuildMineBombNode>() is not null, 10);
        var fuse = bomb.Node.GetBelow<ObjGuildMineBombNode>()!;
        Assert.False(fuse.obj_fire.ActiveSelf);
        MapCameraController.instance.CreateOrMoveBuilding();
        Assert.True(fuse.obj_fire.ActiveSelf);
        Until(static () => !MapManager.Instance.isBombing, 10);
        Step(10);
        Assert.Equal((own - 1, 1, spiritual),
            (BagDataManager.Instance.GetGuildMineBombCount(), BagDataManager.Instance.GetBombCount(), Account.Finance("spiritual")));
    }

    /// <summary>
    /// The level counts the thresholds reached; progress and goal are measured from the last one.
    /// For 449 that is 300, so level 3 with 449 - 300 = 149 out of 450 - 300 = 150. A value of -40
    /// counts as 0, and past the last threshold 500 gives 50 of 50, a goal already met.
    /// </summary>
    [Theory]
    [InlineData(-40, 0, 0, 100)]
    [InlineData(99, 0, 99, 100)]
    [InlineData(100, 1, 0, 100)]
    [InlineData(449, 3, 149, 150)]
    [InlineData(500, 4, 50, 50)]
    public void Restlessness_has_levels(int value, int level, int progress, int goal)
    {
        var now = Restlessness.Of(new() { awakeValues = [100, 200, 300, 450] }, value);
        Assert.Equal((level, progress, goal), (now.Level, now.Progress, now.Goal));
    }
}
