namespace Town;

/// <summary>A wishing well: the player throws in items, and a gift comes up. Many wishes bring chests as well.</summary>
public sealed partial class WishingPoolView : LayoutBase
{
    public Node mask, btn_close, btn_help;
    public Text lbl_count_desc;
    public WishingPoolUIItem[] items_obj;

    /// <summary>The water: only what is let go over it sinks.</summary>
    public Node drag_root;

    /// <summary>For each place in the water, the picture that falls in and the one that lies there afterwards.</summary>
    public Picture[] obj_start, image_endpos;

    /// <summary>The chest that waits below, and the gift that comes up in its place.</summary>
    public Node bg_reward_chest, obj_reward, obj_big_icon, mask_big_icon;
    public Text lbl_big_icon;
    public Picture image_big_chest;
    public Motion chest_toween;
    public Node effect;
    public MeshRendererSlider effect_schedule;
    public Slider slider_count;
    public WishingPoolScoreItem[] score_items;
    public TaskActivityTips reward_tips;

    string _ruleId = "", _mapId = "", _buildingId = "";
    int _count;

    /// <summary>Whether a wish is with the server. The player can't leave before its answer.</summary>
    bool _isWishing;

    TplWishingPoolRules Rule => moduleTpl.GetWishingPoolRules(_ruleId)!;

    public static void Show(string ruleId, string buildingId, string assetName, string mapId) =>
        Open<WishingPoolView>(view => view.SetData(ruleId, buildingId, mapId), asset: assetName);

    public override void OnShow()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.wishingpool.help"));
        mask_big_icon.OnTap(() => chest_toween.Restart());
        image_big_chest.OnTap(PlayShowRewardAni);
        Listen(moduleWishingPool, ModuleWishingPool.EVENT_WISHING_ITEM_UPDATE, RefreshItemData);
        Listen(moduleWishingPool, ModuleWishingPool.EVENT_WISHING_COUNT_REWARD_UPDATE, () => RefreshCountData(needAni: false));
        Listen(EventConfig.BAG_INFO_UPDATE, RefreshItemData);
        moduleWishingPool.canPut = true;
        effect.SetActive(false);
        reward_tips.Node.SetActive(false);
    }

    public override void OnHide() => Empty();

    public void SetData(string ruleId, string buildingId, string mapId)
    {
        _ruleId = ruleId;
        _buildingId = buildingId;
        _mapId = mapId;
        string preview = moduleWishingPool.GetRewardBigIcon(ruleId);
        obj_reward.SetActive(preview != "");
        bg_reward_chest.SetActive(preview == "");
        Empty();
        if (preview != "") ShowBigIcon(preview, needMove: false);
        RefreshItemData();
        RefreshCountData(needAni: false);
    }

    /// <summary>Clears the water. The items in it have never left the bag.</summary>
    void Empty()
    {
        if (_ruleId == "") return;
        moduleWishingPool.ClearPoolItem(_ruleId);
        ClearWater();
        effect_schedule.InitProgress();
        WriteMissing();
    }

    void ClearWater()
    {
        moduleWishingPool.ClearItemPos(_ruleId);
        _count = 0;
        foreach (var picture in obj_start.Concat(image_endpos)) picture.Node.SetActive(false);
    }

    void WriteMissing()
    {
        lbl_count_desc.Node.SetActive(!obj_reward.ActiveSelf);
        lbl_count_desc.Value = UtilsFunc.I18n("ui.wishing.putitem", Rule.needItemNum - _count, UtilsFunc.I18n(Rule.itemNameId));
    }

    void RefreshItemData() =>
        items_obj.Show(Rule.itemList.Length, (cell, i) => cell.SetData(_ruleId, Rule.itemList[i], this));

    protected override void CloseByHand()
    {
        if (_isWishing) return;
        if (_count == 0) Hide();
        else if (Input.Escape && moduleWishingPool.canPut) Empty(); // the next press leaves; it would only take a question away
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.wishing.cancel"), UtilsFunc.I18n("ui.wishing.cancel.desc"),
                funcOK: () => { if (!_isWishing) Hide(); });
    }

    // ---- chests for many wishes

    void RefreshCountData(bool needAni)
    {
        var record = moduleWishingPool.GetWishingRewardData(_mapId, _buildingId);
        CalculateSchedule(record.wishCount, needAni);
        score_items.Show(Rule.rewardWishCount.Length, (cell, i) =>
        {
            cell.SetData(record, Rule, i);
            cell.Node.OnTap(() => TapChest(i, record.IsDue(Rule, i)));
        });
    }

    /// <summary>Fills the bar, of which each chest has an equal part, however many wishes it takes.</summary>
    void CalculateSchedule(int wishes, bool needAni)
    {
        int[] steps = Rule.rewardWishCount;
        int reached = steps.Count(step => step <= wishes), from = reached == 0 ? 0 : steps[reached - 1];
        float value = reached == steps.Length ? 1 : (reached + (wishes - from) / (float)(steps[reached] - from)) / steps.Length;
        Tweens.Kill(slider_count);
        if (needAni) slider_count.MoveValue(value, 0.2f);
        else slider_count.Value = value;
    }

    void TapChest(int index, bool isDue)
    {
        if (!moduleWishingPool.canPut && !obj_reward.ActiveSelf) return;
        string reward = Rule.rewardIds[index];
        if (!isDue) reward_tips.SetData(reward, score_items[index].Node, _mapId);
        else if (moduleTask.ConversionsOf(TaskActivityTips.RewardsOf(reward), [_mapId]) is { Count: > 0 } exchanged)
            RewardConvertView.Show(exchanged,
                chosen => moduleWishingPool.GetWishingCountReward(_mapId, _buildingId, index, chosen).Forget(), noClose: false);
        else moduleWishingPool.GetWishingCountReward(_mapId, _buildingId, index).Forget();
    }
}

/// <summary>A chest for many wishes.</summary>
public sealed class WishingPoolScoreItem : Component
{
    public Text lbl_score;
    public Node effect, image_close, image_open;

    public void SetData(WishingRewardData record, TplWishingPoolRules rule, int index)
    {
        int step = rule.rewardWishCount[index];
        bool isTaken = record.GetStatusByIdx(rule, index) != 0;
        lbl_score.Value = record.wishCount < step ? $"<color=#e0ff10>{record.wishCount}</color>/{step}" : $"{step}";
        effect.SetActive(record.IsDue(rule, index));
        image_close.SetActive(!isTaken);
        image_open.SetActive(isTaken);
    }
}
