namespace Town;

/// <summary>Names and numbers that code, tables and replies have in common, by topic, and the few settings of the service.
/// Some have a shorter name beside the record that they belong to: the game's own code uses that one.</summary>
public static partial class QMConfig
{
    // ---- the connection, in seconds, attempts and messages

    public const int NET_RECEIVE_TIMEOUT = 15, NET_CONNECT_TIMEOUT = 5, NET_MAX_CONN_RETRY = 3, NET_PKG_PRE_FRAME = 5;

    // ---- the platform service: by host name first, then by address

    public static string[] URLS_AUTH => Platform("/platform/auth.php");
    public static string[] URLS_NOTICEBERFORELOGIN => Platform("/platform/getNoticeBerforeLogin.php");
    public static string[] URLS_CLIENT_DEBUG => Platform("/collect/clientdebug.php");
    public static string[] URLS_UPDATE => Platform("/platform/version.php");
    public static string[] URLS_ADS => Platform("/platform/ad.php");
    public static string[] URLS_LOG_UPLOAD => Platform("/platform/uploadLog.php");
    public static string[] URLS_STORE(string wish) => Platform("/store/" + wish);

    /// <summary>Addresses that only scripted players use.</summary>
    public static string[] URLS_DEBUG(string wish) => Platform("/debug/" + wish);

    /// <summary>The application setting that holds the port of the platform service on this machine.</summary>
    public const string PLATFORM_PORT = "Town.PlatformPort";

    /// <summary>The application setting that names the account to sign in with; unset it is the player's own.</summary>
    public const string ACCOUNT = "Town.Account";

    const int USUAL_PLATFORM_PORT = 7000;

    static string[] Platform(string path)
    {
        object port = AppContext.GetData(PLATFORM_PORT) ?? USUAL_PLATFORM_PORT;
        return [$"http://localhost:{port}{path}", $"http://127.0.0.1:{port}{path}"];
    }

    // ---- how the client introduces itself

    public const string CHANNEL_ID = "vexa", VEXA_CLIENT_ID = "1075", VEXA_CLIENT_OS = "android", GAME_SFROM = "vexa",
        GAME_PLATFORM = "google", BUNDLE_ID = "game.town";
    public const string FLOW_GAMEID_TH = "2", FLOW_GAMEID_FIRST = "1", FLOW_GAMEID_THIRD = "3";

    /// <summary>The name under which error codes of the server are reported.</summary>
    public const string RECEIVE_ERROR_CODE = "Receive_Error_Code";

    public const string OFFERWALL_STAMINA = "Energe", OFFERWALL_DIAMONDS = "Diamonds";

    // ---- pages in the player's browser

    public const string URL_STORE = "https://town.example/get", URL_OTHER_GAME = "https://town.example/other-towns";
    public const string URL_INSTANT_GAME = "https://town.example/play", URL_FANS = "https://town.example/friends";

    // ---- features

    /// <summary>No and yes, also where nothing is locked: the second stands for a goal that is claimed, a game that runs, a picture that is
    /// complete or a look that is worn.</summary>
    public const int COMMON_FUNC_STATUS_LOCKED = 0, COMMON_FUNC_STATUS_UNLOCK = 1;

    /// <summary>Megabytes of memory below which a device counts as small.</summary>
    public const int LOW_MEM = 1024;
    public const int STAMINAFULL_TIPS2_OPEN_LIMIT = 2;
    public const float GUILDMINE_FLOAT_OFFSET = 1e-7f;

    public static readonly string[] LETTER_DESC_LIST =
        ["ui.letter.letter1", "ui.letter.letter2", "ui.letter.letter3", "ui.letter.letter4", "ui.letter.letter5", "ui.letter.letter6"];
    public static readonly string[] LETTER_SENDER_LIST = ["ui.letter.sender1", "ui.letter.sender2", "ui.letter.sender3"];

    /// <summary>What an empty list of friends says, by FRIEND_TYPE. The list of friends itself says nothing.</summary>
    public static readonly string[] FRIEND_TYPE_LANGUAGE_LIST =
        ["ui.friend.nohelp", "ui.friend.noapply", "", "ui.friend.norecommend", "ui.friend.nohelper", "ui.guild.member.empty"];

    public static readonly string[] SLOT_SYMBOLS = [SLOT_SYMBOL_MONEY, SLOT_SYMBOL_MONEYBAG, SLOT_SYMBOL_STAMINA, SLOT_SYMBOL_SHIELD,
        SLOT_SYMBOL_HAMMER, SLOT_SYMBOL_THIEF, SLOT_SYMBOL_SPECIAL];
}
