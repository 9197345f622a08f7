namespace Town.Tests;

/// <summary>The whole game with a random player in it, on one clock with its server: for faults, and for games that last for hours.</summary>
public abstract class RandomGame : GameTest
{
    static readonly string[] Accounts =
        ["new", "rich", "builder", "level8", "lashwood", "cove", "hollow", "moles", "wishes", "costumes", "attic", "bargain", "garden", "farm", "workshops",
            "orders", "school", "lanterns", "trade", "trader", "market", "yawning", "tuesday", "offers", "told", "almanac", "evenings", "friends", "days", "cat", "midnight",
            "freight", "away", "gallery"];

    /// <summary>Whoever plays with this seed.</summary>
    public static string AccountOf(int seed) => Accounts[seed % Accounts.Length];

    /// <summary>So many, or one for each prepared player, unless somebody wants to see certain ones again: "SEEDS=17-20".</summary>
    public static TheoryData<int> Seeds(int count = 0) =>
        [.. Environment.GetEnvironmentVariable("SEEDS")?.Split('-') is [var first, var last] ? Enumerable.Range(first.ToInt(), last.ToInt() - first.ToInt() + 1) : Enumerable.Range(1, count > 0 ? count : Accounts.Length)];

    RandomPlayer? _player;

    protected RandomGame() : base(sampleWorld: true)
    {
        Clock.Source = Wall = new(Time);
        PlatformManager.Instance.PlatformSDK = new AndroidVexaPlatformSDK();
        Browser.Opener = static _ => { };
        Preferences.Open(SettingsFile);
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1); // who has agreed before goes straight into the game
    }

    /// <summary>The clock of the player's machine.</summary>
    protected WallClock Wall { get; }

    protected static string SettingsFile => Path.Combine(Folders.Home, "settings.json");

    protected RandomPlayer Player => _player ?? throw new InvalidOperationException("nobody plays yet");

    /// <summary>Starts the game, and a player in it.</summary>
    protected void Play(int seed)
    {
        AppContext.SetData(QMConfig.ACCOUNT, AccountOf(seed));
        Luck.Dice = new(seed);
        Start();
        Until(static () => IsOnMap, 90);
        _player = RandomPlayer.Start(seed);
    }

    /// <summary>What the game's window does after every frame. Whoever quits comes back at once.</summary>
    protected override void Settle()
    {
        base.Settle();
        Preferences.SaveNowAndThen();
        if (!Loop.IsQuitting) return;
        Preferences.Save();
        Loop.IsQuitting = false;
        StartObject.Restart();
    }

    public static bool IsOpen(LayoutType type) => ZOZire.moduleView?.GetLayout(type) is { isShow: true };

    public static bool IsOnMap => ZOZire.moduleMap is { hasEntered: true } && MapManager.Instance is { isCreateObjs: false } && GUIManager.Instance is { IsBusy: false }
        && !IsOpen(LayoutType.SwitchSceneView) && !IsOpen(LayoutType.ReconnectView) && !IsOpen(LayoutType.LoginView) && MapManager.Instance.CurPlayerGameobject.Exists();

    /// <summary>Newcomers have none yet: they stand on their map.</summary>
    public static bool IsAtBag => IsOpen(LayoutType.BagView) || IsOnMap && !StoryDataManager.Instance.IsTold("story.bag_open");

    protected static bool IsAtTitle => ZOZire.moduleView?.GetLayout(LayoutType.LoginView) is LoginView { isShow: true } title && title.objSDK.Active && !GUIManager.Instance.IsBusy;
}

/// <summary>The clock of a machine whose owner may set it as he likes; how much time passes doesn't change by that.</summary>
public sealed class WallClock(TimeProvider time) : TimeProvider
{
    /// <summary>So far ahead of the true time.</summary>
    public TimeSpan Wrong { get; set; }

    public override DateTimeOffset GetUtcNow() => time.GetUtcNow() + Wrong;
    public override long GetTimestamp() => time.GetTimestamp();
    public override long TimestampFrequency => time.TimestampFrequency;
    public override TimeZoneInfo LocalTimeZone => time.LocalTimeZone;
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => time.CreateTimer(callback, state, dueTime, period);
}
