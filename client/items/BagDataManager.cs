namespace Town;

/// <summary>The bag by numbers, and what flies into it.</summary>
public sealed partial class BagDataManager
{
    public static BagDataManager Instance { get; } = new();

    public void UpdateDatas(List<Player.PackageItem> list) { }
}
