/*
 * Lists the available packs in a grid and keeps centerIdx, the page dots and the arrows in step
 * with it. SetData wires the buttons and calls Refresh, which runs again on each payment update
 * while the view is enabled. Refresh rebuilds the list and ends in RefreshPage, as do drags and
 * arrow taps through GoTo. RefreshPage also reports the centred pack once, clearing its check
 * afterwards. Each PayMultiItem finds its offer and pack from the key it is given.
 */
namespace Town;

/// <summary>All single packs side by side, with one in the middle. The server is told when the player first sees one there.</summary>
public sealed class PayMultiView : Component
{
    const float SPEED = 1500;

    public GridView gv_items;
    public Node btn_left, btn_right, gridPage, sprPageTemp, btn_close;

    int centerIdx, lastTplIdsLength;
    readonly List<Node> pagePointList = [];
    List<string> _availableTplIds = [];

    protected override void OnEnabled() => modulePayment.RegistListener(ModulePayment.EVENT_PAYMENT_UPDATE, OnUpdate);

    protected override void OnDisabled() => modulePayment.RemoveListener(ModulePayment.EVENT_PAYMENT_UPDATE, OnUpdate);

    void OnUpdate(string name, object?[] param) => Refresh();

    static void Close() => GUIManager.Instance.HideLayout(LayoutType.PayTimeLimitView);

    public void SetData()
    {
        // After a drag the grid is already in place, so only the page is refreshed.
        gv_items.onEndDragCenter = index => GoTo(index, moves: false);
        btn_left.OnTap(() => GoTo(Math.Max(centerIdx - 1, 0), moves: true));
        btn_right.OnTap(() => GoTo(Math.Min(centerIdx + 1, _availableTplIds.Count - 1), moves: true));
        btn_close.OnTap(Close);
        // Zero differs from the length of any list with packs, so Refresh starts at the first one.
        lastTplIdsLength = 0;
        Refresh();
    }

    void GoTo(int index, bool moves)
    {
        // Set before the move, so a second quick tap counts from the target: two taps on the right
        // arrow lead from 0 to 2.
        centerIdx = index;
        if (moves) gv_items.MoveToItemPos(index, tween: true, RefreshPage, SPEED);
        else RefreshPage();
    }

    public void Refresh()
    {
        _availableTplIds = [.. modulePayment.GetAvailablePayMultiTpls(moduleMap.IsNearDreams())];
        gv_items.Show<PayMultiItem>(_availableTplIds.Count, (card, index) => card.SetData(_availableTplIds[index], index));
        // An update that leaves the count alone keeps the player's place. Otherwise the old centre
        // may be out of range, such as 2 when three packs become two.
        if (_availableTplIds.Count != lastTplIdsLength)
        {
            centerIdx = 0;
            gv_items.ResetPosition();
        }
        lastTplIdsLength = _availableTplIds.Count;
        if (_availableTplIds.Count == 0)
        {
            Close();
            return;
        }
        while (pagePointList.Count < _availableTplIds.Count) pagePointList.Add(sprPageTemp.Copy(gridPage));
        sprPageTemp.SetActive(false);
        RefreshPage();
    }

    public void RefreshPage()
    {
        // Dots are added but never removed, so surplus ones are hidden: with five dots and three
        // packs, dots 3 and 4 go.
        foreach (var (i, dot) in pagePointList.Index())
        {
            dot.SetActive(i < _availableTplIds.Count);
            dot.Find("point")?.SetActive(i == centerIdx);
        }
        if (gv_items.GetItemByIndex(centerIdx)?.Get<PayMultiItem>() is { } card && modulePayment.GetCheck(card.key))
        {
            card.SetCheckWatch();
            card.RefreshTips();
            modulePayment.SetCheck(card.key, false);
        }
        btn_left.SetActive(centerIdx > 0);
        btn_right.SetActive(centerIdx < _availableTplIds.Count - 1);
    }
}

/// <summary>A single pack.</summary>
public sealed class PayMultiItem : Component
{
    public Text price, oldPrice, lbl_gem, lbl_time, lbl_discount, lbl_name;
    public Node obj_gem, tips, btn_buy;
    public Picture icon_bg, icon_reward;
    public Node[] obj_rewards;
    public Picture[] icon_rewards;
    public Text[] lbl_rewards;

    /// <summary>Its entry in the list: "offer|pack".</summary>
    [NonSerialized] public string key = "";

    string curTplId = "", _scheduleId = "";
    [ForScripts] int index;
    int endTime;
    TplPayTimeLimit? _tpl;

    public void SetData(string value, int index)
    {
        key = value;
        this.index = index;
        // A key without exactly two parts, or one whose offer is gone, leaves the card's earlier
        // contents and button as they were.
        if (value.Split('|') is not [var schedule, var pack] || modulePayment.GetPayTimeLimitInfo(schedule) is not { } offer) return;
        _scheduleId = offer.scheduleId;
        endTime = offer.endTime.ToInt();
        // Pictures, prizes and price are drawn again only for another pack; the end time, button
        // and tips are renewed on each call.
        if (pack != curTplId)
        {
            curTplId = pack;
            _tpl = offer.tpls?.FirstOrDefault(row => row.id == pack);
            if (_tpl is not null) Draw(_tpl);
        }
        btn_buy.OnTap(() => { if (_tpl is not null) modulePayment.PayTimeLimitBuy(schedule, _tpl); });
        RefreshTips();
    }

    void Draw(TplPayTimeLimit row)
    {
        if (row.bgIcon.Length > 1) icon_bg.SetTexture(row.bgIcon);
        if (row.rewardIcon.Length > 1) icon_reward.SetTexture(row.rewardIcon);
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_discount.Value = UtilsFunc.GetDiscountString(row.discount);
        PrizeSlots.Show(obj_rewards, icon_rewards, lbl_rewards, row.rewardIds, row.rewardTypes, row.rewardNums);
        PayTimeLimitView.ShowPrice(row, obj_gem, lbl_gem, price, oldPrice);
    }

    public void RefreshTips() => tips.SetActive(modulePayment.IsPayLimitNew(_scheduleId, curTplId));

    /// <summary>Notes that the player has seen this pack.</summary>
    public void SetCheckWatch() => modulePayment.OpenPayTimeLimitInterface(_scheduleId, [curTplId]).Forget();

    /// <summary>
    /// Stops at zero once the offer has ended, instead of counting below it.
    /// </summary>
    protected override void Update() => lbl_time.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, endTime - Now));
}
