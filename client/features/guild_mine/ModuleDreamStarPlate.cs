namespace Town;

/// <summary>The star plate.</summary>
public sealed class ModuleDreamStarPlate : ModuleBase
{
    public bool IsGemUpgradeMaterial(string itemId) => false;
}
