namespace Town;

/// <summary>Says how many cells a model of the map covers, for windows that show the model in their middle.</summary>
[ForScripts]
public sealed class MapResourceGridHelper : Component
{
    [Authored] public int gridSizeX = 1, gridSizeY = 1;

    /// <summary>Where the model must stand for the middle of its cells to lie at the point where it is shown.</summary>
    public Vector2 Offset => -MapManager.Logic2WorldPos(gridSizeX / 2, gridSizeY / 2) * Node.LocalScale.X;
}
