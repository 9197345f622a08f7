namespace Town;

/// <summary>Pictures taken in the town.</summary>
public sealed partial class ModuleCameraPicture : ModuleBase
{
}
