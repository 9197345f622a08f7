namespace Town;

/// <summary>The light puzzle.</summary>
public sealed partial class ModuleLaser : ModuleBase
{
    /// <summary>Things that vanish from the map may have been part of the puzzle.</summary>
    public void RpMapDelete(object data) { }
}
