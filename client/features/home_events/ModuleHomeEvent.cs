namespace Town;

/// <summary>Surprises in the player's town.</summary>
public sealed partial class ModuleHomeEvent : ModuleBase
{
}
