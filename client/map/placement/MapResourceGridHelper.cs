namespace Town;

/// <summary>On a model of the map: how many cells it covers, for windows that show it in their middle.</summary>
public sealed class MapResourceGridHelper : Component
{
    [Authored] public int gridSizeX = 1, gridSizeY = 1;

    /// <summary>Where the model stands so that the middle of its cells lies at the point that it is shown at.</summary>
    public Vector2 Offset => -MapManager.Logic2WorldPos(gridSizeX / 2, gridSizeY / 2) * Node.LocalScale.X;
}
