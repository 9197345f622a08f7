namespace Town;

/// <summary>What the animals of the map have eaten and laid.</summary>
public sealed partial class AnimalDataManager
{
    public static AnimalDataManager Instance { get; } = new();

    [Unbuilt] public AnimalData? GetAnimalData(int id) => null;

    /// <summary>What all animals of the map make.</summary>
    [Unbuilt] public void RpLiveStockData(Player.LivestockDataList list) { }

    [Unbuilt] public void RefreshPoultryYardList() { }

    /// <summary>Animals stand still while the player moves things about.</summary>
    [Unbuilt] public void SetAIStop(bool stop) { }

    [Unbuilt] public void Clear() { }
}

public sealed class AnimalData
{
    public int id, resource_id;

    /// <summary>So many pieces wait to be collected.</summary>
    public int retain_num;

    /// <summary>Seconds until the next piece.</summary>
    [Unbuilt] public int GetRemainTime() => 0;

    /// <summary>Seconds that a piece takes.</summary>
    [Unbuilt] public int GetCostTime() => 0;

    [Unbuilt] public int GetRemainDurability() => 0;

    [Unbuilt] public bool IsGoldChest() => false;

    /// <summary>Research doesn't help this one.</summary>
    [Unbuilt] public bool IsSkipResearchCenterBuff() => false;
}
