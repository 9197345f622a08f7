/*
 * Runs the window of one shop, from the check whether it may open to the countdown. Show validates
 * the schedule and opens the window with SetData, which stores schedule and template, dresses the
 * window and ends in Refresh. From then on events about status, purchases and the bag lead back to
 * Refresh, which closes the window once the schedule no longer runs. The goods are sorted only
 * when Refresh is told to begin anew; otherwise the stored order is drawn again with new numbers.
 */
namespace Town;

/// <summary>A shop that stays for a few days: what it is paid in, how long it stays, and its goods.
/// Those that can't be bought come last.</summary>
public sealed class LimitStoreView : LayoutBase
{
    const string TEMPLATE = nameof(LimitStoreView);
    const float LOOK = 0.2f, HURRY = 5000;

    public Picture bgDeco_l, bgDeco_r, bgFrame, bg;
    public Text txtTitle, txtSingleTime, txtMultiTime;
    public Node btnClose, btnHelp, mask;
    public CommonItem[] costItems;

    /// <summary>The time left: in the middle, or beside the currencies if there are several.</summary>
    public Node objSingleTime, objMultiTime;
    public GridView scrollCtrl;

    string _scheduleId = "", _targetGoodId = "";
    /// <summary>
    /// Null until SetData has run; Refresh does nothing before that, so an early event does no
    /// harm.
    /// </summary>
    TplLimitStore? _tpl;
    TplLimitStoreGoods[] _goods = [];
    int _endTime;

    public override bool HideMainMenu => true;

    /// <param name="targetGoodsId">The good to point out, for which the player was sent here; "" for none.</param>
    public static void Show(string scheduleId, string targetGoodsId)
    {
        // A schedule that isn't running, or a shop without a template, ends here without a
        // message; only a level that is too low is explained to the player.
        if (moduleLimitStore.GetScheduleInfo(scheduleId) is not { status: ActivityState.RUNNING, actTpl: { } act }
                || moduleTpl.GetLimitStoreTpl(moduleLimitStore.GetStoreId(scheduleId)) is not { } store)
            return;
        if (moduleUser.GetLevel() < act.minLevel) moduleView.ShowStaticTips(UtilsFunc.I18n("ui.marathon.info", act.minLevel));
        else
            Open<LimitStoreView>(view => view.SetData(scheduleId, store, targetGoodsId),
                asset: store.uiPrefab == "" ? TEMPLATE : store.uiPrefab);
    }

    /// <summary>
    /// If no schedule has this shop, the id falls back to "", for which GetScheduleInfo gives null,
    /// and Show returns without opening.
    /// </summary>
    [Sample("basket")] static void ShowBasket() =>
        Show(moduleLimitStore.GetScheduleId().Find(static id => moduleLimitStore.GetStoreId(id) == "1") ?? "", "");

    [Sample("night-market")] static void ShowMarket() =>
        Show(moduleLimitStore.GetScheduleId().Find(static id => moduleLimitStore.GetStoreId(id) == "2") ?? "", "");

    public override void OnShow()
    {
        Listen(moduleLimitStore, ModuleLimitStore.EVENT_LIMIT_STORE_STATUS_UPDATE, () =>
        {
            if (moduleLimitStore.IsLimitStoreOpen(_scheduleId)) Refresh(isAnew: false);
            else Hide();
        });
        // BuyLimitStoreGoods sends true only when the purchase used up the last of a good. Then
        // the good must move to the end and the list is sorted again; otherwise order and scroll
        // position stay.
        Listen(moduleLimitStore, ModuleLimitStore.EVENT_LIMIT_STORE_GOODS_UPDATE, (_, news) => Refresh(isAnew: news is [true, ..]));
        // A change in the bag alters the currency counts, the price colours and the buttons, but
        // not the order.
        Listen(EventConfig.BAG_INFO_UPDATE, () => Refresh(isAnew: false));
    }

    void SetData(string scheduleId, TplLimitStore store, string targetGoodsId)
    {
        _scheduleId = scheduleId;
        _tpl = store;
        _targetGoodId = targetGoodsId;
        // A picture is replaced only if the template gives it a pair of strings; otherwise it
        // keeps what it has. Both decorations share one entry.
        foreach (var (picture, icon) in (ReadOnlySpan<(Picture, string[])>)[(bg, store.bg), (bgFrame, store.bgFrame),
                (bgDeco_l, store.bgDeco), (bgDeco_r, store.bgDeco)])
            if (icon.Length == 2) picture.SetTexture(icon);
        costItems.Show(store.currencyItemIds.Length, (cell, i) =>
        {
            cell.SetData(store.currencyItemIds[i], bindTips: 2);
            moduleView.BindStaticTipsForItem(cell.Node, store.currencyItemIds[i]); // also beside the picture
        });
        // With one currency the time stands in the middle, with two or more beside them, and with
        // none neither place is shown.
        objMultiTime.SetActive(store.currencyItemIds.Length > 1);
        objSingleTime.SetActive(store.currencyItemIds.Length == 1);
        txtTitle.Value = UtilsFunc.I18n(store.nameId);
        btnHelp.SetActive(store.helpId != "");
        btnHelp.OnTap(() => HelpItemView.Show(store.helpId));
        // Comes last, because Refresh reads the schedule, the template and the good to point out
        // that were stored above.
        Refresh(isAnew: true);
    }

    /// <summary>What can be bought comes first, then what is still locked, then what is sold out.</summary>
    TplLimitStoreGoods[] SortGoods() =>
        [.. (moduleTpl.GetLimitStoreGoodsByLibId(_tpl!.goodsLibId) ?? [])
            .OrderBy(goods => !goods.IsUnlocked ? 1 : moduleLimitStore.GetRemainCount(goods, _scheduleId) == 0 ? 2 : 0)
            .ThenBy(static goods => goods.sort)];

    void Refresh(bool isAnew)
    {
        if (_tpl is null) return;
        if (moduleLimitStore.GetScheduleInfo(_scheduleId) is not { status: ActivityState.RUNNING } schedule)
        {
            Hide();
            return;
        }
        _endTime = schedule.endTime;
        // Stops at the shorter of the two, so a layout with fewer cells than the shop has
        // currencies doesn't run past its end.
        for (int i = 0; i < Math.Min(costItems.Length, _tpl.currencyItemIds.Length); i++)
            costItems[i].item_num!.Value = $"{moduleItem.CountInMainBag(_tpl.currencyItemIds[i])}";
        // Without a new sort the goods keep their places while their stock changes. In the sort a
        // locked good gets 1 even if none are left, so it stands before the sold out ones with 2.
        if (isAnew) _goods = SortGoods();
        scrollCtrl.Show<LimitStoreItem>(_goods.Length, (cell, index) => cell.SetData(_goods[index], _scheduleId));
        if (isAnew) scrollCtrl.ResetPosition();
        // Writes the time at once instead of leaving an old text until the next second.
        UpdatePerSecond();
        PointOut();
    }

    /// <summary>Scrolls to the good for which the player was sent here, and points at it.</summary>
    void PointOut()
    {
        int index = Array.FindIndex(_goods, goods => goods.id == _targetGoodId);
        // Forgotten after the first search, found or not, so that later refreshes don't scroll the
        // player away again.
        _targetGoodId = "";
        if (index < 0) return;
        scrollCtrl.MoveToItemPos(index, tween: true, () => TimerManager.Instance.DelayCallFunc(_ =>
        {
            // The arrow waits for the scrolling and a short pause. By then the window may be
            // closed or the cell gone, so both are checked, and the button's position is converted
            // to this window's space.
            if (isShow && scrollCtrl.GetItemByIndex(index)?.Get<LimitStoreItem>() is { } cell)
                GuideArrow.Show(Node.ToLocal(cell.btnBuy.Node.Position), autoHide: false, needOffset: true, this);
        }, LOOK), HURRY);
    }

    /// <summary>
    /// Both texts get the same time, since SetData decides which is visible. The end comes from the
    /// last Refresh.
    /// </summary>
    public override void UpdatePerSecond() =>
        txtSingleTime.Value = txtMultiTime.Value = UtilsFunc.formatH2M2S2Timer(TimeManager.Instance.GetRemainTime(_endTime));
}
