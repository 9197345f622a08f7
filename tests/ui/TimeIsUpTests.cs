/*
 * Moves the server's clock to the end of what a window shows, and checks that the window and its
 * question close by themselves. Each entry of Kinds tells how to open a window, how to raise the
 * question and when it is over; the theory stops shortly before that time, opens both, then lets
 * the rest pass. Two further tests cover a logout message that must outlive the window below it,
 * and a hunting window whose target expires. Each test calls Begin first, because the modules are
 * read only after an account has entered.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A window closes when what it shows is over, and so does any question that it has asked.</summary>
public sealed class TimeIsUpTests : GameTest
{
    /// <param name="Ticket">An account that can open it.</param>
    /// <param name="Ask">Makes the window ask its question.</param>
    /// <param name="Left">The time at which it is over, in seconds.</param>
    sealed record Kind(string Ticket, LayoutType Window, Action Open, Action<TimeIsUpTests> Ask, LayoutType Question, Func<int> Left);

    /// <summary>
    /// Everything here is a delegate, so nothing touches a module until Begin has entered with the
    /// ticket. Where Ask does nothing, Open has already brought up the question, and Window and
    /// Question name the same layout.
    /// </summary>
    static readonly Dictionary<string, Kind> Kinds = new()
    {
        ["ferry"] = new("orders", LayoutType.MerchantShipView, MerchantShipView.Show,
            static test => test.Tap(Window<MerchantShipView>()!.btn_deal), LayoutType.ConfirmView,
            static () => moduleOrder.AsPlayerOrderShipInfo()!.StartTime + moduleOrder.orderShipOpenTotalTime),
        ["stall"] = new("market", LayoutType.TownMarketBuyView,
            static () => TownMarketBuyView.Show(Market.slotsList[3], isOne: true, null, null),
            static test => test.Tap(Window<TownMarketBuyView>()!.btn_buy), LayoutType.CostGemConfirmView, static () => Market.refreshTime),
        ["fresh goods"] = new("market", LayoutType.TownMarketCertainView,
            static () => TownMarketCertainView.Show(TownMarketCertainView.RESTOCK, "", -1, 0, 5),
            static test => test.Tap(Window<TownMarketCertainView>()!.btn_restock), LayoutType.CostGemConfirmView,
            static () => Market.refreshTime),
        ["tuesday"] = new("3600", LayoutType.MarathonView, static () => MarathonView.Show(Marathon.scheduleId),
            static _ => MarathonContractStartView.Show(moduleMarathon.GetMarathonOrderList(Marathon.scheduleId)[0], Marathon.scheduleId),
            LayoutType.MarathonContractStartView, static () => Marathon.endTime),
        ["come back"] = new("away", LayoutType.ComeBackFuncView, ComeBackFuncView.Show, static _ => CostGemConfirmView.Show(5, null),
            LayoutType.CostGemConfirmView, static () => Now + moduleComeBack.GetRemainTime()),
        ["almanac"] = new("almanac", LayoutType.SeasonPassCountDownView, static () => SeasonPassCountDownView.Show(oneday: true),
            static _ => CostGemConfirmView.Show(5, null), LayoutType.CostGemConfirmView,
            static () => moduleSeasonPass.GetSeasonPassRemainTime()),
        ["regatta"] = new("regatta", LayoutType.GuildActConfirmView,
            static () => GuildActConfirmView.Show(GuildActConfirmView.Type.BuyTaskTimes), static _ => { }, LayoutType.GuildActConfirmView,
            static () => moduleGuildAct.GetNextKeyTime()),
        ["maze"] = new("maze", LayoutType.CostGemConfirmView, static () =>
        {
            // The question opens right over the shop, and it alone is watched: whether the shop
            // closes too isn't checked.
            MazeView.Show(MazeView.Tab.Shop);
            CostGemConfirmView.Show(5, null);
        }, static _ => { }, LayoutType.CostGemConfirmView, static () => moduleMaze.GetScheduleInfo()!.endTime)
    };

    /// <summary>
    /// The cases travel by name, as a test runner can't serialize the delegates in a Kind.
    /// </summary>
    public static TheoryData<string> All => [.. Kinds.Keys];

    static RespCommon.OperationScheduleData Marathon => moduleActivity.GetOperationSchedeleDataByScheduleId(
        moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON))!;

    /// <summary>
    /// Seconds that are left when the window opens; settling, opening and asking must fit into
    /// them. For an end at 10000 the clock goes to 9940 first and to 10000 later.
    /// </summary>
    const int SHORTLY_BEFORE = 60;

    static MarketData Market => moduleTownMarket.GetMarketData()!;

    /// <summary>
    /// A layout can have data without an instance, and that counts as closed, just like no data.
    /// </summary>
    static bool IsOpen(LayoutType type) => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null;

    public TimeIsUpTests() : base(sampleWorld: true)
    {
        SettingManager.Instance.CurGemCostTips = true;
        Start();
    }

    void Begin(string ticket)
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter(ticket);
        LoadMap(1);
        Step(60);
    }

    /// <summary>
    /// Takes a point in time, not a duration, and never turns the clock back: at 1000, Pass(1600)
    /// adds 600 seconds to Ahead, while Pass(900) adds none.
    /// </summary>
    void Pass(int until)
    {
        Server.World.Ahead += TimeSpan.FromSeconds(Math.Max(0, until - Account.Now));
        Ask(new ReqGetFinanceData()); // the reply tells the new time
    }

    [Theory, MemberData(nameof(All))]
    public void What_was_asked_goes_with_what_it_was_about(string name)
    {
        var kind = Kinds[name];
        Begin(kind.Ticket);
        Pass(kind.Left() - SHORTLY_BEFORE); // by now the next day has brought its news, and stories that close all windows
        Step(300);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
        kind.Open();
        Until(() => IsOpen(kind.Window) && !GUIManager.Instance.IsBusy, 10);
        Step(30);
        kind.Ask(this);
        Until(() => IsOpen(kind.Question), 10);
        // Left is asked again here, as an end such as that of "come back" is worked out from the
        // present time.
        Pass(kind.Left());
        // Closing may take some frames, so this waits for both to be gone instead of asserting at
        // once.
        Until(() => !IsOpen(kind.Window) && !IsOpen(kind.Question), 5);
    }

    [Fact]
    public void Why_somebody_is_sent_away_can_still_be_read()
    {
        Begin("market");
        // Only the client's own data changes, so the stall is over in five seconds without any
        // jump of the clock.
        Market.refreshTime = Now + 5;
        Kinds["stall"].Open();
        Opened<TownMarketBuyView>();
        Server.Connections[^1].Send("logout");
        Until(static () => Window<ConfirmView>() is { isTop: true }, 3);
        // Proves that the message came while the stall was still open; otherwise the stall's
        // closing could not have put it at risk.
        Assert.True(IsOpen(LayoutType.TownMarketBuyView));
        Until(static () => !IsOpen(LayoutType.TownMarketBuyView), 10);
        Step(60);
        // The message isn't a question of the stall, so it has to remain after the stall has gone.
        Assert.True(IsOpen(LayoutType.ConfirmView));
    }

    [Fact]
    public void Nobody_throws_cakes_at_a_Huff_who_has_left()
    {
        Begin("knocks#2");
        BaseGameObjectData? huff = null;
        // The data can be there before its object stands on the map, so both are awaited.
        Until(() => (huff = MapManager.Instance.GetGameObjectDict().Values.FirstOrDefault(static data => data.resource_id == 2451001))
            ?.mBaseGameObject is not null, 10);
        // The continuation gives Wait a task with a result, and it completes even if ending the
        // story failed.
        Wait(StoryDataManager.Instance.ForceEndCurrentStory().ContinueWith(static _ => true, TaskScheduler.Default));
        itemHuntingView.Show(huff!);
        Opened<itemHuntingView>();
        // Unlike Pass, this sends no request afterwards, so the window has to close without a
        // reply that the test asked for.
        Server.World.Ahead += TimeSpan.FromSeconds(moduleHomeEvent.GetExpireTime($"{huff!.id}") - Account.Now);
        Until(static () => Window<itemHuntingView>() is null, 5);
    }
}
