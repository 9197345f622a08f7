/*
 * Plays trades and forecasts as a player would, through windows and client modules, and then reads
 * the outcome from both the module and the server's Account. An assertion that pairs the two
 * catches a client and a server that count differently. Requests are awaited with Wait. Step runs
 * frames, sixty to a second, while Time.Now and Server.World.Ahead jump over longer waits. The
 * drag and wheel tests feed raw touches, so each needs frames between its events before the window
 * can react.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Trades and forecasts: what they cost, what they bring, and that client and server agree on it.</summary>
public sealed class IndustryTests() : MenuTest("school")
{
    const string SAWING = "5221", SAWBENCH = "2030001", HOURGLASS = "1501", PLANKS = "1301", SUNNY = "5201", STARS = "5203",
        RAIN = "5207", WIND = "5206";

    /// <summary>
    /// Learning SAWING costs five hourglasses for the first level and ten for the second, so the
    /// 115 that remain show that one level was paid although the button was tapped five times. The
    /// listener is registered before those taps and must be told once as well.
    /// </summary>
    [Fact]
    public void A_lesson_is_paid_once_and_helps_at_once()
    {
        IndustryUpgradeView.Show(SAWING);
        var window = Opened<IndustryUpgradeView>();
        Tap(window.btnUpgrade); // nothing is chosen yet
        Tap(window.objBuffs[0]);
        Assert.Equal(("-0%", "-5%", "5"), (window.lblBuffs[0].Value, window.lblCurrBuff.Value, window.lblCosts[0].Value));
        int told = 0;
        moduleIndustry.RegistListener(ModuleIndustry.EVENT_INDUSTRY_LEVELUP, (_, _) => told++);
        Tap(window.btnUpgrade, times: 5);
        Assert.Equal((115, 1, 1), (Account.Count(HOURGLASS), told, moduleIndustry.GetIndustryDataById(SAWING).totalLevel));
        // The same saving of 5 percent must be found under the building on the client and in the
        // account on the server.
        Assert.Equal((5, 5), (moduleIndustry.GetIndustryBuffByBuilding("time", SAWBENCH), Account.TradeBuff("time", "1", SAWBENCH)));
        Assert.Equal(("1", "-5%", "10"), (window.lblLevel.Value, window.lblBuffs[0].Value, window.lblCosts[0].Value));

        // A second kind of lesson is looked up by the good it concerns and not by the building.
        Assert.True(Wait(moduleIndustry.UpgradeIndustry(SAWING, "money", autoBuy: false)));
        Assert.Equal(5, moduleIndustry.GetIndustryBuffByRes("money", PLANKS, QMConfig.MAPITEM_TYPE_ITEM));
    }

    [Fact]
    public void All_ten_levels_of_a_trade_can_be_learned_but_no_more_and_none_too_early()
    {
        Account.Give(HOURGLASS, 1000);
        int before = Account.Count(HOURGLASS);
        Assert.False(Wait(moduleIndustry.UpgradeIndustry(SAWING, "queue", autoBuy: false))); // needs five others first
        // The name totalLevel belongs to the sum that the loop below reads, and asking for it as
        // if it were a lesson must be refused.
        Assert.False(Wait(moduleIndustry.UpgradeIndustry(SAWING, "totalLevel", autoBuy: false)));
        // The fixed seed gives the same order of lessons on each run, so a failure can be
        // repeated.
        var dice = new Random(3);
        while (moduleIndustry.GetIndustryDataById(SAWING).totalLevel < 10)
        {
            string[] kinds = moduleTpl.GetIndustryTpl(SAWING)!.buffList;
            // Holds the indexes of lessons that are below their own maximum and whose needed level
            // the trade has reached. Should a trade ever get stuck before level ten, this is empty
            // and GetItems throws, which fails the test instead of looping for ever.
            int[] open = [.. Enumerable.Range(0, kinds.Length).Where(static i => !moduleIndustry.IsBuffMax(SAWING, i)
                && moduleIndustry.GetReqLevelByBuffType(SAWING, i) <= moduleIndustry.GetIndustryDataById(SAWING).totalLevel)];
            Assert.True(Wait(moduleIndustry.UpgradeIndustry(SAWING, kinds[dice.GetItems(open, 1)[0]], autoBuy: false)));
        }
        // Level n costs 5 * n hourglasses, and 1 + 2 + ... + 10 is 55, so ten levels take 275 in
        // whatever order they were learned.
        Assert.Equal(before - 5 * 55, Account.Count(HOURGLASS));
        // More than 700 hourglasses are left, so it is the limit of ten levels that refuses this
        // one.
        Assert.False(Wait(moduleIndustry.UpgradeIndustry(SAWING, "time", autoBuy: false)));

        Enter("school"); // the same player comes back
        LoadMap(1);
        Assert.Equal((10, 1),
            (moduleIndustry.GetIndustryDataById(SAWING).totalLevel, moduleIndustry.GetIndustryBuffByBuilding("queue", SAWBENCH)));
    }

    [Fact]
    public void A_forecast_works_for_its_time_and_ends_with_one_word()
    {
        Wait(Begin(SUNNY));
        Assert.Equal((20, 20, 1),
            (moduleResearchCenter.GetResearchCenterBuffVal("composeTime"), Account.ForecastBuff("composeTime"), Account.Count(SUNNY)));
        int told = 0;
        // Registered only after the forecast has begun, so that told counts the end alone and not
        // the start.
        moduleResearchCenter.RegistListener(ModuleResearchCenter.EVENT_RESEARCHCENTER_UPDATE, (_, _) => told++);
        // The jump and the 60 frames come to about 3591 seconds, when the forecast must still
        // work. Twelve seconds more pass the full hour, which leaves room for a client clock that
        // runs a little behind.
        Time.Now += TimeSpan.FromSeconds(3590);
        Step(60);
        Assert.Equal((20, 0), (moduleResearchCenter.GetResearchCenterBuffVal("composeTime"), told));
        Step(60 * 12);
        Assert.Equal((0, 0, 1), (moduleResearchCenter.GetResearchCenterBuffVal("composeTime"), Account.ForecastBuff("composeTime"), told));
    }

    [Fact]
    public void Three_forecasts_run_at_a_time_each_of_them_once()
    {
        // The second SUNNY is refused because one is running, and WIND because three others are.
        // Begin doesn't report this, so the list and the counts below have to show it.
        foreach (string ticket in new[] { SUNNY, SUNNY, STARS, RAIN, WIND }) Wait(Begin(ticket, useGem: ticket == WIND));
        Assert.Equal([SUNNY, STARS, RAIN], moduleResearchCenter.GetResearchList().Select(static ticket => ticket.tplId));
        Assert.Equal((1, 7), (Account.Count(SUNNY), Account.Count("5213"))); // what was refused costs nothing
        // Ending STARS early frees a place. The newcomer joins at the end of the list and doesn't
        // take the gap in the middle.
        Assert.True(Wait(moduleResearchCenter.DeleteRsearch(STARS)));
        Wait(Begin(WIND, useGem: true));
        Assert.Equal([SUNNY, RAIN, WIND], moduleResearchCenter.GetResearchList().Select(static ticket => ticket.tplId));
        // The count of 5213 falls from 7 to 4 only now that WIND has really begun.
        Assert.Equal((50, 4), (moduleResearchCenter.GetResearchCenterBuffVal("orderShipTime"), Account.Count("5213")));
    }

    [Fact]
    public void What_a_forecast_takes_may_come_in_while_it_is_on_offer()
    {
        var row = Account.Need<TplResearchCenter>(WIND);
        // Giving a negative number empties the bag of the first ingredient, whatever the ticket
        // had put there.
        Account.Give(row.costIds[0], -Account.Count(row.costIds[0]));
        Step(5);
        ResearchCenterHelpView.Show(WIND, diaEnough: false);
        var window = Opened<ResearchCenterHelpView>();
        // The ingredients arrive while the window is open, and it has to swap its two buttons
        // without being shown again.
        foreach (var (item, num) in row.costIds.Zip(row.costNums)) Account.Give(item, num);
        Step(5);
        Assert.Equal((true, false), (window.btn_auto_buy.Active, window.btn_buy_bygem.Active));
    }

    [Fact]
    public void On_Lantern_Night_a_yard_learns_new_lanterns_and_beginners_get_better()
    {
        const string YARD = "2452002", CLASS = "2452003", ROSE = "5243", CROOKED = "5245", WICK = "5244";
        LoadMap(301);
        foreach (string good in new[] { "1001", "1006", "1007", "5242" }) Account.Give(good, 40);
        Step(10);

        // The yard can't make ROSE until its trade has learned "compose"; the same call succeeds
        // further down.
        Assert.False(Make(YARD, ROSE));
        Assert.True(Wait(moduleIndustry.UpgradeActivityMapIndustry("301", YARD, "compose", autoBuy: false)));
        Assert.Equal((1, 1), (moduleIndustry.GetIndustryBuffByBuilding("compose", YARD), Account.TradeBuff("compose", "301", YARD)));
        MapIndustryUpgradeView.Show("301", YARD);
        Assert.False(Opened<MapIndustryUpgradeView>().panelCost.Active); // there is no second level that could be paid
        Assert.True(Make(YARD, ROSE));

        // After three orders of CROOKED the client names WICK as what comes out for it. Once a
        // finished piece has been harvested, CROOKED itself is refused and WICK has to be ordered
        // by its own id.
        for (int i = 0; i < 3; i++) Assert.True(Make(CLASS, CROOKED));
        Assert.Equal(WICK, $"{moduleProduct.GetChangeOutputId(CLASS, CROOKED.ToInt())}");
        Time.Now += TimeSpan.FromSeconds(60);
        Step(60);
        var first = moduleProduct.GetProductByItem(Building(CLASS), QMConfig.PRODUCT_STATUS_DONE)[0];
        Assert.True(Wait(moduleProduct.ProductHarvest(first.gId)));
        Assert.False(Make(CLASS, CROOKED));
        Assert.True(Make(CLASS, WICK));

        // Looks the building up by its kind on each call, so the kind must stand on the map that
        // is loaded.
        static int Building(string kind) => MapManager.Instance.GetObjectDataByResourceID(kind.ToInt())!.id;

        bool Make(string kind, string good) =>
            Wait(moduleProduct.ProductMake(Building(kind), good, QMConfig.MAPITEM_TYPE_ITEM, kind.ToInt()));
    }

    /// <summary>The last one, another place, needs all others first.</summary>
    [Fact]
    public void Whatever_the_float_yard_offers_can_be_learned()
    {
        const string YARD = "2452002";
        LoadMap(301);
        foreach (string good in new[] { "1001", "1006" }) Account.Give(good, 100);
        Assert.False(Learn("queue"));
        var row = moduleTpl.GetMapIndustryTpl(YARD)!;
        // Follows the order of the table, because the lesson refused above opens only after the
        // others. The message names the level that failed, counted from 1.
        foreach (var (buff, most) in row.buffList.Zip(row.buffMaxLevel))
            for (int level = 0; level < most; level++) Assert.True(Learn(buff), $"{buff} {level + 1}");

        bool Learn(string buff) => Wait(moduleIndustry.UpgradeActivityMapIndustry("301", YARD, buff, autoBuy: false));
    }

    [Fact]
    public void While_a_season_lasts_its_list_says_how_many_pieces_there_are_whatever_a_trade_has_taught()
    {
        const string YARD = "2452002", LANTERN = "5241";
        LoadMap(301);
        Account.Give("1001", 10);
        Assert.True(Wait(moduleIndustry.UpgradeActivityMapIndustry("301", YARD, "compose", autoBuy: false)));
        // Server and client each hold their own row for the season, so both get the same values.
        // The span from the first to the last day of the year makes the test independent of the
        // day it runs on.
        foreach (var season in new[] { Account.Tables.Sorted<TplLimitBuildingCompose>()[0], moduleTpl.limitBuildingCompose[0] })
            (season.buildingId, season.startTime, season.endTime, season.composeItemIds, season.composeItemNums) =
                (YARD, "01-01", "12-31", [LANTERN], [3]);
        var yard = MapManager.Instance.GetObjectDataByResourceID(YARD.ToInt())!;
        ItemComposeView.Show(yard);
        Assert.EndsWith(" x3", Opened<ItemComposeView>().lbl_select_name.Value, StringComparison.Ordinal);
        int before = Account.Count(LANTERN);
        Assert.True(Wait(moduleProduct.ProductMake(yard.id, LANTERN, QMConfig.MAPITEM_TYPE_ITEM, yard.resource_id)));
        Time.Now += TimeSpan.FromSeconds(60);
        Until(() => Account.Count(LANTERN) > before);
        // Three pieces come from the season's list. The learned "compose" level must add nothing
        // to them.
        Assert.Equal(before + 3, Account.Count(LANTERN));
    }

    [Fact]
    public void What_an_event_has_taught_is_forgotten_when_that_event_begins_anew()
    {
        const string YARD = "2452002";
        LoadMap(301);
        Account.Give("5242", 40);
        Assert.True(Wait(moduleIndustry.UpgradeIndustry(SAWING, "time", autoBuy: false)));
        Assert.True(Wait(moduleIndustry.UpgradeActivityMapIndustry("301", YARD, "compose", autoBuy: false)));
        int end = moduleMap.GetMapInfo("301")!.endTime, other = moduleMap.GetMapInfo("302")!.endTime;
        // The check needs the event of map 302 to end first: its end must leave the lessons of map
        // 301 alone, and only the later one may wipe them.
        Assert.True(other < end);
        Assert.Equal((1, 1), Learned(other + 1));
        Assert.Equal((0, 1), Learned(end + 1));
        Assert.Equal(0, Account.TradeBuff("compose", "301", YARD));
        LoadMap(301);
        // After the map is loaded again the client must have forgotten too, and the lesson can be
        // bought a second time.
        Assert.Equal(0, moduleIndustry.GetIndustryBuffByBuilding("compose", YARD));
        Assert.True(Wait(moduleIndustry.UpgradeActivityMapIndustry("301", YARD, "compose", autoBuy: false)));
        Assert.Equal((1, 1), (moduleIndustry.GetIndustryBuffByBuilding("compose", YARD), Account.TradeBuff("compose", "301", YARD)));
        MapIndustryUpgradeView.Show("301", YARD);
        Assert.False(Opened<MapIndustryUpgradeView>().panelCost.Active); // there is no second level that could be paid

        (int, int) Learned(int time)
        {
            // Turns a moment into an advance of the server's clock. Calls must come with growing
            // times, since the difference would otherwise be negative.
            Server.World.Ahead += TimeSpan.FromSeconds(time - Account.Now);
            Step(190);
            return (moduleIndustry.GetMapIndustryDataById("301", YARD).totalLevel, moduleIndustry.GetIndustryDataById(SAWING).totalLevel);
        }
    }

    /// <summary>
    /// Returns true once the request is over, granted or not, so a caller has to look at the list
    /// of forecasts to learn what happened.
    /// </summary>
    static async Task<bool> Begin(string ticket, bool useGem = false)
    {
        await moduleResearchCenter.StartRsearch(ticket, useGem, autoBuy: false);
        return true;
    }

    [Fact]
    public void The_buttons_beside_the_forecasts_go_on_from_where_the_wheel_has_turned_the_list()
    {
        ResearchCenterView.Show();
        var window = Opened<ResearchCenterView>();
        Assert.Equal((0, false, true), Place());
        // The pointer must lie over the list before the wheel turns, for a wheel event carries no
        // position here.
        Input.Feed(TouchPhase.Moved, Hand.PlaceOf(window.grid_view.Node)!.Value);
        Input.FeedWheel(-9);
        Step(120);
        Assert.Equal((4, true, false), Place());
        // Two taps lead from 4 to 2. A button that counted from the place where the list had
        // opened, 0, couldn't arrive there.
        Tap(window.btn_up_normal);
        Tap(window.btn_up_normal);
        Step(60);
        Assert.Equal((2, true, true), Place());

        (int, bool, bool) Place() => (window.grid_view.First, window.btn_up_normal.Active, window.btn_down_normal.Active);
    }

    [Fact]
    public void A_forecast_that_is_dragged_to_the_right_begins_and_one_dragged_up_moves_the_list()
    {
        ResearchCenterView.Show();
        var window = Opened<ResearchCenterView>();
        var icon = window.grid_view.Node.All<ResearchTicketDragDropItem>().First(static ticket => ticket.itemId == SUNNY);
        Drag(new(0, 300));
        Assert.Empty(moduleResearchCenter.GetResearchList());
        window.grid_view.MoveToItemPos(0, tween: false);
        Step(5);
        // The icon is looked up again after the list has moved. Drag reads this variable when it
        // is called, so the second drag starts from the new icon.
        icon = window.grid_view.Node.All<ResearchTicketDragDropItem>().First(static ticket => ticket.itemId == SUNNY);
        Drag(new(700, 20));
        Assert.Equal(SUNNY, Assert.Single(moduleResearchCenter.GetResearchList()).tplId);
        Assert.True(window.ticketDropItem.researchCenterItems[0].obj_info.Active);

        void Drag(Vector2 way)
        {
            var from = Hand.PlaceOf(icon.Node)!.Value;
            // Distances are written for a screen 1080 high and scaled to the real one: at 540, a
            // way of 700 becomes 350.
            way *= Screen.Height / 1080f;
            Input.Feed(TouchPhase.Began, from);
            Step(2);
            // Ten short moves with frames between them let the window follow the direction, which
            // one jump to the goal wouldn't show.
            for (int i = 1; i <= 10; i++)
            {
                Input.Feed(TouchPhase.Moved, from + way * i / 10);
                Step(2);
            }
            Input.Feed(TouchPhase.Ended, from + way);
            Step(40);
        }
    }

    /// <summary>It isn't the first of the list.</summary>
    [Fact]
    public void A_forecast_in_the_hand_goes_back_to_its_place_when_the_window_closes()
    {
        ResearchCenterView.Show();
        var icon = Opened<ResearchCenterView>().grid_view.Node.All<ResearchTicketDragDropItem>()[1].Node;
        var place = icon.Parent;
        var at = Hand.PlaceOf(icon)!.Value;
        Input.Feed(TouchPhase.Began, at);
        Step(2);
        for (int i = 1; i <= 10; i++)
        {
            Input.Feed(TouchPhase.Moved, at with { X = at.X + 30 * i });
            Step(2);
        }
        // Proves that the icon has left its place and is in the hand; otherwise the last assertion
        // would hold without anything having happened.
        Assert.NotEqual(place, icon.Parent);
        // The window closes while the finger is still down, as no Ended is fed, so closing alone
        // has to put the icon back.
        Input.FeedEscape();
        Step(60);
        Assert.Equal(place, icon.Parent);
    }
}
