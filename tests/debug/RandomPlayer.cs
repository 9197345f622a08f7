using System.Collections;

namespace Town.Tests;

/// <summary>A player without a plan, who mines, builds, shops and travels by tapping whatever there is. The same seed plays the same way.</summary>
public sealed class RandomPlayer : Component
{
    static readonly string[] Words = ["Misty", "7", "雾", "'; --"];

    static readonly string[] WayToBag = ["btnAgree", "btn_cancel", "btn_claim", "btn_ok", "btnSDKLogin", "btn_home", "btn_bag"];

    Random _dice = new();

    /// <summary>How often each button was pressed: what is new draws more than what is known.</summary>
    readonly Dictionary<string, int> _known = [];

    /// <summary>Has had enough of playing and wants to look into the bag: whoever gets there has a game that works.</summary>
    public bool WantsBag { get; set; }

    public static RandomPlayer Start(int seed)
    {
        var node = new Node(nameof(RandomPlayer));
        Scene.KeepAcrossLoads(node);
        var player = node.Add<RandomPlayer>();
        player._dice = new(seed);
        player.StartRoutine(player.Play());
        return player;
    }

    IEnumerator Play()
    {
        while (true)
        {
            yield return WantsBag ? TowardsBag() : Act(_dice.Next(100));
            yield return Wait.Seconds(0.1f + _dice.NextSingle());
        }
    }

    IEnumerator Act(int choice) => choice switch
    {
        < 20 when GUIManager.Instance.HasViewOpenExceptMainMenu() => Do(Input.FeedEscape), // nobody stays in a window for long
        < 45 when Thing() is { } thing => Use(thing),
        < 50 => Hand.Press(Anywhere(), Anywhere()),
        < 58 when Tappable() is { } from => Hand.Hold(from, Anywhere() - from),
        < 62 => Do(() => Input.FeedWheel(_dice.Next(-3, 4))),
        < 67 => Do(Input.FeedEscape),
        < 69 => Do(() => Typing.Feed(Words[_dice.Next(Words.Length)])),
        _ when Tappable() is { } place => Hand.Press(place, place),
        _ => Do(Input.FeedEscape)
    };

    /// <summary>As anybody would do it: answers questions, closes what is open, signs in where that is asked for.</summary>
    IEnumerator TowardsBag()
    {
        if (RandomGame.IsAtBag) return Do(static () => { });
        if (Places(static node => Array.IndexOf(WayToBag, node.Name)).FirstOrDefault() is (not null, var next)) return Hand.Press(next, next);
        return _dice.Next(4) == 0 && Tappable() is { } other ? Hand.Press(other, other) : Do(Input.FeedEscape);
    }

    /// <summary>The first tap chooses, the second one goes to work.</summary>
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

    /// <summary>Something on the map, rare kinds as often as common ones; nothing while a window is open.</summary>
    BaseGameObject? Thing()
    {
        if (!RandomGame.IsOnMap || GUIManager.Instance.HasViewOpenExceptMainMenu()) return null;
        var kinds = MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.mBaseGameObject.Exists() && !data.IsInFog()).GroupBy(static data => data.resource_id).ToArray();
        return kinds is [] ? null : _dice.GetItems(_dice.GetItems(kinds, 1)[0].ToArray(), 1)[0].mBaseGameObject;
    }

    Vector2? Tappable()
    {
        var (node, at) = Places(node => _dice.Next(1000) + 300 * Math.Min(9, _known.GetValueOrDefault(node.Path))).FirstOrDefault();
        if (node is null) return null;
        _known[node.Path] = _known.GetValueOrDefault(node.Path) + 1;
        return at;
    }

    /// <summary>The middles of all on the screen that answers a tap, the lowest rank first; what has a negative one is left out.</summary>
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
