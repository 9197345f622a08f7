using System.Text.RegularExpressions;
using Town.Server;

namespace Town.Tests;

/// <summary>A window shows how things are, whatever has changed while it was open, and whoever had its pieces before.</summary>
public sealed partial class SameWindowTests : GalleryTest
{
    /// <summary>Seconds until nobody keeps a closed window.</summary>
    const int SPARE = 21;

    /// <summary>Frames until it has settled.</summary>
    const int AGE = 15;

    /// <summary>Points by which a clock with other digits moves what stands beside it.</summary>
    const float NEAR = 16;

    /// <summary>Whoever looks into the log again reads on, and a report tells of another day. The sample of a jam pot is a bakery until
    /// there are news. What breakfast is made of was counted before, and tea leaves stay in their order while somebody chooses.</summary>
    static readonly string[] Others = ["log", "report", "jam-pot", "breakfast", "hush-tea"];

    /// <summary>A few things more or fewer of everything.</summary>
    readonly Random _dice = new(1);

    readonly List<string> _wrong = [];
    int _seen, _counted;

    [Fact]
    public void What_stayed_open_looks_like_what_is_opened_again_and_counts_what_one_has()
    {
        FrameTime = 0.1f; // nobody watches how things move
        ForEach((name, step) =>
        {
            if (Others.Contains(name) || step is ["object", ..]) return; // what stands on the map may be gone after a tap
            if (Differences(step).Length > 0)
            {
                CloseAll();
                Time.Now += TimeSpan.FromSeconds(SPARE);
                ObjectPoolManager.Instance.RecycleNoUsedObjects();
                _wrong.AddRange(Differences(step).Select(difference => $"{name} {difference}")); // what is told only once has been told
            }
            _wrong.AddRange(Miscounted().Select(text => $"{name} counts {text}"));
            Live(isPoor: true);
            Step(2);
            _wrong.AddRange(Miscounted().Select(text => $"{name} still counts {text}"));
        });
        CloseAll();
        _wrong.AddRange(Lent.Changed(template => Wait(template)));
        Assert.True(_wrong.Count == 0, string.Join('\n', _wrong));
        Assert.True(_seen > 10_000 && _counted > 20, $"only {_seen} pieces and {_counted} counts");
    }

    string[] Differences(string[] step)
    {
        ShowAlike(step);
        if (!Open.Any()) ShowAlike(step); // the first tap has fetched what was ready
        Live();
        Step(AGE);
        var stayed = Still();
        ShowAlike(step); // somebody closes it in the middle of whatever moves
        ShowAlike(step);
        Step(AGE);
        var again = Still();
        _seen += again.Length;
        return [.. Missing(stayed, again).Take(3).Select(static piece => $"stays at {piece}"),
            .. Missing(again, stayed).Take(3).Select(static piece => $"should show {piece}")];
    }

    /// <summary>Chance shows the same each time.</summary>
    void ShowAlike(string[] step)
    {
        Luck.Dice = new(1);
        Show(step);
    }

    /// <summary>The player gets some things and loses others. The client hears of all in one message:
    /// one for each would take most of the test's time.</summary>
    /// <param name="isPoor">Of everything a single piece is left.</param>
    void Live(bool isPoor = false)
    {
        lock (Server.World.Lock)
            Server.World.Attempt(() =>
            {
                foreach (string purse in (string[])[QMConfig.PRICE_TYPE_MONEY, QMConfig.PRICE_TYPE_SUPERMONEY])
                    Account.ChangeFinance(purse, _dice.Next(1, 20));
                // What improves a building announces itself with a window of its own.
                RespCommon.BagItemInfo[] stacks = [.. Account.Stacks
                    .Where(stack => Account.Tables.Row<TplItem>(stack.tplId)?.logic != QMConfig.ITEM_LOGIC_BUILDING_UPGRADECONPON)];
                foreach (var stack in stacks)
                    stack.stack = isPoor ? 1 : stack.stack > 1 && _dice.Next(2) == 0 ? stack.stack - 1 : stack.stack + 1;
                Account.Push("itemUpdate", new RespItemUpdate { change = stacks });
            });
    }

    // ---- what is seen

    sealed record Piece(string Look, Vector3 Place)
    {
        public override string ToString() => $"{Look} at {Vector3.Round(Place)}";
    }

    static Piece[] Missing(Piece[] pieces, Piece[] among)
    {
        var places = among.ToLookup(static piece => piece.Look, static piece => piece.Place);
        return Array.FindAll(pieces, piece => !places[piece.Look].Any(place => (place - piece.Place).Length() < NEAR));
    }

    /// <summary>What moves by itself is left out.</summary>
    Piece[] Still()
    {
        var before = Look();
        Step(2);
        var now = Look();
        return [.. now.Except(Missing(now, before))];
    }

    static Node Root => GUIManager.Instance.ugui_cache_root!;

    static IEnumerable<Node> Open =>
        Root.All<LayoutBase>().Where(static window => window.type != GUIManager.Instance.MainMenuType).Select(static window => window.Node);

    static Piece[] Look() =>
        [.. from window in Open
            from piece in window.Tree()
            where piece.Active && piece.HasRect && !IsPassing(piece)
            select new Piece(Describe(piece), Root.ToLocal(piece.Position))];

    /// <summary>A dot that goes when it was seen, and what <see cref="Passing"/> names.</summary>
    static bool IsPassing(Node piece) => piece.Get<Image>()?.Sprite?.Name == "badge" || Passing().IsMatch(piece.Path);

    static string Describe(Node piece)
    {
        var graphic = piece.Get<Graphic>() is { IsRunning: true } seen ? seen : null;
        string words = graphic is Text text ? Clock().Replace(text.Value, "…") : "";
        return $"{piece.Path[Root.Path.Length..]}: {words} {(graphic as Image)?.Sprite?.Name} {ColorOf(graphic)} {Vector3.Round(Vector3.Abs(piece.LocalScale) * 5)}, taps {piece.Get<EventListener>()?.onClick?.GetInvocationList().Length}";
    }

    /// <summary>What breathes is as good as still.</summary>
    static Color? ColorOf(Graphic? graphic) =>
        graphic is null ? null : graphic.Color with { A = Tweens.IsTweening(graphic) || graphic.Color.A > 0.5f ? 1 : 0 };

    /// <summary>Seconds that stand alone, statistics, which the server tells when they are opened, and what flies, drifts or blinks. Reels,
    /// answers and thanks are drawn anew each time, and coins are counted when they have landed.</summary>
    [GeneratedRegex(@"_time|gvStatics|animClouds|[sS]tars?_?\d|objLight|slots\d|answerItems|lbl_letter_|obj_gold_num")]
    private static partial Regex Passing();

    [GeneratedRegex(@"\d+(:\d\d){1,2}|\d+[dhm]\b|\d+ \w+ ago")]
    private static partial Regex Clock();

    // ---- what is counted

    /// <summary>Red and green numbers such as "3/5" say how many of what is pictured beside them the player has,
    /// and whether it is enough.</summary>
    string[] Miscounted()
    {
        var (lack, full, icons) = (SettingConfig.Instance.LackColor, SettingConfig.Instance.FullColor,
            ZOZire.moduleTpl.items.Where(static item => item.icon.Length > 1)
                .ToLookup(static item => item.icon[1], static item => item.id));
        var counts = (from window in Open
                      from text in window.All<Text>()
                      where text.Color == lack || text.Color == full
                      let number = Count().Match(text.Value)
                      where number.Success
                      select (text, number)).ToArray();
        _counted += counts.Length;
        return
        [
            .. from count in counts
               let own = count.number.Groups[1].Value.ToInt()
               where own >= count.number.Groups[2].Value.ToInt() != (count.text.Color == full)
                   || !PicturedBeside(count.text.Node).Any(item => ZOZire.moduleItem.GetItemCount(item) == own)
               select $"{count.text.Value} in {count.text.Node.Path}"
        ];

        IEnumerable<string> PicturedBeside(Node text)
        {
            for (var cell = text; cell is not null && cell.Get<LayoutBase>() is null; cell = cell.Parent)
                if (cell.All<Image>().SelectMany(image => icons[image.Sprite?.Name ?? ""]).ToArray() is { Length: > 0 } items)
                    return items;
            return [];
        }
    }

    [GeneratedRegex(@"^(\d+)/(\d+)$")]
    private static partial Regex Count();
}
