namespace Town;

/// <summary>What grows on which field.</summary>
public sealed partial class CropsDataManager
{
    public static CropsDataManager Instance { get; } = new();

    /// <summary>Null for an empty field.</summary>
    public CropsData? GetCropsData(int id) => null;

    public void Clear() { }
}
