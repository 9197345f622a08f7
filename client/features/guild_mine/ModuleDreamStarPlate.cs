namespace Town;

/// <summary>The star plate.</summary>
public sealed partial class ModuleDreamStarPlate : ModuleBase
{
}
