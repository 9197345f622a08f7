namespace Town;

/// <summary>The network for rewarded adverts: what the game asks of it, and what it reports.</summary>
public static class AdNetwork
{
    /// <summary>The game's key for the network, and the place in the game that adverts are for. A deployment has its own.</summary>
    const string KEY = "little-napping", UNIT = "0b7d1e5a9c3f4826";

    /// <summary>Sent when adverts can be loaded, with whether the player must first be asked if adverts may know who is watching.</summary>
    public static event Action<bool>? Inited;

    public static event Action? Loaded, Displayed, DisplayFailed, Clicked, Paid, Rewarded, Hidden;

    public static event Action<string>? LoadFailed;

    public static bool IsReady => PlatformManager.Outside.Ask("adReady", [UNIT]) is true;

    public static void Begin() => PlatformManager.Outside.Call("adInit", [KEY]);

    public static void SetUserId(string id) => PlatformManager.Outside.Call("adSetUserId", [id]);

    public static void SetConsent(bool agrees) => PlatformManager.Outside.Call("adSetConsent", [agrees]);

    public static void Load() => PlatformManager.Outside.Call("adLoad", [UNIT]);

    public static void Show() => PlatformManager.Outside.Call("adShow", [UNIT]);

    public static void ShowDebugger() => PlatformManager.Outside.Call("adDebugger", []);

    /// <summary>Sends the event that belongs to an answer of the platform. Answers that aren't about adverts are ignored.</summary>
    internal static void Hear(string name, object?[] args)
    {
        switch (name)
        {
            case "adInited": Inited?.Invoke(args is [true, ..]); break;
            case "adLoaded": Loaded?.Invoke(); break;
            case "adLoadFailed": LoadFailed?.Invoke($"{args.FirstOrDefault()}"); break;
            case "adDisplayed": Displayed?.Invoke(); break;
            case "adDisplayFailed": DisplayFailed?.Invoke(); break;
            case "adClicked": Clicked?.Invoke(); break;
            case "adPaid": Paid?.Invoke(); break;
            case "adRewarded": Rewarded?.Invoke(); break;
            case "adHidden": Hidden?.Invoke(); break;
        }
    }
}
