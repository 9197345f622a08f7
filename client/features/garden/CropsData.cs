namespace Town;

/// <summary>What grows on a field.</summary>
public sealed class CropsData
{
    public int item_id, crop_id, end_time;
}
