namespace Town;

/// <summary>The bag by numbers, and what flies into it.</summary>
public sealed partial class BagDataManager
{
    public static BagDataManager Instance { get; } = new();

    /// <summary>What a bomb looks like while it waits on the map.</summary>
    public static int BOMB_BUILD_ID => ModuleTemplate.GetConfigValue("build.bombBuildId", 0);

    public void UpdateDatas(List<Player.PackageItem> list) { }

    public int GetItemCountById(int id, int bagType) => 0;

    /// <summary>The buildings in stock.</summary>
    public List<int> GetBuildingIDsInBag() => [];

    /// <summary>Shows what was won; only a <see cref="Player.DropOut"/> is something to show.</summary>
    public void OnMineOutput(object? data, int rewardType, Action? callback) { }
}
