using Town.Server;

namespace Town.Tests;

/// <summary>Base of monkey tests, in which a random player plays the whole game: to find faults, and
/// for games that last for hours.</summary>
public abstract class RandomGame : GameTest
{
    /// <summary>Prepared accounts. Some are followed by the steps of a tour that lead to what they are for.</summary>
    static readonly string[] Accounts =
    [
        "new", "rich", "builder", "level8", "lashwood", "cove", "hollow", "moles", "wishes", "costumes", "attic", "bargain", "garden",
        "farm", "workshops", "orders", "school", "lanterns", "trade", "trader", "market", "yawning", "tuesday", "offers", "told", "almanac",
        "lantern-evenings", "friends", "days", "cat", "midnight", "post", "freight", "away", "gallery", "visits", "circle", "talk",
        "nightlight, go 22701", "soup", "dreamer-deep, map 715", "huff, map 711", "huff#1, map 715", "finder, map 712", "wishful, map 711",
        "underbed, map 712", "dreamshop#1, map 711", "dreamer, go 22801", "pillow, map 701", "pillow-over, calm, map 701", "waker, map 701",
        "regatta, go 23001", "quay, go 23001", "pillows", "pillows#2", "pillows#3", "feathers", "fair", "maze", "plate"
    ];

    /// <summary>The account that plays with this seed.</summary>
    public static string AccountOf(int seed) => Beginning(seed)[0];

    static string[] Beginning(int seed) => Accounts[seed % Accounts.Length].Split(", ");

    /// <summary>That many seeds, or one for each account above. "SEEDS=17-20" asks for certain ones instead.</summary>
    public static TheoryData<int> Seeds(int count = 0) =>
        [.. Environment.GetEnvironmentVariable("SEEDS")?.Split('-') is [var first, var last]
            ? Enumerable.Range(first.ToInt(), last.ToInt() - first.ToInt() + 1)
            : Enumerable.Range(1, count > 0 ? count : Accounts.Length)];

    RandomPlayer? _player;

    protected RandomGame() : base(sampleWorld: true)
    {
        Clock.Source = Wall = new(Time);
        PlatformManager.Instance.PlatformSDK = new AndroidVexaPlatformSDK();
        Browser.Opener = static _ => { };
        Preferences.Open(SettingsFile);
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1); // a player who has agreed before goes straight into the game
    }

    /// <summary>The clock of the player's machine.</summary>
    protected WallClock Wall { get; }

    protected static string SettingsFile => Path.Combine(Folders.Home, "settings.json");

    protected RandomPlayer Player => _player ?? throw new InvalidOperationException("nobody plays yet");

    /// <summary>Starts the game, and a player in it.</summary>
    protected void Play(int seed) => Play(seed, AccountOf(seed), Beginning(seed)[1..]);

    /// <summary>The tours that name an account, without the galleries.</summary>
    protected static string[] PlayableTours =>
    [
        .. from file in Directory.GetFiles(Path.Combine(TestContent.Packed, "..", "tests", "tours")).Order()
           let steps = File.ReadAllLines(file)
           where steps.Any(static step => step.StartsWith("account ", StringComparison.Ordinal))
               && !steps.Any(static step => step.StartsWith("look ", StringComparison.Ordinal))
           select file
    ];

    /// <summary>Starts the game, and a player who first follows a tour as far as possible: chance alone seldom bakes bread.</summary>
    protected void PlayTour(int seed)
    {
        // Samples are left out: the server knows nothing of what they make up.
        string[] tour = File.ReadAllLines(PlayableTours[seed % PlayableTours.Length]),
            idle = ["account ", "wait CoroutineManager", "sample ", "picture ", "show ", "more"];
        Play(seed, Array.Find(tour, static step => step.StartsWith("account ", StringComparison.Ordinal))![8..].Trim(),
            [.. tour.Where(step => step.Trim() != "" && step[0] != '#' && !idle.Any(step.StartsWith))]);
    }

    void Play(int seed, string account, string[] plan)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Luck.Source = Rehearsal.Dice(seed);
        Start();
        Until(static () => IsOnMap, 90);
        _player = RandomPlayer.Start(seed, plan);
    }

    /// <summary>Does what the game's window does after every frame. A player who quits comes back at once.</summary>
    protected override void Settle()
    {
        base.Settle();
        Preferences.SaveNowAndThen();
        if (!Loop.IsQuitting) return;
        Preferences.Save();
        Loop.IsQuitting = false;
        StartObject.Restart();
    }

    /// <param name="what">What is waited for. If it doesn't come, the message names it, with all that may be in the way.</param>
    protected void WaitFor(Func<bool> condition, Func<string> what)
    {
        const float PATIENCE = 150; // the longest guide takes two minutes, and has to be followed to its end
        for (int frame = 0; frame * FrameTime < PATIENCE; frame++)
        {
            if (condition()) return;
            Step();
        }
        var stories = StoryDataManager.Instance;
        Assert.Fail($"""
            no {what()}; open: {string.Join(", ", Enum.GetValues<LayoutType>().Where(IsOpen))}; busy: {GUIManager.Instance.IsBusy},
            map: {moduleMap?.hasEntered}, connected: {moduleNet?.isConnected}, reconnecting: {moduleView?.isReconnect},
            story: {stories.GetCurrentStoryConfig()?.id} {stories.GetCurrentStory()?.GetCurrentTrigger()?.Node.Name};
            one can tap {RandomPlayer.Choices}
            """);
    }

    /// <summary>Waits until the player sees the same goods and the same map as the server keeps.</summary>
    protected void CompareGoods(string after)
    {
        string[] seen = [], kept = [];
        WaitFor(() => (seen = Seen()).ToHashSet().SetEquals(kept = Kept()), () =>
            $"agreement after {after}: the player sees {string.Join(' ', seen.Except(kept))}, the server keeps {string.Join(' ', kept.Except(seen))}");
    }

    static string[] Seen() =>
    [
        .. Books.Told,
        .. from thing in MapManager.Instance.GetGameObjectDict().Values
        where thing.id < 900_000 && thing.type != OBJECT_TYPE.ACTOR && thing.resource_id != MapManager.AirShipBuildingID
            // Otherwise nobody has begun to build it, and the server has no entry for it.
            && (!thing.isPartition
                || moduleMap.GetItemIdsByRerouceId($"{thing.resource_id}", QMConfig.MAPITEM_TYPE_BUILD).Contains($"{thing.id}"))
        select thing.isPartition ? $"part {thing.id}" : $"object {thing.id} of kind {thing.resource_id}"
    ];

    string[] Kept()
    {
        // The player isn't on a map yet.
        if (Server.Connections is not [.., { Account: not null }] || moduleMap.curMapId == "") return [];
        return
        [
            .. Books.Kept(Account),
            .. from part in PlayerMap.Of(Account, moduleMap.curMapId).Partitions
               select $"part {Partition.GlobalId(part.itemId, part.partitionId)}",
            .. from thing in PlayerMap.Of(Account, moduleMap.curMapId).Objects
               where thing.resourceType != (int)OBJECT_TYPE.ACTOR && thing.resourceId != $"{MapManager.AirShipBuildingID}"
               select $"object {thing.itemId} of kind {thing.resourceId}"
        ];
    }

    public static bool IsOpen(LayoutType type) => moduleView?.GetLayout(type) is { isShow: true };

    public static bool IsOnMap =>
        moduleMap is { hasEntered: true } && MapManager.Instance is { isCreateObjs: false }
        && GUIManager.Instance is { IsBusy: false } && !IsOpen(LayoutType.SwitchSceneView) && !IsOpen(LayoutType.ReconnectView)
        && !IsOpen(LayoutType.LoginView) && (moduleOtherUser.Viewing || MapManager.Instance.CurPlayerGameobject.Exists());

    /// <summary>Whether the bag is open. Newcomers have none yet, so being on their map without a window before it is enough.</summary>
    public static bool IsAtBag => IsOpen(LayoutType.BagView)
        || (IsOnMap && !GUIManager.Instance.IsWindowOpen && !StoryDataManager.Instance.IsTold(Settings.BagOpen));

    protected static bool IsAtTitle =>
        moduleView?.GetLayout(LayoutType.LoginView) is LoginView { isShow: true } title && title.objSDK.Active
        && !GUIManager.Instance.IsBusy;
}

/// <summary>The clock of a machine, which its owner may set to any time. That doesn't change how much time passes.</summary>
public sealed class WallClock(TimeProvider time) : TimeProvider
{
    /// <summary>How far it is ahead of the true time.</summary>
    public TimeSpan Wrong { get; set; }

    public override DateTimeOffset GetUtcNow() => time.GetUtcNow() + Wrong;
    public override long GetTimestamp() => time.GetTimestamp();
    public override long TimestampFrequency => time.TimestampFrequency;
    public override TimeZoneInfo LocalTimeZone => time.LocalTimeZone;
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        time.CreateTimer(callback, state, dueTime, period);
}
