namespace Town;

/// <summary>What grows on a field.</summary>
public sealed class CropsData
{
    const int STAGES = 3;

    public int item_id, crop_id, end_time;

    int _total = -1;

    /// <summary>Seconds until it is ripe.</summary>
    public int GetRemainTime() => Math.Max(end_time - Now, 0);

    /// <summary>Seconds from seed to harvest on this field.</summary>
    public int GetTotalTime()
    {
        int time = moduleTpl.GetComposeTplByOutput($"{crop_id}")?.costTime ?? 0;
        return moduleMap.GetMapItem($"{item_id}") is { } field && moduleTpl.GetMapBuildingTpl(field.resourceId) is { } row
            ? Making.FarmSeconds(row.composeTimeRatio, time)
            : time;
    }

    /// <summary>1 to 3 while it grows, then 4.</summary>
    public int Age
    {
        get
        {
            if (GetRemainTime() is not (> 0 and var left)) return STAGES + 1;
            if (_total < 0) _total = GetTotalTime(); // fields ask in every frame
            return Math.Clamp(STAGES + 1 - (int)MathF.Ceiling((float)left * STAGES / Math.Max(_total, 1)), 1, STAGES + 1);
        }
    }

    [ForScripts] public string GetModelName() => ModelName(crop_id, Age);

    public static string ModelName(int crop, int age) => $"m_crop_pfb{crop}_{age}";

    /// <summary>Takes over another crop, or another time at which it is ripe.</summary>
    public void Take(CropsData other) => (crop_id, end_time, _total) = (other.crop_id, other.end_time, -1);
}
