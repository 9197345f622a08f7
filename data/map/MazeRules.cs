namespace Town;

/// <summary>What client and server must count alike in the maze.</summary>
public static class MazeRules
{
    /// <summary>Of parts of a reward: down to a whole number, but never to nothing.</summary>
    public static int Whole(decimal parts) => (int)(parts > 1 ? Math.Floor(parts) : Math.Ceiling(parts));
}
