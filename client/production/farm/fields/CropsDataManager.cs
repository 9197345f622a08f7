namespace Town;

/// <summary>What grows on which field of the current map.</summary>
public sealed partial class CropsDataManager
{
    List<CropsData> m_cropsdata = [];

    public static CropsDataManager Instance { get; } = new();

    /// <inheritdoc cref="GameSettings.CultivateSpeedUpItemId"/>
    public static int SPEED_UP_ITEM_ID => Settings.CultivateSpeedUpItemId.ToInt();

    /// <summary>Null for an empty field. Fields ask in every frame.</summary>
    public CropsData? GetCropsData(int id)
    {
        foreach (var crop in m_cropsdata)
            if (crop.item_id == id) return crop;
        return null;
    }

    /// <summary>Replaces everything that was known.</summary>
    public void UpdateCropsData(List<CropsData> new_data) => m_cropsdata = new_data;

    public void UpdateCropsData(CropsData new_data)
    {
        if (GetCropsData(new_data.item_id) is { } known) known.Take(new_data);
        else m_cropsdata.Add(new_data);
    }

    /// <summary>Takes over a crop, and ignores anything else.</summary>
    [ForScripts] public void RpCropsData(object? record)
    {
        if (record is Player.CropData crop)
            UpdateCropsData(new CropsData { item_id = crop.ItemId, crop_id = crop.CropId, end_time = crop.EndTime });
    }

    public void RemoveCropsData(int id) => m_cropsdata.Remove(GetCropsData(id)!);

    public void Clear() => m_cropsdata.Clear();
}
