namespace Town;

/// <summary>Wheels of events.</summary>
public sealed partial class ModuleActivityTurntable : ModuleBase
{
}
