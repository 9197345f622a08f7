/*
 * Shows one building in the shop's list and lets the player take it out. MarketUIRow calls SetData
 * when a cell gets a building; it reads the stock, the standing copies and the limit once and
 * hands them to ShowTerms, which chooses between a text and a price. The canBuild that it leaves
 * behind steers the presses and clicks here and the drags of MarketDragDropItem. Update counts a
 * sale down and, at its end, posts the event on which MarketView fills its list again.
 */
using System.Collections;

namespace Town;

/// <summary>A building in the shop: what the next one costs, how many there may be, or what is missing for it.</summary>
public sealed partial class MarketUIItem : Component
{
    /// <summary>
    /// The first two are local heights of the icon, while a finger is on it and after. GREY is the
    /// icon's opacity when the building can't be taken out.
    /// </summary>
    const float PRESSED_UP = 10, RESTING = 3, GREY = 0.6f;

    public MarketDragDropItem drag;
    public Image tex_icon, tex_cost;
    public Text lbl_name, lbl_cost, lbl_count, lbl_max, lbl_lock, lbl_desc, lbl_time;
    public Node tips_drag, desc_bubble, new_flag, bg_limit, time_box, lock_box, cost_box;

    int _building_id;

    /// <summary>Whether the building can be taken out of the shop.</summary>
    [NonSerialized] public bool canBuild;

    /// <summary>Whether the end of its sale has been announced.</summary>
    bool _sendTimeEnd;

    static int Stock(int id) => BagDataManager.Instance.GetItemCountById(id, 0);

    /// <param name="isNew">Whether its list had a red dot.</param>
    /// <param name="isDragTips">Whether the shop was opened for this building, which then shows how to take it out.</param>
    public void SetData(int building_id, bool isNew, bool isDragTips)
    {
        if (MapBuildingConfig.GetRow(building_id) is not { } row) return;
        _building_id = building_id;
        drag.building_id = building_id;
        Node.Name = $"{building_id}"; // stories point at "2030001/drag"
        int stock = Stock(building_id), standing = MapManager.Instance.GetBuildingCountByResourceId(building_id),
            limit = GetLimitBuildingCountByResourceId(building_id);
        bool isUnlocked = IsBuildingUnlock(building_id);
        // A stored copy can be placed whatever the level or the limit. Otherwise the building must
        // be unlocked and below its limit; an empty max_num means that there is none.
        canBuild = stock != 0 || (isUnlocked && (row.max_num.Length == 0 || standing < limit));

        // A cell gets one building after another, so a hiding that was still waiting for the last
        // one is stopped before the new hints appear.
        HideHints();
        ShowDragTips(isDragTips && canBuild);
        ShowSale();
        tex_icon.Color = Color.White;
        tex_icon.SetTexture(); // the previous building must not flash up
        tex_icon.SetTexture(row.icon, () => tex_icon.Color = new(1, 1, 1, canBuild ? 1 : GREY));
        lbl_name.Value = UtilsFunc.I18n(row.name);
        lbl_desc.Value = UtilsFunc.I18n(row.desc);
        // Comes after ShowSale, which decides whether time_box is on: a cell with a countdown gets
        // no such flag.
        new_flag.SetActive(isNew && !time_box.ActiveSelf && stock == 0 && row.max_num.Length > 0 && standing < limit && isUnlocked);
        ListenToPresses(row, keepsTips: isDragTips);

        ShowTerms(row, stock, standing, limit, isUnlocked);
    }

    /// <summary>Shows one of three things: how many are stored, what is missing, or what it costs.</summary>
    void ShowTerms(MapBuildingConfig row, int stock, int standing, int limit, bool isUnlocked)
    {
        // With a limit of 3 and 3 standing it is full. The order of the cases below matters: stock
        // comes before a lock, and a lock before a full limit, so at most one of the two texts is
        // filled and the price shows only when both are empty.
        bool isLimited = row.max_num.Length > 0, isFull = isLimited && standing >= limit;
        string stored = "", missing = "";
        if (stock != 0) stored = UtilsFunc.I18n("ui.instorage.title", stock);
        else if (!isUnlocked) missing = GetBuildingUnlockDesc(_building_id);
        else if (isFull && NextStep(row) is { } next) missing = next;
        else if (isFull) stored = UtilsFunc.I18n(row.tag == QMConfig.BUILD_TAG_FEED ? "ui.market.feed" : "ui.onthefarm");

        Show(lbl_max, stored);
        lock_box.SetActive(missing != "");
        lbl_lock.Value = missing;
        // Of the buildings with a limit, only those with this tag or with a row in the table of
        // sales show their count, such as 1/3.
        bool isCounted = row.tag == QMConfig.BUILD_TAG_ANIM || (limit > 0 && moduleTpl.GetMapBuildingLimitTpl(_building_id) is not null);
        Show(lbl_count, stock == 0 && isUnlocked && isLimited && isCounted ? $"{standing}/{limit}" : "");
        cost_box.SetActive(stored == "" && missing == "");
        if (!cost_box.ActiveSelf) return;
        int price = GetPrice(_building_id, standing);
        tex_cost.SetTexture(ItemConfig.GetRow(row.price_type)?.icon);
        lbl_cost.Value = $"{price}";
        ShowWhetherAffordable();

        static void Show(Text text, string value)
        {
            text.Node.SetActive(value != "");
            text.Value = value;
        }
    }

    public void ShowWhetherAffordable()
    {
        // Takes the price back from the label, which must therefore hold the bare number.
        // MarketView calls this when the player's data change, so that the colour follows without
        // a new SetData.
        if (MapBuildingConfig.GetRow(_building_id) is { } row)
            lbl_cost.Color = IsTooExpensive(row, lbl_cost.Value.ToInt())
                ? SettingConfig.Instance.LackColor : SettingConfig.Instance.FullColor;
    }

    internal static bool IsTooExpensive(MapBuildingConfig row, int price)
    {
        var player = PlayerDataManager.Instance.Player;
        // Price type 1 is paid in gems, any other in gold. Without player data the purse counts as
        // 0; having exactly the price is enough.
        return ((row.price_type == 1 ? player?.GemNum : player?.GoldNum) ?? 0) < price;
    }

    /// <summary>The level that allows more of them, and how many; null at the last step.</summary>
    static string? NextStep(MapBuildingConfig row)
    {
        // With unlock 1, 5, 9 and max_num 2, 3, 5, a player at step 1 is told of level 9; if that
        // is step 2, the text promises 5 - 3 = 2 more. A level without an entry in max_num gives
        // null, as the last step does.
        int step = Math.Max(0, BuildingTrade.Step(row.unlock, moduleUser.GetLevel()));
        if (step + 1 >= row.unlock.Length) return null;
        int level = row.unlock[step + 1], next = BuildingTrade.Step(row.unlock, level);
        return next < row.max_num.Length ? UtilsFunc.I18n("barrage.unlock.level", level, row.max_num[next] - row.max_num[step]) : null;
    }

    // ---- taps

    void ListenToPresses(MapBuildingConfig row, bool keepsTips)
    {
        var touch = EventListener.Get(drag.Node);
        touch.is_drag = false;
        touch.onPress = (_, isPressed) =>
        {
            // A new press cancels the hiding that the last release started, or the hints would
            // vanish under the finger.
            StopRoutine(nameof(HideHintsLater));
            if (canBuild) tex_icon.Node.SetLocalY(isPressed ? PRESSED_UP : RESTING);
            if (!isPressed) this.SafeStartCoroutine(HideHintsLater(keepsTips));
            else
            {
                if (canBuild) ShowDragTips(true);
                desc_bubble.SetActive(row.desc != "");
            }
        };
        touch.onClick = _ =>
        {
            // A building that can't be taken out leads to a copy on the map instead, if there is
            // one and the open tab allows it.
            if (canBuild) drag.TakeOut();
            else if (MarketView.Current is { ShowsWorkplaces: true }
                    && MapManager.Instance.GetObjectDataByResourceID(_building_id) is not null)
                TaskDataManager.Instance.GotoBuilding(_building_id, goto_in_fog: false, go_fog_first: false, noTips: true);
        };
    }

    /// <summary>Hides the hints after the time that it takes to read them, however short the tap was.</summary>
    IEnumerator HideHintsLater(bool keepsTips)
    {
        const float SHORTEST = 1.2f;
        // A text that takes 0.5 seconds to read stays for 1.2, one that takes 3 stays for 3. With
        // keepsTips only the description goes, and the drag hint stays for the building that the
        // shop was opened for.
        yield return Wait.Seconds(MathF.Max(SHORTEST, Reading.Seconds(lbl_desc.Value)));
        if (keepsTips) desc_bubble.SetActive(false);
        else HideHints();
    }

    public void HideHints()
    {
        StopRoutine(nameof(HideHintsLater));
        ShowDragTips(false);
        desc_bubble.SetActive(false);
    }

    void ShowDragTips(bool shown)
    {
        const float START = 1.5f, BEAT = 0.7f;
        // If the hint is already on, its tween goes on undisturbed; starting again would make it
        // jump. Hiding does run each time, as the endless tween has to be killed.
        if (shown == tips_drag.ActiveSelf && shown) return;
        Tweens.Kill(tips_drag);
        tips_drag.SetActive(shown);
        tips_drag.LocalScale = new(START);
        if (shown) tips_drag.Scale(1, BEAT).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    // ---- sales that end

    int _saleEnds;

    void ShowSale()
    {
        _sendTimeEnd = false;
        var sale = moduleTpl.GetMapBuildingLimitTpl(_building_id);
        _saleEnds = sale?.GetEndTime() ?? 0;
        // Once a sale is over, a player who still has a stored copy sees no countdown, since that
        // copy can be placed at any time. Without stock the box stays on at zero until the list is
        // filled again.
        bool isOn = sale is not null && (MarketDataManager.Instance.IsSelling(_building_id) || Stock(_building_id) == 0);
        bg_limit.SetActive(isOn);
        time_box.SetActive(isOn);
    }

    protected override void Update()
    {
        if (!time_box.ActiveSelf) return;
        int left = _saleEnds - Now;
        lbl_time.Value = UtilsFunc.FormatH2M2S2Trim(Math.Max(0, left), 2);
        if (left >= 1 || _sendTimeEnd) return;
        // Keeps the event from being posted on each frame while the box stays on. ShowSale clears
        // this again, but by then the sale is over and there is stock, so it hides time_box and
        // Update stops at its first line.
        _sendTimeEnd = true;
        if (Stock(_building_id) > 0) ShowSale();
        EventManager.Instance.PostEvent(EventConfig.BUILDING_SELL_END);
    }
}
