namespace Town;

/// <summary>A good on the wheel of a workshop.</summary>
public sealed class ComposeTargetUIItem : Component
{
    public Picture icon;
    public Node lock_obj;
    public Text lbl_limit_time;
    public ParticleParentHelper? particle;

    /// <summary>Whether it stands in the middle.</summary>
    [NonSerialized] public bool isSelect;
    [NonSerialized] public int item_id, idx;

    int _limitEndTime;

    public void SetData(int id, TplLimitBuildingCompose? season, int index, string buildingId)
    {
        item_id = id;
        idx = index;
        _limitEndTime = season?.GetEndTime() ?? 0;
        icon.SetTexture(new BagItemData(id).icon);
        if (moduleMap.IsGuildMineMap()) moduleView.BindStaticTipsForItem(icon.Node, $"{id}");
        lock_obj.SetActive(IsLocked(buildingId));
        lbl_limit_time.Node.SetActive(false);
        StopShining();
    }

    bool IsLocked(string buildingId) =>
        (moduleUser.GetLevel() is > 0 and var level && level < new BagItemData(item_id).unlock)
        || moduleIndustry.GetIndustryBuffByBuilding("compose", buildingId)
            < moduleIndustry.GetComposeBuffLevelByItemId(buildingId, $"{item_id}");

    /// <summary>Shows how long a seasonal good can still be made, and lets it shine if it is special.</summary>
    /// <param name="own">What the building makes all year.</param>
    public void IsShowEffect(TplLimitBuildingCompose? season, int[] own, string buildingId)
    {
        int now = Now;
        bool isOn = isSelect && season is not null && season.GetStartTime() < now && now < _limitEndTime;
        lbl_limit_time.Node.SetActive(isOn && !own.Contains(item_id) && !IsLocked(buildingId));
        if (isOn && season!.composeItemEffects.ElementAtOrDefault(idx) == 1) particle?.Restart();
        else StopShining();
    }

    void StopShining() => particle?.Node.SetActive(false);

    protected override void LateUpdate()
    {
        if (lbl_limit_time.Node.ActiveSelf)
            lbl_limit_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(_limitEndTime - Now, 0), onlyDays: true);
    }
}
