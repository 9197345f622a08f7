namespace Town;

/// <summary>Texts that several windows show and whose keys are only numbers.</summary>
public static class CommonTexts
{
    /// <summary>"Something is missing that you don't have yet."</summary>
    public const string SOMETHING_MISSING = "1025";

    /// <summary>"Not enough of that."</summary>
    public const string TOO_FEW = "258";

    /// <summary>"That one is over": an event.</summary>
    public const string IS_OVER = "350";

    /// <summary>"All right", on a button.</summary>
    public const string ALL_RIGHT = "100025";

    /// <summary>"Harbour office", the title of what the service has to say.</summary>
    public const string SERVICE = "100000";

    /// <summary>The server doesn't answer.</summary>
    public const string NO_ANSWER = "100001";

    /// <summary>A file couldn't be downloaded. Shall the game try again?</summary>
    public const string NO_DOWNLOAD = "100005";
}
