namespace Town.Tests;

/// <summary>
/// Finds pooled objects that came back changed: bubbles, models and effects are used again by code that sets only what it needs. Windows,
/// which set much more, are left to <see cref="SameWindowTests"/>.
/// </summary>
static class Lent
{
    static readonly Dictionary<string, Dictionary<string, string>> AsMade = [];

    /// <summary>Lists the parts of pooled objects that differ from their template.</summary>
    public static string[] Changed(Func<Task<Template?>, Template?> wait)
    {
        var pools = ObjectPoolManager.Instance;
        return [.. Idle(pools.root).Concat(Idle(pools.ui_root))
            .SelectMany(piece => Compare(piece, MadeAs(piece, piece.Parent == pools.ui_root ? "layout" : piece.Name, wait))).Distinct()];
    }

    /// <summary>The pooled objects to compare. Short messages are left out, as they stay transparent until they get a text.</summary>
    static Node[] Idle(Node root) =>
        [.. root.Children.Where(static piece => piece.Get<LayoutBase>() is null && piece.Get<hud_tips_info>() is null)];

    static Dictionary<string, string> MadeAs(Node piece, string bundle, Func<Task<Template?>, Template?> wait)
    {
        if (AsMade.TryGetValue(piece.Name, out var known)) return known;
        if (wait(AssetBundleManager.Load<Template>(bundle, piece.Name)) is not { } template) return AsMade[piece.Name] = [];
        var made = template.Make();
        made.SetActive(false);
        var looks = Looks(made);
        made.Destroy();
        return AsMade[piece.Name] = looks;
    }

    static IEnumerable<string> Compare(Node piece, Dictionary<string, string> made)
    {
        if (made.Count == 0) yield break;
        var now = Looks(piece);
        foreach (var (place, look) in made)
            if (!now.TryGetValue(place, out string? other)) yield return $"{piece.Name}{place} is missing";
            else if (other != look) yield return $"{piece.Name}{place} was {look}, and is {other}";
        foreach (string place in now.Keys.Except(made.Keys)) yield return $"{piece.Name}{place} is still in it";
    }

    static Dictionary<string, string> Looks(Node piece)
    {
        var all = new Dictionary<string, string>();
        Add(piece, "");
        return all;

        void Add(Node node, string place)
        {
            all[place] = Look(node);
            foreach (var (child, i) in node.Children.Select((child, i) =>
                    (child, node.Children.Take(i).Count(other => other.Name == child.Name))))
                Add(child, $"{place}/{child.Name}{(i > 0 ? $"~{i}" : "")}");
        }
    }

    /// <summary>What must be as it was. Content, position and direction aren't included, as the next user sets them.</summary>
    static string Look(Node node) =>
        $"{Vector3.Round(Vector3.Abs(node.LocalScale) * 100)} {Vector3.Round(node.LocalAngles)} {node.Get<Graphic>()?.Color} {node.Get<SpriteRenderer>() is { Enabled: false }} {node.Get<SpriteRenderer>()?.Color} {node.Get<AlphaGroup>()?.Alpha ?? 1} {Math.Max(1, node.Get<EventListener>()?.onClick?.GetInvocationList().Length ?? 0)}";
}
