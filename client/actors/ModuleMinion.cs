namespace Town;

/// <summary>Little helpers on the map.</summary>
public sealed partial class ModuleMinion : ModuleBase
{
    /// <summary>A companion may have something to say about it.</summary>
    public void FindInteractiveTarget(string mapId, int itemId) { }
}
