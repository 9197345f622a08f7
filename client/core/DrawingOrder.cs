namespace Town;

/// <summary>
/// The z-order: what covers what. Everything that a camera sees is sorted by one number. The camera of the windows draws after that of the
/// map, so the numbers of the two don't affect each other.
/// </summary>
public static class DrawingOrder
{
    // ---- on the map, from the ground up

    /// <summary>Things that lie flat, and things that stand. The map counts on from the latter, from back to front.</summary>
    public const int GROUND = 6500, STANDING = 7500;

    /// <summary>Added to whatever flies.</summary>
    public const int FLYING = 10000;

    /// <summary>Dust and sparks, what is in the player's hand, and the red cells below it.</summary>
    public const int EFFECTS = 30000, IN_HAND = 30001, BLOCKED_CELLS = 30002;

    /// <summary>The sorting layer of the fog's clouds. Effects and what is in the player's hand are in it, too, or they would vanish
    /// behind the clouds.</summary>
    public const int CLOUDS = 1;

    /// <summary>What a story shows, and a plant on its way to another bed.</summary>
    public const int OVER_EVERYTHING = 32700;

    // ---- among the windows, which are stacked from the first one up

    /// <summary>The main menu, and what flies between its buttons.</summary>
    public const int MENU = 12;

    /// <summary>What flies out of a window, the finger that points at one, and a question that nothing may cover.</summary>
    public const int FLIGHTS = 5000, FINGER = 6000, QUESTIONS = 10000;

    /// <summary>Films, messages during the start of the game, and whatever the platform shows on top of everything.</summary>
    public const int FILMS = 29000, START = 30000, PLATFORM = 30100;
}
