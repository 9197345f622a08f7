namespace Town;

/// <summary>The slot machine.</summary>
public sealed partial class ModuleSlot : ModuleBase
{
    /// <summary>Its screen takes every touch.</summary>
    public static bool IsInSlot;
}
