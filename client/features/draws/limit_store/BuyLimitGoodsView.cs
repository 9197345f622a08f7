/*
 * Lets a count be chosen between one and what purse and stock allow, then buys it. Refresh takes
 * the good and draws what stays fixed, while SetBuyNum is the one way to change the count and
 * redraws costs and buttons. Button steps and changes of shop, stock or bag all go through it, so
 * the count is limited anew each time.
 */
namespace Town;

/// <summary>Lets the player choose how many of a good to buy, and shows what that costs.</summary>
public sealed class BuyLimitGoodsView : LayoutBase
{
    const float BUILDING = 236, THING = 180;

    public Node mask, btn_close, btn_add, btn_reduce, bgSub;
    public Picture btn_buy, imageMain, imageSub;
    public Text txtInStock, txtNum, lbl_count, txt_name;
    public CommonItem[] obj_cost;

    TplLimitStoreGoods _tpl;
    string _scheduleId = "";
    int _curCount = 1;
    HeldAmount _held;

    public static void Show(TplLimitStoreGoods tpl, string scheduleId) =>
        Open<BuyLimitGoodsView>(view => view.Refresh(tpl, scheduleId), about: tpl);

    [Sample("basket-good")] static void ShowSample() =>
        Show(moduleTpl.GetLimitStoreGoodsByLibId("3401")![0],
            moduleLimitStore.GetScheduleId().Find(static id => moduleLimitStore.GetStoreId(id) == "1") ?? "");

    protected override void OnCreated()
    {
        // Made and bound once here, since OnShow runs at every opening.
        _held = new(step => SetBuyNum(_curCount + step));
        _held.Listen(btn_add, btn_reduce);
        btn_buy.OnTap(Buy);
    }

    public override void OnShow()
    {
        // A press left over from the last opening must not go on counting.
        _held.LetGo();
        Listen(moduleLimitStore, ModuleLimitStore.EVENT_LIMIT_STORE_STATUS_UPDATE, () =>
        {
            if (moduleLimitStore.IsLimitStoreOpen(_scheduleId)) SetBuyNum(_curCount);
            else Hide();
        });
        Listen(moduleLimitStore, ModuleLimitStore.EVENT_LIMIT_STORE_GOODS_UPDATE, () => SetBuyNum(_curCount));
        Listen(EventConfig.BAG_INFO_UPDATE, () => SetBuyNum(_curCount));
    }

    void Refresh(TplLimitStoreGoods tpl, string scheduleId)
    {
        _tpl = tpl;
        _scheduleId = scheduleId;
        int left = moduleLimitStore.GetRemainCount(tpl, scheduleId);
        // Only exactly 0 means sold out; GetMaxNum takes a negative number as no limit. A good
        // without costs is turned away because Min fails on an empty list.
        if (left == 0 || tpl.costItemIds.Length == 0)
        {
            Hide();
            return;
        }
        var goods = LimitGoodsLooks.GoodsOf(tpl, isBig: false);
        txt_name.Value = UtilsFunc.I18n(goods.nameId);
        LimitGoodsLooks.Draw(goods, imageMain, imageSub, bgSub, txtNum);
        imageMain.Node.Rect.Size = new(goods.rewardType == QMConfig.MAPITEM_TYPE_BUILD ? BUILDING : THING);
        txtInStock.Value = LimitGoodsLooks.StockOf(left);
        SetBuyNum(1);
    }

    /// <summary>The most that can be bought: what the player can pay for, and no more than the shop has left.</summary>
    int GetMaxNum()
    {
        // The scarcest item decides: prices 3 and 5 with 10 and 12 in the bag allow 3 and 2, so 2.
        // A price below 1 gives 0, which also avoids dividing by zero.
        int most = _tpl.costItemIds.Zip(_tpl.costItemNums).Min(static cost =>
            cost.Second < 1 ? 0 : moduleItem.CountInMainBag(cost.First) / cost.Second);
        return moduleLimitStore.GetRemainCount(_tpl, _scheduleId) is >= 0 and var left ? Math.Min(left, most) : most;
    }

    void SetBuyNum(int count)
    {
        int most = GetMaxNum();
        // The upper limit is applied last, so it wins over the minimum of 1: asking for 4 with 2
        // possible gives 2, and with none possible the count is 0.
        _curCount = Math.Min(Math.Max(1, count), most);
        lbl_count.Value = $"{_curCount}";
        obj_cost.Show(_tpl.costItemIds.Length, (cell, i) =>
            cell.SetData(new RewardItemData(_tpl.costItemIds[i], QMConfig.MAPITEM_TYPE_ITEM, _curCount * _tpl.costItemNums[i]),
                bindTips: false));
        btn_add.Grey(most <= _curCount);
        btn_reduce.Grey(_curCount < 2);
    }

    protected override void FixedUpdate() => _held.Run();

    async Task Buy()
    {
        // A count of 0 reaches this point when nothing is affordable. The limit is worked out
        // afresh, as bag or stock may have changed since the count was set.
        if (_curCount < 1 || GetMaxNum() < _curCount)
        {
            moduleView.ShowStaticTipsWithId("ui.limitstorebuygoods.insufficient");
            return;
        }
        await HideAfter(moduleLimitStore.BuyLimitStoreGoods(_tpl.id, _scheduleId, _curCount));
    }
}
