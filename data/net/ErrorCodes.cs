namespace Town;

/// <summary>Why a request is refused. The client shows the text whose key is the number without its sign: take the one that is true
/// for a player who did nothing wrong.</summary>
public static class ErrorCodes
{
    public const int SERVER = -1001, NOT_LOGGED_IN = -1002, NO_SUCH_MAP = -1003, WRONG_FOG = -1004, NO_SUCH_ACTOR = -1005,
        NOT_ENOUGH = -1006, NO_ROOM = -1008, BAD_NAME = -1011, LOCKED_MAP = -1012, INCOMPLETE = -1013;

    /// <summary>It has gone: it was cleared away, claimed or sold, or is over.</summary>
    public const int NOT_THERE = -1007;

    /// <summary>All places are taken, or there are as many as there can be.</summary>
    public const int NO_MORE = -1009;

    /// <summary>Something else comes first: time, a level, a building, or whatever is in the way.</summary>
    public const int TOO_EARLY = -1010;

    /// <summary>It has been done already, by somebody else or by itself. The player hasn't paid for it.</summary>
    public const int TOO_LATE = -1014;

    /// <summary>A limit is reached that only a new day, week or event lifts.</summary>
    public const int NOT_TODAY = -1015;

    /// <summary>The game itself doesn't ask for this: a price of -5, a hat that the player doesn't own, something that only leaders
    /// may do.</summary>
    public const int IMPOSSIBLE = -1016;

    /// <summary>The guild no longer exists, or is closed. The client drops it from its lists if it can't even be looked at.</summary>
    public const int NO_SUCH_GUILD = -1101;

    /// <summary>All chairs of the guild are taken.</summary>
    public const int FULL_GUILD = -1102;

    /// <summary>The ticket isn't valid. The client forgets it, too, and the player signs in at the platform again.</summary>
    public const int WRONG_TICKET = -10010;

    /// <summary>What logs and tests call a code, such as "NOT_THERE (-1007)".</summary>
    public static string Describe(int code) =>
        typeof(ErrorCodes).GetFields().FirstOrDefault(field => Equals(field.GetRawConstantValue(), code)) is { } field
            ? $"{field.Name} ({code})" : $"{code}";
}
