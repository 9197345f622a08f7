using System.Globalization;

namespace Town;

/// <summary>
/// Plays the world outside the game: a store with play money, adverts, an album, and a question. Nothing in it is real, and nothing leaves
/// this machine. What the game only wants to report is written to a file.
/// </summary>
[OnlyPatched]
public sealed partial class Sandbox : IPlatform
{
    const string FIRST_ACCOUNT = "new";
    const int MOMENT = 1, MOST_REPORTS = 1_000_000;

    AndroidVexaPlatformCallBack? _receiver;

    /// <summary>The account that signed in last, for the store.</summary>
    string _ticket = FIRST_ACCOUNT;

    /// <summary>How the world outside behaves, as testers have chosen at "/debug/store".</summary>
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
            case "sdkSwitchAccount": moduleView.ShowLoginView().Forget(); break; // the next player signs in there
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
        "TapJoyIsAdReady" => true, // Granny Lull is always there, even if she has no more questions
        "readProvider" => File.Exists(CrossStorage.StoragePath) ? File.ReadAllBytes(CrossStorage.StoragePath) : null,
        "writeProvider" => Write((byte[])args[1]!),
        "back" => OutsideSheet.GoBack() || FilmSheet.GoBack(),
        _ => null
    };

    /// <summary>Sends an answer to the newest receiver, but never within the call that asks for it.</summary>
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

    /// <summary>Asks the server's store for something. The order has a number, as a request is repeated if its reply gets lost.</summary>
    Task<JObject?> Post(string wish, string product = "", string purchase = "") =>
        moduleNet.PostsAsync(QMConfig.URLS_STORE(wish), new { ticket = _ticket, product, purchase, order = $"{Clock.UtcNow.Ticks}" });

    static bool Write(byte[] data)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(CrossStorage.StoragePath)!);
        File.WriteAllBytes(CrossStorage.StoragePath, data);
        return true;
    }

    /// <summary>Writes a report to a file on this machine. If the file has become large, it starts over.</summary>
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
            Log.Info($"the report {name} can't be saved: {failure.Message}");
        }
    }

    // ---- links

    /// <summary>Watches for links that the player opens, also to start the game. They come as a file.</summary>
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

/// <summary>How the world outside behaves. Testers can choose it.</summary>
public sealed class StoreMood
{
    public const string OK = "ok", REFUSED = "refused", LATE = "late", NEVER = "never", ENDED = "ended", NONE = "none", UNSHOWN = "unshown";

    /// <summary>What becomes of purchases. With "ended", the game is closed before the goods come.</summary>
    public string purchases = OK;

    /// <summary>What becomes of adverts. With "late", the reward comes after the advert has left the screen.</summary>
    public string adverts = OK;

    /// <summary>Whether players are asked if adverts may know who is watching.</summary>
    public bool consent;
}
