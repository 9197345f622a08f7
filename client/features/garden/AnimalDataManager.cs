namespace Town;

/// <summary>What the animals of the map have eaten and laid.</summary>
public sealed partial class AnimalDataManager
{
    public static AnimalDataManager Instance { get; } = new();

    public AnimalData? GetAnimalData(int id) => null;

    public void RefreshPoultryYardList() { }

    /// <summary>Animals stand still while the player moves things about.</summary>
    public void SetAIStop(bool stop) { }

    public void Clear() { }
}

public sealed class AnimalData
{
    public bool IsGoldChest() => false;

    /// <summary>Research doesn't help this one.</summary>
    public bool IsSkipResearchCenterBuff() => false;
}
