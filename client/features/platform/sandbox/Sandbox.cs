using System.Globalization;

namespace Town;

/// <summary>
/// Plays the world outside the game: a till with play money, two short films, an album, somebody with a question. Nothing in it is real,
/// and nothing leaves this machine. What the game only wants to report is written down in a list.
/// </summary>
[OnlyPatched]
public sealed partial class Sandbox : IPlatform
{
    const string FIRST_ACCOUNT = "new";
    const int MOMENT = 1, MOST_REPORTS = 1_000_000;

    AndroidVexaPlatformCallBack? _receiver;

    /// <summary>Who signed in here last: the till wants to know.</summary>
    string _ticket = FIRST_ACCOUNT;

    /// <summary>What testers have ordered, see "/debug/store".</summary>
    StoreMood _mood = new();

    static string Album => Path.Combine(Folders.Home, "Album");

    static string Reports => Path.Combine(Folders.Home, "reports.txt");

    public void Call(string name, object?[] args)
    {
        switch (name)
        {
            case "setCallBack": Begin((AndroidVexaPlatformCallBack)args[0]!); break;
            case "sdkInit": Init().Forget(); break;
            case "sdkLogin":
                _ticket = (string?)AppContext.GetData(QMConfig.ACCOUNT) ?? FIRST_ACCOUNT;
                Answer("sdkLoginResponse", "ok", _ticket, "", "");
                break;
            case "sdkLogout": Answer("sdkLogoutResponse", true); break;
            case "sdkSwitchAccount": ZOZire.moduleView.ShowLoginView().Forget(); break; // whoever comes next signs in there
            case "sdkShowUserCenter": AccountInfoView.Show(); break;
            case "getGAID": Answer("getGAIDResponse", "nobody"); break;
            case "getUnreadMsgCount": Answer("getUnreadMsgCountResponse", 0); break;
            case "showFAQs": HelpItemView.Show(HelpItemView.FIRST); break;
            case "showSupport": GUIManager.Instance.ShowLayout(LayoutType.FeedbackView); break;
            case "sdkQueryPrice": Price((string)args[0]!); break;
            case "sdkRecharge": Sell((string)args[1]!, (string)args[2]!).Forget(); break;
            case "saveToAlbum": Save((string)args[0]!).Forget(); break;
            case "facebookSharePhoto": Share((string)args[0]!).Forget(); break;
            case "facebookInvite": Answer("facebookInviteResponse", "ok"); break;
            case "jumpToReview": Thank().Forget(); break;
            case "TapJoyShowAd": AskQuestion((string)args[0]!).Forget(); break;
            case "adInit": _isNetworkWanted = true; break;
            case "adLoad": LoadFilm().Forget(); break;
            case "adShow": ShowFilm().Forget(); break;
            default: Note(name, args); break;
        }
    }

    public object? Ask(string name, object?[] args) => name switch
    {
        "adReady" => _isFilmReady,
        "TapJoyIsAdReady" => true, // she is always there, even when she has run out of questions
        "readProvider" => File.Exists(CrossStorage.StoragePath) ? File.ReadAllBytes(CrossStorage.StoragePath) : null,
        "writeProvider" => Write((byte[])args[1]!),
        "back" => OutsideSheet.GoBack() || FilmSheet.GoBack(),
        _ => null
    };

    /// <summary>Never within the call that asks, and always to the newest receiver.</summary>
    void Answer(string name, params object?[] values)
    {
        Later().Forget();

        async Task Later()
        {
            await Clock.Delay(MOMENT);
            _receiver?._Call(name, values);
        }
    }

    void Begin(AndroidVexaPlatformCallBack receiver)
    {
        _receiver = receiver;
        WatchForLinks(receiver).Forget();
    }

    async Task Init()
    {
        if (await Post("mood") is { } mood) _mood = Json.Read<StoreMood>(mood) ?? new();
        if (_isNetworkWanted) Answer("adInited", _mood.consent);
        _isNetworkWanted = false;
        Answer("sdkInitResponse", true);
    }

    /// <summary>The order has a number, for a post whose reply got lost is sent again.</summary>
    Task<JObject?> Post(string wish, string product = "", string purchase = "") =>
        ZOZire.moduleNet.PostsAsync(QMConfig.URLS_STORE(wish),
            new { ticket = _ticket, product, purchase, order = $"{Clock.UtcNow.Ticks}" });

    static bool Write(byte[] data)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(CrossStorage.StoragePath)!);
        File.WriteAllBytes(CrossStorage.StoragePath, data);
        return true;
    }

    /// <summary>Nobody reads the list but who plays here; it never grows large.</summary>
    static void Note(string name, object?[] args)
    {
        try
        {
            if (File.Exists(Reports) && new FileInfo(Reports).Length > MOST_REPORTS) File.Delete(Reports);
            File.AppendAllText(Reports,
                string.Create(CultureInfo.InvariantCulture, $"{Clock.UtcNow:u} {name} {string.Join(" | ", args)}\n"));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Info($"nobody notes {name}: {failure.Message}");
        }
    }

    // ---- links

    /// <summary>A link that is opened while the game runs, or that it was started with, lies there as a file.</summary>
    async Task WatchForLinks(AndroidVexaPlatformCallBack receiver)
    {
        string file = Path.Combine(Folders.Home, "link");
        while (_receiver == receiver)
        {
            if (File.Exists(file))
            {
                string link = (await Background.Count(File.ReadAllTextAsync(file))).Trim();
                File.Delete(file);
                receiver._Call("deepLinkResponse", link);
            }
            await Clock.Delay(1000);
        }
    }
}

/// <summary>How the world outside behaves today; testers choose it.</summary>
public sealed class StoreMood
{
    public const string OK = "ok", REFUSED = "refused", LATE = "late", NEVER = "never", ENDED = "ended", NONE = "none", UNSHOWN = "unshown";

    /// <summary>What becomes of purchases. "ended": the game is gone before the goods come.</summary>
    public string purchases = OK;

    /// <summary>"late": the reward comes when the advert has left the screen.</summary>
    public string adverts = OK;

    /// <summary>Players are asked whether adverts may know them.</summary>
    public bool consent;
}
