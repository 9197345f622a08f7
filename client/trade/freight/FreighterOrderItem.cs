/*
 * Draws one berth in one of three looks, each under its own root: a ship at its dock, a ship that
 * is away, or a berth still to be bought. SetData stores _tplId and _data, hides all three roots
 * and then shows at most one, so the drawing methods depend on it having run. Between calls the
 * Follow callback refreshes what hangs on the bag, OnLevel redraws the lock, and LateUpdate keeps
 * the countdown going. Move slides the ship whose halves ChooseShip has picked.
 */
namespace Town;

/// <summary>A berth: a ship with its crates, where it has gone, or fog while the player hasn't bought it yet.</summary>
public sealed partial class FreighterOrderItem : CountingPanel
{
    public Node obj_ship_root, obj_place_root, obj_lock_root;

    public Node obj_lock, obj_unlock, btn_unlock;
    public Text lbl_lock_level, lbl_lock_money;

    public Text lbl_place, lbl_time_left, lbl_time_right, lbl_left, lbl_right;
    public Node btn_speed, btn_use_item;
    public Text lbl_gem_num, lbl_item_num_status;
    public Picture tex_cd_item;

    /// <summary>Ships with three, four and five places, each in two halves with the crates between them.</summary>
    public Node three_box_back, three_box_front, four_box_back, four_box_front, five_box_back, five_box_front;
    public FreighterOrderUIItem[] port_order_uiitems;

    /// <summary>The trade that helps the ship, and its level.</summary>
    public Node btn_industry;
    public Text lbl_industry_grade;

    /// <summary>
    /// Null at home means that the berth hasn't been bought, which is what leads SetData to
    /// ShowLock.
    /// </summary>
    FreighterData? _data;
    Node? cur_ship_back, cur_ship_front;
    string _tplId = "", _itemId = "";
    int _request_num, _current_num;

    static bool Viewing => moduleOtherUser.Viewing;

    protected override void OnCreated() => Follow(() =>
    {
        // Both steps work before SetData has run: this one reads only settings and the bag, and a
        // crate without a wanted item skips itself.
        UpdateSpeedUpInfo();
        foreach (var crate in port_order_uiitems) crate.ShowWhetherThere(); // another ship may have taken the goods
    });

    /// <summary>Redraws a berth that waits for the player's level.</summary>
    public void OnLevel()
    {
        if (obj_lock_root.ActiveSelf) ShowLock();
    }

    /// <param name="boxIdx">The crate that was just filled; -1 for none.</param>
    public void SetData(string tplId, int index, int boxIdx, RewardFlyAnimationPart animationPart, Node pool_reward)
    {
        _tplId = tplId;
        _data = moduleFreighter.GetFreighterDataByTplId(tplId);
        // Everything is hidden first, because a berth that fits neither case below, such as a
        // visited one without an order, has to stay empty.
        foreach (var root in (Node[])[obj_ship_root, obj_place_root, obj_lock_root]) root.SetActive(false);
        ShowTrade();
        if (_data is { order.Length: > 0 } || (!Viewing && _data is { rewards.Length: > 0 }))
            ShowShip(_data, index, boxIdx, animationPart, pool_reward);
        else if (!Viewing && _data is null) ShowLock();
    }

    /// <summary>
    /// Needs _data to be set already: the button appears only at home, on a bought berth whose ship
    /// has a trade, once ModuleIndustry.IsLevelReached holds.
    /// </summary>
    void ShowTrade()
    {
        var trade = moduleTpl.GetIndustryTplByFreighter(_tplId);
        btn_industry.SetActive(trade is not null && !Viewing && _data is not null && ModuleIndustry.IsLevelReached);
        if (trade is null) return;
        if (moduleIndustry.IsIndustryUnlock(trade.id))
            lbl_industry_grade.Value = $"{moduleIndustry.GetIndustryDataById(trade.id).totalLevel}";
        btn_industry.OnTap(() => IndustryUpgradeView.Show(trade.id));
    }

    void ShowLock()
    {
        if (moduleTpl.GetFreighterTpl(_tplId) is not { } row) return;
        // Reaching the level is enough: with row.level 10, a player at 9 sees the lock, and one at
        // 10 the offer to buy.
        bool isFar = moduleUser.GetLevel() < row.level;
        obj_lock_root.SetActive(true);
        obj_lock.SetActive(isFar);
        obj_unlock.SetActive(!isFar);
        lbl_lock_level.Value = UtilsFunc.I18n("ui.freighter.unlock.level", row.level);
        lbl_lock_money.Value = $"{row.money}";
        btn_unlock.OnTap(() =>
            moduleUser.CostFinance(QMConfig.PRICE_TYPE_MONEY, row.money, () => moduleFreighter.UnlockFreighter(_tplId).Forget()));
    }

    void ShowShip(FreighterData data, int index, int boxIdx, RewardFlyAnimationPart animationPart, Node pool_reward)
    {
        bool isBack = !Viewing && data.status == FreighterData.RETURNED;
        // Done even for a ship that is away, since Move later shows obj_ship_root without choosing
        // halves itself. The order's length decides, and the rewards' only if there is no order.
        ChooseShip(data.order is { Length: > 0 } orders ? orders.Length : data.rewards.Length);
        if (!Viewing && data.status == FreighterData.AWAY)
        {
            ShowWay(data);
            return;
        }
        if (isBack && index == 0) TellOfFirstReturn(data);
        obj_ship_root.SetActive(true);
        SetShipDirection(forward: !isBack);
        int count = isBack ? data.rewards.Length : data.order.Length;
        port_order_uiitems.Show(count, (crate, i) =>
        {
            if (isBack) crate.SetReward(data, index, i, this);
            else crate.SetData(data, index, i, i == boxIdx, animationPart, pool_reward).Forget();
        });
    }

    /// <summary>
    /// Up to three crates take the smallest ship, four the middle one, and five or more the
    /// largest. All halves are hidden first, because the berth may have shown another size before.
    /// </summary>
    void ChooseShip(int crates)
    {
        foreach (var half in (Node[])[three_box_back, three_box_front, four_box_back, four_box_front, five_box_back, five_box_front])
            half.SetActive(false);
        (cur_ship_back, cur_ship_front) = crates switch
        {
            <= 3 => (three_box_back, three_box_front),
            4 => (four_box_back, four_box_front),
            _ => (five_box_back, five_box_front)
        };
        cur_ship_back.SetActive(true);
        cur_ship_front.SetActive(true);
    }

    /// <summary>Tells the story of the very first crates that come home, once for each player. It closes the window.</summary>
    static void TellOfFirstReturn(FreighterData data)
    {
        string key = "firstFreighterReward_" + moduleUser.userId;
        if (data.progress.Contains(0) || StoryDataManager.Instance.IsCurrentStoryPlaying() || moduleUser.GetConfig(key, "0") != "0") return;
        // Marked before the story is triggered, so that a redraw in the meantime doesn't start it
        // again.
        moduleUser.SetConfig(key, "1");
        if (StoryDataManager.Instance.TriggerStoryById(ModuleStory.FirstFreighterStory))
            moduleStory.WhenTold(ModuleStory.FirstFreighterStory, FreighterOrderView.Show);
    }

    // ---- while the ship is away

    void ShowWay(FreighterData data)
    {
        obj_place_root.SetActive(true);
        lbl_place.Value = UtilsFunc.I18n(data.nameId);
        // Has to run before the icon is looked up, since it fills _itemId.
        UpdateSpeedUpInfo();
        if (moduleTpl.GetItemTpl(_itemId) is { icon.Length: 2 } item) tex_cd_item.SetTexture(item.icon);
        btn_speed.OnTap(() => CostGemConfirmView.ShowHurry(moduleFreighter.GetFreighterSpeedCostById(_tplId),
            TimeManager.Instance.GetRemainTime(data.cdTime), () => moduleFreighter.SpeedFreighter(_tplId, useItem: false).Forget()));
        btn_use_item.OnTap(() =>
        {
            // Both numbers are fields read at the tap, so they include what the bag callback has
            // changed since the berth was drawn.
            if (_current_num >= _request_num) moduleFreighter.SpeedFreighter(_tplId, useItem: true).Forget();
            else moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING, CommonTexts.SOMETHING_MISSING);
        });
        ShowTime();
    }

    void UpdateSpeedUpInfo()
    {
        _itemId = Settings.SpeedFreighterItemId;
        _request_num = Settings.SpeedFreighterItemNum;
        _current_num = BagDataManager.Instance.GetItemCountById(_itemId.ToInt());
        lbl_item_num_status.Value = UtilsFunc.OutOf(_current_num, _request_num);
    }

    void ShowTime()
    {
        if (_data is null) return;
        // Never below zero, so a ship that is overdue shows 00 and 00. For example, 5400 seconds
        // left give 01 and 30 as hours and minutes, while 125 seconds give 02 and 05 as minutes
        // and seconds.
        var left = TimeSpan.FromSeconds(Math.Max(0, _data.cdTime - Now));
        bool isLong = left.Hours >= 1;
        (lbl_time_left.Value, lbl_time_right.Value) = isLong
            ? ($"{left.Hours:D2}", $"{left.Minutes:D2}")
            : ($"{left.Minutes:D2}", $"{left.Seconds:D2}");
        lbl_left.Value = UtilsFunc.I18n(isLong ? "ui.freighter.hour" : "ui.freighter.minute");
        lbl_right.Value = UtilsFunc.I18n(isLong ? "ui.freighter.minute" : "ui.freighter.second");
        lbl_gem_num.Value = $"{moduleFreighter.GetFreighterSpeedCostById(_tplId)}";
    }

    protected override void LateUpdate()
    {
        if (obj_place_root.ActiveSelf) ShowTime();
    }
}
