namespace Town;

// The merchant ship: three rows of goods, filled one by one. The server decides when it comes and goes, and pushes each change.
public partial class ModuleOrder
{
    /// <summary>Sent with the index and the goods of a place of the ship that has been filled. Its cell then lets the pay fly.</summary>
    public const string MERCHANTSHIP_ORDER_REWARD_ANI = nameof(MERCHANTSHIP_ORDER_REWARD_ANI);

    const float MONEY_ARRIVES = 0.3f;

    /// <summary>Whether the ship's window has never been filled so far. Nothing in it is animated until then.</summary>
    public bool fristOpenMerchant = true;

    RespGetOrderShipData? _respOrderShip;
    int _orderShipOpenTotalTime = -1, _orderShipMaxCost = -1;

    /// <summary>Whether the player has a dock.</summary>
    public bool orderShipOpened => _respOrderShip?.isOpen == true;

    /// <summary>How many seconds the ship stays away, given the research tickets in effect.
    /// The price of calling it in depends on that.</summary>
    public int orderShipUnopenTime =>
        ResearchCenterRules.Shorten(Settings.OrderShipUnopenTime, ForecastBuff(QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_TIME));

    /// <summary>How many seconds the ship stays here.</summary>
    public int orderShipOpenTotalTime =>
        _orderShipOpenTotalTime >= 0 ? _orderShipOpenTotalTime : _orderShipOpenTotalTime = Settings.OrderShipOpenTime;

    [ForScripts] public int orderShipMaxCost => _orderShipMaxCost >= 0 ? _orderShipMaxCost : _orderShipMaxCost = Settings.OrderShipMaxCost;

    static int ForecastBuff(string logic) => moduleResearchCenter.GetResearchCenterBuffVal(logic);

    /// <summary>The ship as windows show it; null before the server has sent it.</summary>
    public Player.OrderShipInfo? AsPlayerOrderShipInfo() => _respOrderShip?.data?.AsPlayerOrderShipInfo();

    /// <summary>For each row, the place for which friends were asked to help, and who has helped.</summary>
    public RespCommon.OrderShipExtend[] GetOrderShipExtend() => _respOrderShip?.data?.helps ?? [];

    /// <summary>Whether somebody has helped and hasn't been thanked yet.</summary>
    public bool GetIsSendThanksLetter() =>
        AsPlayerOrderShipInfo() is { } ship && Now >= ship.StartTime
        && GetOrderShipExtend().Any(static help => help is { accountId: not "", isSend: 0 });

    void StoreShip(RespGetOrderShipData? reply)
    {
        _respOrderShip = reply;
        CsNetworkHandler.RpMerchentShipHandler(AsPlayerOrderShipInfo());
    }

    void _OnUpdateOrderShip(JObject? push)
    {
        if (_respOrderShip is null || Json.Read<RespUpdateOrderShip>(push)?.data is not { } ship) return;
        _respOrderShip.data = ship;
        _respOrderShip.isOpen = true;
        EventManager.Instance.PostEvent(EventConfig.EVENT_SHIP_TIPS_UPDATE);
        CsNetworkHandler.RpMerchentShipHandler(AsPlayerOrderShipInfo());
    }

    // ---- requests. Whatever they change comes as a push

    public async Task<bool> ShipOrderInit()
    {
        if (await moduleNet.SendAsync(new ReqGetOrderShipData()) is not { } reply) return false;
        StoreShip(reply);
        return true;
    }

    /// <summary>Fills a place.</summary>
    /// <param name="autoBuy">Whether gems pay for what is missing.</param>
    /// <param name="useTicket">Whether a ticket takes the place of the goods.</param>
    public async Task ShipOrderSubmit(int index, bool autoBuy, bool useTicket)
    {
        string tplId = _respOrderShip?.data?.orderTplId ?? "";
        var place = AsPlayerOrderShipInfo()?.OrderLists.ElementAtOrDefault(index); // the push that empties it comes before the answer
        if (!await moduleNet.SendOnceAsync(new ReqSubmitOrderShip(index, useTicket, autoBuy))) return;
        DispatchEvent(MERCHANTSHIP_ORDER_REWARD_ANI, index, place);
        TimerManager.Instance.DelayCallFunc(static _ => EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE), MONEY_ARRIVES);
        moduleAnalyze.ReportShipOrderSubmit(moduleMap.curMapId, tplId, autoBuy);
    }

    /// <summary>Sends the ship off.</summary>
    public async Task ShipOrderDone()
    {
        if (!await moduleNet.SendOnceAsync(new ReqDoneOrderShip())) return;
        BuildMerchantShipGameObject.Instance.OrNull()?.PlayTrainAnimation(BuildMerchantShipGameObject.TrainAnimation.outbound);
        moduleAnalyze.ReportShipOrderDone(moduleMap.curMapId);
    }

    /// <summary>Collects what the captain has left at the dock.</summary>
    public async Task<bool> ShipOrderGetReward()
    {
        if (moduleOtherUser.Viewing || await moduleNet.SendOnceAsync(new ReqGetOrderShipReward()) is not { } reply) return false;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        return true;
    }

    /// <summary>Brings the ship in at once.</summary>
    /// <param name="useItem">Whether items pay for it, instead of gems.</param>
    public async Task ShipOrderOpen(bool useItem)
    {
        if (!moduleNet.IsWaiting<ReqOpenOrderShip>()) await moduleNet.SendAsync(new ReqOpenOrderShip(useItem));
    }

    /// <summary>Asks friends to fill a place.</summary>
    public async Task SetOrderShipHelp(int index) => await moduleNet.SendOnceAsync(new ReqSetOrderShipHelp(index));

    /// <summary>Fills the place of a friend who is being visited.</summary>
    public async Task HelpPlayerOrderShip(string accountId, int index, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqHelpPlayerOrderShip(accountId, index, autoBuy)) is not { } reply) return;
        bool isGone = reply.result == FriendApplyResult.GONE, isFilled = reply.result == FriendApplyResult.FILLED;
        moduleOtherUser.SetHelpOrderShipInfo(index, !isGone && !isFilled, isGone);
        if (isGone || isFilled)
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"),
                UtilsFunc.I18n(isGone ? "ui.friend.help.gone" : "ui.friend.help.installed"), oneBtn: true);
    }
}
