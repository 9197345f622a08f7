namespace Town;

/// <summary>The four neighbours of an object in a grid of objects of the same size.
/// Client and server turn puzzle pieces by the same table.</summary>
public static class Sides
{
    public const int COUNT = 4, NONE = -1;

    /// <summary>The first cell of the neighbour on that side.</summary>
    public static Vector2i? Beside(Vector2i cell, Vector2i size, int side) => side switch
    {
        0 => new(cell.x, cell.y - size.y),
        1 => new(cell.x + size.x, cell.y),
        2 => new(cell.x, cell.y + size.y),
        3 => new(cell.x - size.x, cell.y),
        _ => null
    };

    public static int Opposite(int side) => (side + 2) % COUNT;
}
