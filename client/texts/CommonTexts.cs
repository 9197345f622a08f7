namespace Town;

/// <summary>Texts whose keys are only numbers. The packer checks that there is one for each.</summary>
public static class CommonTexts
{
    /// <summary>"Nobody has drawn a map of that place yet."</summary>
    public const string NO_SUCH_MAP = "1003";

    /// <summary>"It isn't there any more."</summary>
    public const string NOT_THERE = "1007";

    /// <summary>"Not yet."</summary>
    public const string TOO_EARLY = "1010";

    /// <summary>"Something is missing that you don't have yet."</summary>
    public const string SOMETHING_MISSING = "1025";

    /// <summary>"Orlo's shop is closed."</summary>
    public const string SHOP_IS_CLOSED = "170";

    /// <summary>"Not enough of that."</summary>
    public const string TOO_FEW = "258";

    /// <summary>"Pipes full": the whirlpool takes no more eggs.</summary>
    public const string BATH_IS_FULL = "279";

    /// <summary>"That one is over": an event.</summary>
    public const string IS_OVER = "350";

    /// <summary>"Nobody has put that up yet": an event.</summary>
    public const string NOT_PUT_UP = "451";

    /// <summary>"Read to the end": the season pass has ended.</summary>
    public const string READ_TO_THE_END = "9020001";

    /// <summary>"Harbour office", the title of what the service has to say.</summary>
    public const string SERVICE = "100000";

    /// <summary>The server doesn't answer.</summary>
    public const string NO_ANSWER = "100001";

    /// <summary>Something went wrong, with the server's code.</summary>
    public const string TROUBLE = "100003";

    /// <summary>How much has been downloaded: per cent, megabytes and how many there are.</summary>
    public const string DOWNLOADED = "100004";

    /// <summary>A file couldn't be downloaded. Shall the game try again?</summary>
    public const string NO_DOWNLOAD = "100005";

    /// <summary>"Friends, level 3."</summary>
    public const string FRIENDSHIP = "100013";

    /// <summary>How much more a friend pays for orders, in per cent.</summary>
    public const string FRIENDS_PAY = "100014";

    /// <summary>What stands before a player's number.</summary>
    public const string PLAYER = "100016";

    /// <summary>The first page of the diary is still in the fog.</summary>
    public const string NO_FIRST_PAGE = "100017";

    /// <summary>"All right", on a button.</summary>
    public const string ALL_RIGHT = "100025";

    /// <summary>How many letters a name needs.</summary>
    public const string NAME_LENGTH = "100029";

    /// <summary>What happens when everything downloaded is cleared away.</summary>
    public const string CLEAN_UP = "100032";

    /// <summary>"You go back to the title."</summary>
    public const string BACK_TO_TITLE = "100033";

    /// <summary>"Clear stuck fog", a title and a button.</summary>
    public const string CLEAR_FOG = "100034";

    /// <summary>What that does.</summary>
    public const string ABOUT_FOG = "100035";

    /// <summary>"Thank you. Somebody will read it."</summary>
    public const string THANKS_FOR_LOG = "100036";

    /// <summary>"Send the log", a title and a button.</summary>
    public const string SEND_LOG = "100037";

    /// <summary>What the log is for.</summary>
    public const string ABOUT_LOG = "100038";
}
