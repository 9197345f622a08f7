namespace Town;

/// <summary>Rules of the maze that client and server follow alike.</summary>
public static class MazeRules
{
    /// <summary>Rounds a share of a reward down to a whole number, but never to nothing.</summary>
    public static int Whole(decimal parts) => (int)(parts > 1 ? Math.Floor(parts) : Math.Ceiling(parts));
}
