namespace Town;

/// <summary>What grows on a field.</summary>
public sealed class CropsData
{
    const int STAGES = 3;

    public int item_id, crop_id, end_time;

    /// <summary>Seconds until it is ripe.</summary>
    public int GetRemainTime() => Math.Max(end_time - TimeManager.Instance.GetServerTime(), 0);

    /// <summary>Seconds from seed to harvest on this field.</summary>
    public int GetTotalTime()
    {
        int time = ZOZire.moduleTpl.GetComposeTplByOutput($"{crop_id}")?.costTime ?? 0;
        return ZOZire.moduleMap.GetMapItem($"{item_id}") is { } field && ZOZire.moduleTpl.GetMapBuildingTpl(field.resourceId) is { } row ? (int)(row.composeTimeRatio * time) : time;
    }

    /// <summary>Its picture: three stages of growing, then ripe.</summary>
    public string GetModelName() => $"m_crop_pfb{crop_id}_{Math.Clamp(STAGES + 1 - (int)MathF.Ceiling((float)GetRemainTime() * STAGES / Math.Max(GetTotalTime(), 1)), 1, STAGES + 1)}";
}
