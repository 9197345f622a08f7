namespace Town;

/// <summary>What grows on a field.</summary>
public sealed class CropsData
{
    public int item_id, crop_id, end_time;

    /// <summary>Seconds until it is ripe.</summary>
    public int GetRemainTime() => Math.Max(end_time - TimeManager.Instance.GetServerTime(), 0);
}
