namespace Town;

/// <summary>Wheels of events.</summary>
public sealed partial class ModuleActivityTurntable : ModuleBase
{
    /// <summary>While a wheel spins, no tap counts.</summary>
    public static bool IsSpinning;
}
