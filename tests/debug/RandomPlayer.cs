using System.Collections;

namespace Town.Tests;

/// <summary>Monkey testing by a player without a plan, who mines, builds, shops and travels by tapping whatever there is.
/// The same seed plays the same way.</summary>
public sealed class RandomPlayer : Component
{
    static readonly string[] Words = ["Misty", "7", "雾", "'; --"];

    static readonly string[] WayToBag =
        ["btnAgree", "btn_cancel", "btn_claim", "btn_ok", "btnSDKLogin", "btn_home", "btn_bag", "buff_items0", "btn_certain"];

    /// <summary>The time limit for a step of a tour, in seconds. The longest one takes half of it.</summary>
    const float PATIENCE = 600;

    Random _dice = new();

    /// <summary>How often each button was pressed and each kind of thing used: new ones are chosen more often than known ones.</summary>
    readonly Dictionary<string, int> _known = [];

    /// <summary>Whether the player stops playing and tries to open the bag. Getting there shows that the game works.</summary>
    public bool WantsBag { get; set; }

    /// <summary>Whether the player does nothing, as soon as the current action is over.</summary>
    public bool Rests { get; set; }

    public int Deeds { get; private set; }

    /// <param name="plan">Steps of a tour, which the player follows before playing at random.</param>
    public static RandomPlayer Start(int seed, params string[] plan)
    {
        var node = new Node(nameof(RandomPlayer));
        Scene.KeepAcrossLoads(node);
        var player = node.Add<RandomPlayer>();
        player._dice = new(seed);
        player.StartRoutine(player.Play(plan));
        return player;
    }

    IEnumerator Play(string[] plan)
    {
        var hand = new Node("hand", Node).Add<Tour>();
        foreach (string step in plan)
        {
            var doing = hand.StartRoutine(hand.Play(step.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries)));
            double end = Clock.Time + PATIENCE;
            while (!doing.IsOver && !WantsBag && moduleNet.isConnected && Clock.Time < end) yield return null;
            // After a lost connection, more steps would close the windows that tell of it.
            if (!doing.IsOver || WantsBag || Tour.HasFailed || !moduleNet.isConnected) break;
        }
        hand.Node.Destroy();
        while (true)
        {
            if (!Rests)
            {
                Deeds++;
                yield return WantsBag ? TowardsBag() : Act(_dice.Next(100));
            }
            yield return Wait.Seconds(0.1f + _dice.NextSingle());
        }
    }

    IEnumerator Act(int choice) => choice switch
    {
        < 20 when GUIManager.Instance.HasViewOpenExceptMainMenu() => Do(Input.FeedEscape), // nobody stays in a window for long
        < 45 when Thing() is { } thing => Use(thing),
        < 50 => Hand.Press(Anywhere(), Anywhere()),
        < 60 when Tappable() is { } from => Hand.Hold(from, Target() - from),
        < 63 => Do(() => Input.FeedWheel(_dice.Next(-3, 4))),
        < 67 => Do(Input.FeedEscape),
        < 69 => Do(() => Typing.Feed(Words[_dice.Next(Words.Length)])),
        _ when Tappable() is { } place => Hand.Press(place, place),
        _ => Do(Input.FeedEscape)
    };

    /// <summary>Makes a move towards the bag, as any player would: answers questions, closes what is open, signs in where that is asked
    /// for.</summary>
    IEnumerator TowardsBag()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() && _dice.Next(2) == 0) return FingerFollower.Act();
        if (RandomGame.IsAtBag) return Do(static () => { });
        if (_dice.Next(3) > 0
                && Places(node => WayToBag.Contains(node.Name) ? _dice.Next(100) : -1).FirstOrDefault() is (not null, var next))
            return Hand.Press(next, next);
        if (_dice.Next(4) > 0) return Do(Input.FeedEscape);
        var place = Tappable() ?? Anywhere(); // a note has no button: it closes at a tap beside it
        return Hand.Press(place, place);
    }

    /// <summary>Taps something on the map once or twice: the first tap selects it, the second one starts the work.</summary>
    IEnumerator Use(BaseGameObject thing)
    {
        yield return Hand.Reach(thing);
        for (int tap = _dice.Next(1, 3); tap > 0 && thing.Exists(); tap--)
        {
            var at = Hand.PlaceOf(thing);
            yield return Hand.Press(at, at);
            yield return Wait.Seconds(0.8f);
        }
    }

    static IEnumerator Do(Action action)
    {
        action();
        yield return null;
    }

    /// <summary>Chooses something on the map, rare kinds as often as common ones. Returns null while a window is open.</summary>
    BaseGameObject? Thing()
    {
        if (!RandomGame.IsOnMap || GUIManager.Instance.HasViewOpenExceptMainMenu()) return null;
        var kinds = MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.mBaseGameObject.Exists() && !data.IsInFog())
            .GroupBy(static data => data.resource_id).ToArray();
        if (kinds.MinBy(kind => Interest($"{kind.Key}")) is not { } chosen) return null;
        Know($"{chosen.Key}");
        return _dice.GetItems(chosen.ToArray(), 1)[0].mBaseGameObject;
    }

    /// <summary>A random number, lower for what was used less. The lowest is chosen.</summary>
    int Interest(string what) => _dice.Next(1000) + 300 * Math.Min(9, _known.GetValueOrDefault(what));

    void Know(string what) => _known[what] = _known.GetValueOrDefault(what) + 1;

    Vector2? Tappable()
    {
        var (node, at) = Places(node => Interest(node.Path)).FirstOrDefault();
        if (node is null) return null;
        Know(node.Path);
        return at;
    }

    /// <summary>Chooses where something is dragged to: into a slot, onto a building, or anywhere.</summary>
    Vector2 Target() => _dice.Next(3) switch
    {
        0 when Places(_ => _dice.Next(1000)).FirstOrDefault() is (not null, var slot) => slot,
        1 when MapManager.Instance?.GetGameObjectDict().Values
                .Where(static data => data is { type: OBJECT_TYPE.BUILD, mBaseGameObject: not null }).ToArray() is { Length: > 0 } things =>
            Hand.PlaceOf(_dice.GetItems(things, 1)[0].mBaseGameObject!),
        _ => Anywhere()
    };

    /// <summary>Everything that can be tapped now, for messages about a game that is stuck.</summary>
    public static string Choices => string.Join(", ", Places(static _ => 0).Select(static place => place.Node.Path));

    /// <summary>Everything on the screen that answers a tap, with its middle, the lowest rank first. What has a negative rank is left
    /// out.</summary>
    static IEnumerable<(Node Node, Vector2 At)> Places(Func<Node, int> rank) =>
        from node in Scene.AllRoots.SelectMany(static root => root.Tree())
        where node.Active && node.HasRect && node.Components.Any(static part => part is IClick && part.IsRunning)
        let place = rank(node)
        where place >= 0
        orderby place
        let at = Hand.PlaceOf(node)
        where at is not null && PointerEvents.Handler<IClick>(PointerEvents.Hit(at.Value)) == node
        select (node, at.Value);

    Vector2 Anywhere() => new(_dice.NextSingle() * Screen.Width, _dice.NextSingle() * Screen.Height);
}
