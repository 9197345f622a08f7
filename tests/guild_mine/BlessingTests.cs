/*
 * Plays the buffs of a dream run through the real windows and module calls, and compares what the
 * client's moduleGuildMine knows with what the server holds in Blessings, PlayerMap and the run.
 * xUnit builds the class anew for each case, so the constructor puts each one into dream 711 as
 * the player "wishful". From there Wish sets what is held, Go moves on to a stage, and There
 * changes the server's state and lets the client catch up. Where fog is what is being checked,
 * GuildMineEnterMap is called directly, since Go would lift the fog itself.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Blessings, the buffs of the guild mine: what works, what is offered, and who gives them.</summary>
public sealed class BlessingTests : GameTest
{
    /// <summary>
    /// Kept as strings because the module calls take them so; Thing turns one into the number under
    /// which MapManager keeps it.
    /// </summary>
    const string LIGHT = "7401", LAMP = "7402", PROFITEER = "7411", MIRROR = "7432";

    /// <summary>
    /// Looked up at each use, so it also holds after a test has ended one run and begun another.
    /// </summary>
    GuildMineRun Run => GuildMine.Need(Account);

    public BlessingTests() : base(sampleWorld: true)
    {
        Start();
        // Entering can open windows at once, so the GUI has to be ready first.
        Until(static () => GUIManager.Instance.IsInit);
        Enter("wishful");
        LoadMap(711);
    }

    /// <summary>
    /// Steps ten frames after the change, so that its news can reach the client before the test
    /// reads anything there.
    /// </summary>
    void There(Action happens)
    {
        happens();
        Step(10);
    }

    /// <summary>Gives the player exactly these wishes, with nothing on offer.</summary>
    void Wish(params string[] ids)
    {
        // Settles a pending offer by taking its first wish; whatever that brings is taken away
        // again below. The result is ignored, as there may be no offer.
        Wait(moduleGuildMine.GuildMineSelectBuffForMap(0));
        There(() =>
        {
            foreach (var old in moduleGuildMine.GetGuildMineBuff()) Blessings.TakeAway(Account, old.tplId);
            foreach (string id in ids) Blessings.Give(Account, id);
        });
    }

    /// <summary>Goes on to a stage, and clears all fog there.</summary>
    void Go(string stage)
    {
        There(() => PlayerMap.Of(Account, Run.MapId).LiftFog());
        // Asked for before the move starts, so that an arrival during the call isn't missed.
        var arrived = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        Assert.True(Wait(moduleGuildMine.GuildMineEnterMap("1", stage, "", autoBuy: false)));
        // Run.MapId names the new dream by now, so this lifts the fog of another map than the
        // first call did.
        There(() => PlayerMap.Of(Account, Run.MapId).LiftFog());
        Wait(arrived);
    }

    /// <summary>
    /// A present is an upgrade by one step to the game, so it goes through moduleMap and not
    /// through moduleGuildMine.
    /// </summary>
    static Task<bool> Give(string itemId, int kind) => moduleMap.BuildUpgrade(itemId, kind, 1, new(), null, null);

    /// <summary>
    /// Only for things on the map that is loaded now, with their object already built; otherwise
    /// this throws.
    /// </summary>
    static BaseGameObject Thing(string id) => MapManager.Instance.GetGameObjectData(id.ToInt())!.mBaseGameObject!;

    /// <summary>
    /// Held buffs are written as id/layer. In the fourth case 28041 wins its kind first, then 28051
    /// wins another, then 28043 beats 28041 and goes to the end, which gives "28051 28043". Its
    /// layer of 0 doesn't keep it from winning.
    /// </summary>
    [Theory]
    [InlineData("28041/-1 28042/-1", "28042", "28041")] // the stronger one
    [InlineData("28042/-1 28041/-1", "28042", "28041")]
    [InlineData("28041/2 28041/2", "28041", "")]
    [InlineData("28041/-1 28051/-1 28043/0", "28051 28043", "28041")] // in the order in which they won
    [InlineData("28061/-1 28099/-1", "28061", "")] // the second doesn't exist
    public void Of_each_kind_only_the_best_works(string held, string working, string outshone)
    {
        var all = held.Split(' ').Select(static one => one.Split('/'))
            .Select(static one => new GuildMineBuffData { tplId = one[0], layer = one[1].ToInt() }).ToArray();
        string[] now = [.. GuildMineBuffRules.Working(all, moduleTpl.GetGuildMineBuffTpl).Select(static row => row.id)];
        Assert.Equal(working, string.Join(' ', now));
        // What is held but doesn't work must be exactly the outshone ones. Distinct lets 28041,
        // held twice, count once, and 28099 is left out because it has no row and so is neither
        // working nor outshone.
        Assert.Equal(outshone,
            string.Join(' ', all.Select(static one => one.tplId).Distinct().Except(now).Where(static id => id != "28099")));
    }

    [Fact]
    public void A_new_dream_waits_with_three_wishes_until_one_is_chosen()
    {
        GUIManager.Instance.HideLayouts([]); // closes whatever else greets the player
        var view = Opened<GuildMineBuffView>();
        Assert.Equal(3, Blessings.Offers(Account).DistinctBy(static buff => buff.tplId).Count());
        Tap(view.btn_certain); // nothing is chosen yet
        // Closes the window without a choice; the offer stays open, so the window has to come back
        // by itself.
        GUIManager.Instance.HideLayouts([]);
        Until(static () => Window<GuildMineBuffView>() is null);
        view = Opened<GuildMineBuffView>();
        // Read from the server's list, while the tap goes to the tile with the same index, so both
        // must keep the same order.
        string wished = Blessings.Offers(Account)[1].tplId;
        Tap(view.buff_items[1].Node);
        // Three taps in a row may still bring just one wish, as the list with a single entry shows
        // below.
        Tap(view.btn_certain, times: 3);
        Until(static () => Window<GuildMineBuffView>() is null);
        Assert.Equal([wished], moduleGuildMine.GetGuildMineBuff().Select(static buff => buff.tplId));
        Never(static () => Window<GuildMineBuffView>() is not null, 2);
        // The offer is used up, so a second choice from it is refused.
        Assert.False(Wait(moduleGuildMine.GuildMineSelectBuffForMap(1)));
        Tap(Opened<GuildMineMenuView>().btn_buff);
        Assert.Single(Opened<GuildMineBuffShowView>().buff_list.Node.All<GuildMineBuffShowItem>());
    }

    [Fact]
    public void Busy_hands_are_offered_their_wishes_too()
    {
        GUIManager.Instance.HideLayouts([]);
        Opened<GuildMineBuffView>().Hide();
        ClickAt(new(960, 540));
        Until(static () => Window<GuildMineBuffView>() is null);
        // Goes on clicking while the window is awaited, and stops once it is there or after ten
        // clicks. An offer that waited for idle hands would never show up here.
        for (int i = 0; i < 10 && Window<GuildMineBuffView>() is null; i++) ClickAt(new(960, 540), thenWait: 40);
        Assert.NotNull(Window<GuildMineBuffView>());
    }

    [Fact]
    public void Wishes_last_as_long_as_they_say_and_both_sides_know()
    {
        Wish("28043", "28062", "28041");
        // The 20 comes from 28043 alone: 28041 is of the same kind and adds nothing as long as the
        // stronger one lasts.
        Assert.Equal((20, 30),
            (moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEBUFFTOOLSALL),
                moduleGuildMine.GetBuffValueByParam(QMConfig.GMINECAMPADDSPIRITUAL)));
        // Read before the move, because the 30 from 28062 are paid on arrival.
        int spiritual = Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL);
        Go("201");
        Assert.Equal((1, spiritual + 30),
            (moduleGuildMine.GetGuildMineBuffData("28043")!.stage, Account.Finance(QMConfig.PRICE_TYPE_SPIRITUAL)));
        Go("301");
        Assert.Null(moduleGuildMine.GetGuildMineBuffData("28043"));
        // 28043 ran out with the second move, so the weaker 28041 takes over with its 5, for
        // client and server alike.
        Assert.Equal((5, 5),
            (moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEBUFFTOOLSALL), Blessings.Sum(Account, QMConfig.GMINEBUFFTOOLSALL)));
        Go("401");
        Go("");
        // These moves have used up 28062 as well. 28041 doesn't count down; it goes only when the
        // run is finished.
        Assert.Equal(["28041"], moduleGuildMine.GetGuildMineBuff().Select(static buff => buff.tplId));
        Assert.True(Wait(moduleGuildMine.GuildMineFinishMap()));
        Assert.Empty(moduleGuildMine.GetGuildMineBuff());
        Assert.Equal(0, Blessings.Sum(Account, QMConfig.GMINEBUFFTOOLSALL));
    }

    [Fact]
    public void A_present_for_the_night_light_brings_a_choice_and_a_lamp_lights_the_next_dream()
    {
        Wish("28111"); // presents cost a quarter less
        int sand = Account.Count("2800", Bags.Dream);
        Assert.True(Wait(Give(LIGHT, 2428201)));
        var view = Opened<GuildMineBuffView>();
        // With a quarter off, a price of 12 comes to these 9.
        Assert.Equal(sand - 9, Account.Count("2800", Bags.Dream));
        // The offer is kept under the map and the thing that got the present, apart from the offer
        // of the dream itself. Index 2 is the third tile, tapped next.
        string wished = moduleGuildMine.GetBuildingBuffData("711", LIGHT)!.buffList[2].tplId;
        Tap(view.buff_items[2].Node);
        Tap(view.btn_certain);
        Until(static () => Window<GuildMineBuffView>() is null);
        Assert.NotNull(moduleGuildMine.GetGuildMineBuffData(wished));
        // One present brings one choice, so asking again is refused.
        Assert.False(Wait(moduleGuildMine.GuildMineSelectBuffForBuild("711", LIGHT, 1)));

        Assert.True(Wait(Give(LAMP, 2428202)));
        // The lamp offers no choice: its buff is there at once, and it works on the dream entered
        // next.
        Assert.NotNull(moduleGuildMine.GetGuildMineBuffData("28131"));
        // Entered without Go, which would lift the fog and leave nothing to prove.
        Assert.True(Wait(moduleGuildMine.GuildMineEnterMap("1", "201", "", autoBuy: false)));
        Assert.DoesNotContain(PlayerMap.Of(Account, "712").FogBytes, static block => block != 0);
    }

    /// <summary>
    /// The number is how many choices follow the deal: one for 28061, two for 28051. 28121 is held
    /// beside them as the one that Orlo refuses.
    /// </summary>
    [Theory]
    [InlineData("28061", 1)]
    [InlineData("28051", 2)]
    public void Orlo_swaps_one_for_another_and_gives_two_for_what_he_wants(string given, int gains)
    {
        Wish(given, "28121");
        Go("201");
        // The new dream has an offer of its own. It is settled first, or its window would be taken
        // for Orlo's below.
        Assert.True(Wait(moduleGuildMine.GuildMineSelectBuffForMap(0)));
        // Takes away what that choice brought, so that exactly two buffs are held and the counts
        // below come out. The list is copied first, as it may change on the way.
        There(() => Array.ForEach([.. moduleGuildMine.GetGuildMineBuff()],
            buff => { if (buff.tplId != given && buff.tplId != "28121") Blessings.TakeAway(Account, buff.tplId); }));
        Assert.False(Wait(moduleGuildMine.GuildMineProfiteerCostBuff("712", PROFITEER, "28121"))); // he doesn't want that one
        Thing(PROFITEER).OnClick();
        var shop = Opened<GuildMineProfiteerView>();
        // Two taps must still make one deal.
        Tap(shop.btn_certain, times: 2);
        for (int choice = 0; choice < gains; choice++)
        {
            var view = Opened<GuildMineBuffView>();
            // The second title tells the two choices apart; waiting for it keeps the test from
            // tapping in the window of the choice before.
            Until(() => view.obj_second_title.Active == (choice > 0));
            Tap(view.buff_items[0].Node);
            Tap(view.btn_certain);
            // After the deal only 28121 is left, so the first choice makes 2 and the second 3.
            Until(() => moduleGuildMine.GetGuildMineBuff().Count == 2 + choice);
        }
        Until(static () => Window<GuildMineBuffView>() is null);
        Assert.Null(moduleGuildMine.GetGuildMineBuffData(given));
        Assert.Equal(0, MapManager.Instance.GetGameObjectData(PROFITEER.ToInt())!.status);
        There(() => Blessings.Give(Account, given));
        // Even with the wanted buff in hand again, this Orlo makes no second deal.
        Assert.False(Wait(moduleGuildMine.GuildMineProfiteerCostBuff("712", PROFITEER, given)));
    }

    [Fact]
    public void Orlo_takes_the_one_that_was_chosen_of_many()
    {
        string[] all = ["28011", "28021", "28031", "28061", "28041"];
        Wish(all);
        Go("201");
        GuildMineProfiteerView.Show("712", PROFITEER);
        var shop = Opened<GuildMineProfiteerView>();
        // With several to choose from, the list is shown in place of the single buff.
        Assert.Equal((false, true), (shop.buff_root.Active, shop.buff_list.Node.Active));
        Tap(shop.buff_list.GetItemByIndex(2)!);
        Tap(shop.btn_certain);
        // Index 2 of the list is 28031, the third given. Except keeps the order, so the others
        // must stay as they were.
        Assert.Equal(all.Except(["28031"]), moduleGuildMine.GetGuildMineBuff().Select(static buff => buff.tplId));
    }

    [Fact]
    public void A_deal_that_was_left_in_one_dream_holds_nobody_fast_in_the_next()
    {
        Wish("28061");
        // Gives all stages after the first the same dream, so that 301 has the map id of 201. A
        // deal is looked up by map and thing, so one left over from 201 would be found again. The
        // keys are copied because the loop writes to the same dictionary.
        There(() => { foreach (string stage in Run.maps.Keys.ToArray()) Run.maps[stage] = stage[0] == '1' ? "711" : "712"; });
        Go("201");
        Wait(moduleGuildMine.GuildMineSelectBuffForMap(0));
        Thing(PROFITEER).OnClick();
        // Makes the deal but leaves its choice open, which is what must not follow into the next
        // dream.
        Tap(Opened<GuildMineProfiteerView>().btn_certain);
        Assert.NotNull(moduleGuildMine.GetProfiteerBuffData("712", PROFITEER));
        Go("301");
        Assert.Null(moduleGuildMine.GetProfiteerBuffData("712", PROFITEER));
    }

    /// <summary>Only a choice closes this window.</summary>
    [Fact]
    public void A_choice_that_was_made_closes_the_window_even_if_its_answer_cannot_be_read()
    {
        Wish("28061");
        Go("201");
        Assert.True(Wait(moduleGuildMine.GuildMineSelectBuffForMap(0)));
        Thing(PROFITEER).OnClick();
        Tap(Opened<GuildMineProfiteerView>().btn_certain);
        // Spoils the answer to the choice on its way in: a list is expected where "odd" now
        // stands. It is set after the deal, so the window has opened normally.
        moduleNet.RegistHandler("guildMineProfiteerSelBuff", static body => body!["buffList"] = "odd");
        var view = Opened<GuildMineBuffView>();
        Tap(view.buff_items[0].Node);
        Tap(view.btn_certain);
        Until(static () => Window<GuildMineBuffView>() is null);
        // The broken answer must also leave an error that names its message.
        ExpectError("\"guildMineProfiteerSelBuff\" is no ");
    }

    [Fact]
    public void Whoever_has_nothing_to_swap_gets_something_from_Orlo_once()
    {
        Wish();
        Go("201");
        Assert.NotNull(moduleGuildMine.GetGuildMineBuffData("28141"));
        There(() => Blessings.TakeAway(Account, "28141"));
        // The request itself succeeds, but it brings nothing the second time.
        Assert.True(Wait(moduleGuildMine.GuildMineProfiteerInherentBuff()));
        Assert.Null(moduleGuildMine.GetGuildMineBuffData("28141"));
    }

    [Fact]
    public void Behind_the_mirror_the_next_dream_is_another_one()
    {
        Wish();
        Go("201");
        Go("302");
        Assert.True(Wait(moduleGuildMine.GuildMineSelectBuffForMap(0)));
        Thing(MIRROR).OnClick();
        var view = Opened<GuildMineMirrorView>();
        // Confirming this stage must change nothing and keep the window open, so 403 still leads
        // to 714.
        Tap(view.around_stage[0].Node); // no way leads there
        Tap(view.btn_ok);
        Assert.Equal("714", Run.maps["403"]);
        Tap(view.around_stage[2].Node);
        Tap(view.btn_ok, times: 2);
        Until(static () => Window<GuildMineMirrorView>() is null);
        Assert.NotEqual("714", Run.maps["403"]);
        // The client has to know the new way as well, not only the run on the server.
        Assert.Equal(Run.maps["403"], moduleGuildMine.GetMapIdByStageId("403"));
        // The mirror has been used, so another stage is refused too.
        Assert.False(Wait(moduleGuildMine.GuildMineMagicMirror("714", MIRROR, "402")));
        Go("402"); // nothing follows here
        Assert.Equal(Construction.FINISHED, MapManager.Instance.GetGameObjectData(MIRROR.ToInt())!.status);
    }

    [Fact]
    public void A_compass_shows_the_way_out_for_as_long_as_it_points()
    {
        Wish();
        // Refused, as there is no compass in the bag yet.
        Assert.False(Wait(moduleGuildMine.GuildMineCompass("2805")));
        There(() => Account.Give("2805", 2, bag: Bags.Dream));
        Assert.True(Wait(moduleGuildMine.GuildMineCompass("2805")));
        Assert.False(Wait(moduleGuildMine.GuildMineCompass("2805")));
        // Two compasses were given and one is left, so the refused second try cost nothing. Both
        // counters stand at 3 and fall with each dream entered.
        Assert.Equal((3, 3, 1),
            (moduleGuildMine.GetCompassTimes(), moduleGuildMine.GetGuildMineBuffData("28151")!.stage, Account.Count("2805", Bags.Dream)));
        Assert.True(Wait(moduleGuildMine.GuildMineEnterMap("1", "201", "", autoBuy: false)));
        Assert.Equal(2, moduleGuildMine.GetGuildMineBuffData("28151")!.stage);
        // The exit's data can be missing while the map loads, and the old map may still be the
        // current one; both are ruled out before the fog is checked.
        Until(() => MapManager.Instance.GetGameObjectData(1) is { } exit && MapManager.CurMapId == 712 && !exit.IsInFog(), 60);
    }

    [Fact]
    public void Sheep_that_round_up_put_into_the_bag_what_they_say()
    {
        Wish("28072", "28081");
        int before = Account.Count("2800", Bags.Dream), more = 0;
        There(() =>
        {
            for (int i = 0; i < 200; i++)
                more += Blessings.GiveMore(Account, "711",
                        [new() { itemId = "2800", count = 2 }, new() { itemId = QMConfig.ITEM_EXP, count = 5 }])
                    .Sum(static drop => drop.count);
        });
        Assert.Equal(before + more, Account.Count("2800", Bags.Dream));
        // That makes 1.6 a round and about 320 in 200 rounds, so the range leaves ample room for
        // chance.
        Assert.InRange(more, 200, 450); // 0.35 x 2 + 0.3 x 3 each
        // Map 1 is no dream, so the same buffs add nothing there.
        Assert.Empty(Blessings.GiveMore(Account, "1", [new() { itemId = "2800", count = 2 }]));
    }

    [Fact]
    public void Stones_on_the_star_plate_help_from_the_first_dream_on()
    {
        // Ends the running dream first, because the stones take effect when a new run begins.
        Assert.True(Wait(moduleGuildMine.GuildMineFinishMap()));
        There(() =>
        {
            Account.Give("2901", 50);
            Account.Ask(new ReqUpgradeDreamStarPlateGem("2901"));
            Account.Ask(new ReqUpdateDreamStarPlateGems(["2901", "", ""]));
        });
        Assert.True(Wait(moduleGuildMine.GuildMineEnterMap("", "", "", autoBuy: false)));
        Assert.Equal(["290101"], moduleGuildMine.GetGuildMineBuff().Select(static buff => buff.tplId));
        // The buff is held, yet it is missing from the list made for the profiteer.
        Assert.Empty(moduleGuildMine.GetForeverBuffList(isProfitter: true));
    }
}
