/*
 * Fills and runs the window of one travelling trader. Show opens it only when trade data for the
 * trader is at hand; SetData then stores the ids and fills the cards, the rewards and the
 * character. News about orders or the bag makes SetData run again with the stored ids, while
 * Update checks in every frame that the trader is still there and keeps the deadlines and the
 * claim button current. OnHide sets _map_item_id to 0, which makes Update idle.
 */
namespace Town;

/// <summary>What a travelling trader wants and gives: goods in any amount, a special one before a deadline,
/// and thanks for everything.</summary>
public sealed class TraderView : LayoutBase
{
    public Node mask, btn_close;
    public Text lbl_title;
    public TraderDealUIItem[] simple_deals;

    /// <summary>How long the special good is wanted, or that it was sold.</summary>
    public Text lbl_limited_time;
    public Node img_time;
    public Text lbl_sell_out;
    public TraderDealUIItem limited_deal;

    /// <summary>What the trader gives once the player has delivered everything.</summary>
    public Picture[] all_rewards;
    public Text[] all_rewards_num;
    public Node btn_claim_all;

    /// <summary>How long the trader stays, if an event has brought them.</summary>
    public Node objTimer;
    public Text lblTimer;

    public Picture npc_icon;

    /// <summary>What the trader says.</summary>
    public Text lbl_greeting;

    int _map_item_id, _trader_id, npc_id, _endTime, _leftTime;

    Player.BusinessmanInfo? Trader => MapTraderDataManager.Instance.GetTraderInfoByID(_map_item_id);

    /// <param name="itemId">The trader on the map.</param>
    /// <param name="npcId">The character who trades.</param>
    public static void Show(int itemId, int npcId)
    {
        if (MapTraderDataManager.Instance.GetTraderInfoByID(itemId) is not null) Open<TraderView>(view => view.SetData(itemId, npcId));
    }

    [Sample("trader-stall")]
    static void Sample() =>
        MapManager.Instance.GetGameObjectDict().Values.First(static data => data.trader_id > 0).mBaseGameObject?.OnClick();

    public override void OnShow()
    {
        Listen(moduleOrder, ModuleOrder.ORDER_BUSINESSMAN_INFO_UPDATE, () => SetData(_map_item_id, npc_id));
        Listen(EventConfig.BAG_INFO_UPDATE, () => SetData(_map_item_id, npc_id));
        btn_claim_all.OnTap(Claim);
    }

    void Claim()
    {
        // Hide comes last because OnHide clears the id that the request and the search for the
        // speaker both read. The answer is not awaited, so the thanks appear at once.
        moduleOrder.BusinessmanOrderGetReward($"{MapManager.CurMapId}", $"{_map_item_id}").Forget();
        MapManager.Instance.GetGameObjectData(_map_item_id)?.mBaseGameObject.OrNull()
            ?.Tell(UtilsFunc.I18n($"npc.thanks.{npc_id}"), "trader");
        Hide();
    }

    public void SetData(int itemId, int npcId)
    {
        // Has to be set before CountDown, which reads it. 0 means no deadline: the timer is hidden
        // and the trader may stay.
        _endTime = moduleHomeEvent.GetExpireTime($"{itemId}");
        objTimer.SetActive(_endTime != 0);
        if (!CountDown() || MapManager.Instance.GetGameObjectData(itemId) is not { } data)
        {
            Hide();
            return;
        }
        _map_item_id = itemId;
        _trader_id = data.trader_id;
        npc_id = npcId;
        // Trader is looked up by _map_item_id, so the ids must be stored before this line.
        if (Trader is null || moduleTpl.GetOrderBusinessmanTpl(_trader_id) is not { } order) return;
        // Card k shows good k, so the order needs at least as many goods as there are cards.
        for (int k = 0; k < simple_deals.Length; k++) simple_deals[k].SetData(_map_item_id, _trader_id, k);
        limited_deal.SetData(_map_item_id, _trader_id, RespCommon.OrderBusinessmanInfo.SPECIAL);
        for (int i = 0; i < all_rewards.Length; i++)
        {
            // With two rewards and three places, the third place is hidden and the reward arrays
            // are not read past their end.
            all_rewards[i].Node.Parent!.SetActive(i < order.completeRewardIds.Length);
            if (i >= order.completeRewardIds.Length) continue;
            all_rewards[i].SetTexture(new RewardItemData(order.completeRewardIds[i], order.completeRewardTypes[i],
                order.completeRewardNums[i]).icon);
            all_rewards_num[i].Value = $"{order.completeRewardNums[i]}";
        }
        if (moduleTpl.GetNPCTpl(npcId) is not { } npc) return;
        npc_icon.SetTexture(npc.iconRound);
        if (order.npcIconPos is [var x, var y, ..]) npc_icon.Node.Rect.AnchoredPosition = new(x, y);
        lbl_title.Value = UtilsFunc.I18n(npc.nameId);
        lbl_greeting.Value = UtilsFunc.I18n(npc.desc);
    }

    /// <summary>Shows how long the trader stays. False when they have to go.</summary>
    bool CountDown()
    {
        if (_endTime == 0) return true;
        _leftTime = _endTime - Now;
        lblTimer.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, _leftTime));
        return _leftTime >= 1;
    }

    protected override void Update()
    {
        if (_map_item_id == 0) return;
        if (!CountDown() || MapManager.Instance.GetGameObjectData(_map_item_id) is null || Trader is not { } trader
            || trader.Status == Player.RewardStatus.Claimed)
        {
            Hide();
            return;
        }
        if (moduleTpl.GetOrderBusinessmanTpl(_trader_id) is not { } order) return;
        var left = TimeSpan.FromSeconds(trader.EndTime - Now);
        bool isWanted = order.specialNum > trader.SaleInfoes[RespCommon.OrderBusinessmanInfo.SPECIAL], isOver = left <= TimeSpan.Zero;
        img_time.SetActive(isWanted);
        // TotalHours counts days as hours: 93784 seconds left are shown as 26:03:04.
        lbl_limited_time.Value = !isWanted ? ""
            : isOver ? UtilsFunc.I18n("ui.expired.tips")
            : $"{(int)left.TotalHours:D2}:{left.Minutes:D2}:{left.Seconds:D2}";
        lbl_sell_out.Value = isWanted ? "" : UtilsFunc.I18n("ui.sold.title");
        // The card compares the deadline only inside SetData, so it is filled again once time is
        // up; otherwise it would go on offering the sale.
        if (isWanted && isOver) limited_deal.SetData(_map_item_id, _trader_id, RespCommon.OrderBusinessmanInfo.SPECIAL);
        // The special good must be sold or too late, and each ordinary good must have reached its
        // number: 3 and 5 wanted with 3 and 4 sold keeps the button hidden. Zip ends with the
        // shorter list, so further entries of SaleInfoes do not count.
        btn_claim_all.SetActive((!isWanted || isOver)
            && order.itemNums.Zip(trader.SaleInfoes).All(static deal => deal.First == deal.Second));
    }

    public override void OnHide() => _map_item_id = 0;
}
