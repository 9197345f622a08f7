namespace Town;

/// <summary>Where water runs through pieces that can be turned: in at the entrances, from open side to open side, to the exits.</summary>
public static class Waterway
{
    /// <summary>The status of an exit that still waits for its water.</summary>
    public const int WAITS = -3;

    public enum Kind { Piece, Entrance, Exit }

    /// <param name="Open">Its open sides as it lies now; the first one of an entrance is where the water leaves.</param>
    public sealed record Piece(int Id, Kind Kind, Vector2i Cell, Vector2i Size, int[] Open);

    /// <summary>The open sides of a piece, given those of its table and how often it was turned.</summary>
    public static int[] OpenSides(TplMapBuildingParam? row, int style) =>
        [.. new[] { row?.open1, row?.open2 }.OfType<int>().Select(side => (side + style) % Sides.COUNT)];

    /// <summary>Every piece that has water.</summary>
    public static Dictionary<int, Flow> Run(IReadOnlyCollection<Piece> pieces)
    {
        var at = new Dictionary<Vector2i, Piece>();
        foreach (var piece in pieces) at[piece.Cell] = piece;
        var wet = new Dictionary<int, Flow>();
        foreach (var entrance in pieces.Where(static piece => piece.Kind == Kind.Entrance))
        {
            var here = entrance;
            int way = entrance.Open.FirstOrDefault(Sides.NONE);
            wet[entrance.Id] = new(Sides.NONE, way);
            while (Sides.Beside(here.Cell, here.Size, way) is { } cell && at.TryGetValue(cell, out var next) && !wet.ContainsKey(next.Id))
            {
                int from = Sides.Opposite(way);
                if (next.Kind == Kind.Entrance || !next.Open.Contains(from)) break;
                here = next;
                way = next.Open.FirstOrDefault(side => side != from, Sides.NONE);
                wet[next.Id] = new(from, way);
            }
        }
        return wet;
    }
}

/// <summary>The sides by which water comes into a piece and leaves it. An end and an entrance lack one of them.</summary>
public readonly record struct Flow(int In, int Out);
