namespace Town;

/// <summary>The map that stands on the screen.</summary>
public sealed partial class MapManager : Component
{
    public static MapManager? Instance => null;

    public void ClearMap() { }
}
