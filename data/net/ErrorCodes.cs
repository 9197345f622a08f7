namespace Town;

/// <summary>Why a request is refused. The client shows the text whose key is the number without its sign.</summary>
public static class ErrorCodes
{
    public const int SERVER = -1001, NOT_LOGGED_IN = -1002, NO_SUCH_MAP = -1003, WRONG_FOG = -1004, NO_SUCH_ACTOR = -1005,
        NOT_ENOUGH = -1006, NOT_THERE = -1007, NO_ROOM = -1008, NO_MORE = -1009, TOO_EARLY = -1010, BAD_NAME = -1011, LOCKED_MAP = -1012,
        INCOMPLETE = -1013, TOO_LATE = -1014;

    /// <summary>A limit is reached that only a new day, week or event lifts.</summary>
    public const int NOT_TODAY = -1015;

    /// <summary>The guild no longer exists. The client drops it from its lists.</summary>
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
