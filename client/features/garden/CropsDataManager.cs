namespace Town;

/// <summary>What grows on which field of the present map.</summary>
public sealed partial class CropsDataManager
{
    List<CropsData> m_cropsdata = [];

    public static CropsDataManager Instance { get; } = new();

    /// <summary>Null for an empty field.</summary>
    public CropsData? GetCropsData(int id) => m_cropsdata.Find(crop => crop.item_id == id);

    /// <summary>Takes the place of everything that was known.</summary>
    public void UpdateCropsData(List<CropsData> new_data) => m_cropsdata = new_data;

    public void UpdateCropsData(CropsData new_data)
    {
        if (GetCropsData(new_data.item_id) is { } known) (known.crop_id, known.end_time) = (new_data.crop_id, new_data.end_time);
        else m_cropsdata.Add(new_data);
    }

    public void RemoveCropsData(int id) => m_cropsdata.Remove(GetCropsData(id)!);

    public void Clear() => m_cropsdata.Clear();
}
