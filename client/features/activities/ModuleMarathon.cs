namespace Town;

/// <summary>The marathon.</summary>
public sealed partial class ModuleMarathon : ModuleBase
{
}
