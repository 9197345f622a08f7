using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>What a player sees of the open windows, piece by piece. <see cref="Sight"/> tells of the town below them.</summary>
public static partial class WindowSight
{
    /// <summary>How many units something may move because a clock beside it has other digits.</summary>
    const float NEAR = 16;

    public sealed record Piece(string Look, Vector3 Place)
    {
        public override string ToString() => $"{Look} at {Vector3.Round(Place)}";
    }

    static Node Root => GUIManager.Instance.ugui_cache_root!;

    /// <summary>All open windows but the menu.</summary>
    public static IEnumerable<Node> Open =>
        Root.All<LayoutBase>().Where(static window => window.type != GUIManager.Instance.MainMenuType).Select(static window => window.Node);

    /// <summary>Returns the pieces that don't move by themselves.</summary>
    /// <param name="step">Lets this many frames pass.</param>
    public static Piece[] Still(Action<int> step)
    {
        var before = Now();
        step(2);
        var now = Now();
        return [.. now.Except(Missing(now, before))];
    }

    /// <summary>Lists what has changed: pieces that have gone with a minus, new ones with a plus.</summary>
    public static string[] Difference(Piece[] before, Piece[] now) =>
        [.. Missing(before, now).Select(static piece => $"- {piece}"), .. Missing(now, before).Select(static piece => $"+ {piece}")];

    static Piece[] Missing(Piece[] pieces, Piece[] among)
    {
        var places = among.ToLookup(static piece => piece.Look, static piece => piece.Place);
        return Array.FindAll(pieces, piece => !places[piece.Look].Any(place => (place - piece.Place).Length() < NEAR));
    }

    static Piece[] Now() =>
        [.. from window in Open
            from piece in window.Tree()
            where piece.Active && piece.HasRect && !IsPassing(piece)
            select new Piece(Describe(piece), Root.ToLocal(piece.Position))];

    /// <summary>Whether it is a red dot, which goes away once it was seen, or something that <see cref="Passing"/> names.</summary>
    static bool IsPassing(Node piece) => piece.Get<Image>()?.Sprite?.Name == "badge" || Passing().IsMatch(piece.Path);

    static string Describe(Node piece)
    {
        var graphic = piece.Get<Graphic>() is { IsRunning: true } seen ? seen : null;
        string words = graphic is Text text ? Sight.WithoutTimes(text.Value) : "";
        return $"{piece.Path[Root.Path.Length..]}: {words} {(graphic as Image)?.Sprite?.Name} {ColorOf(graphic)} {Vector3.Round(Vector3.Abs(piece.LocalScale) * 5)}, taps {piece.Get<EventListener>()?.onClick?.GetInvocationList().Length}";
    }

    /// <summary>The colour without its transparency while that is changing.</summary>
    static Color? ColorOf(Graphic? graphic) =>
        graphic is null ? null : graphic.Color with { A = Tweens.IsTweening(graphic) || graphic.Color.A > 0.5f ? 1 : 0 };

    /// <summary>Names pieces that look different each time: seconds that stand alone, statistics, which the server tells when they are
    /// opened, and what flies, drifts or blinks. Reels, answers and thanks come by chance, and coins are counted when they have
    /// landed.</summary>
    [GeneratedRegex(@"_time|gvStatics|animClouds|[sS]tars?_?\d|objLight|slots\d|answerItems|lbl_letter_|obj_gold_num")]
    private static partial Regex Passing();
}
