using System.Text.RegularExpressions;

namespace Town;

/// <summary>Reads the windows on a tour's pictures, and names the words that nobody should see so.</summary>
static partial class Proofreader
{
    public static IEnumerable<string> Read()
    {
        bool isChinese = SettingManager.Instance.CurLanguage == LanguageEnum.zh;
        var read = new List<Printed>();
        foreach (var text in GUIManager.Instance.ugui_cache_root?.All<Text>() ?? [])
        {
            string words = Marks().Replace(text.Value, "").Trim();
            if (words == "" || text.ShownLetters < words.Length || Place(text) is not { } printed) continue;
            if (text.VisibleLetters < text.Value.TrimEnd().Length) yield return $"cut: {printed}";
            if (Unfinished().IsMatch(words)) yield return $"raw: {printed}";
            if (isChinese ? words.Count(char.IsAsciiLetter) > 3 && !words.Any(IsChinese) : words.Any(IsChinese)) yield return $"foreign: {printed}";
            if (printed.IsInSight && (printed.Min.X < -2 || printed.Min.Y < -2 || printed.Max.X > Screen.Width + 2 || printed.Max.Y > Screen.Height + 2)) yield return $"beyond the edge: {printed}";
            foreach (var other in read)
                if (other.Text.Value != text.Value && printed.Covers(other)) yield return $"on top of each other: {printed} and {other}";
            read.Add(printed);
        }

        static bool IsChinese(char letter) => letter is >= '\u4e00' and <= '\u9fff';
    }

    /// <summary>Where its letters stand on the screen, unless something lies over them.</summary>
    static Printed? Place(Text text)
    {
        if (text.Color.A * AlphaGroup.Over(text.Node).Alpha < 0.1f || Canvas.Of(text.Node)?.Camera is not { } camera) return null;
        var (layout, origin) = (text.Layout, text.Origin);
        float left = text.Align switch { Align.Left => 0, Align.Center => -layout.Width / 2, _ => -layout.Width };
        var (min, max) = OnScreen(text.Node, new(origin.X + left, origin.Y - layout.Height), new(origin.X + left + layout.Width, origin.Y));
        for (var node = text.Node; node is not null; node = node.Parent)
        {
            if (node.Get<Mask>() is null) continue;
            var (from, to) = OnScreen(node, node.Rect.Area.Min, node.Rect.Area.Max);
            (min, max) = (Vector2.Max(min, from), Vector2.Min(max, to));
        }
        if (min.X >= max.X || min.Y >= max.Y) return null;
        var printed = new Printed(text, min, max);
        bool hits = text.Hits;
        text.Hits = true;
        var found = PointerEvents.HitAll((printed.Min + printed.Max) / 2);
        text.Hits = hits;
        int place = found.IndexOf(text.Node);
        return place < 0 || found.Take(place).Any(over => WindowOf(over) != WindowOf(text.Node) || over.Get<Graphic>() is not Text and { Color.A: > 0.5f }) ? null : printed;

        (Vector2 Min, Vector2 Max) OnScreen(Node node, Vector2 min, Vector2 max)
        {
            Vector2 a = camera.ToScreen(node.ToWorld(new(min, 0))).xy(), b = camera.ToScreen(node.ToWorld(new(max, 0))).xy();
            return (Vector2.Min(a, b), Vector2.Max(a, b));
        }
    }

    [GeneratedRegex("</?(color|size)[^>]*>")] private static partial Regex Marks();

    /// <summary>The key of a text, or a text with a hole.</summary>
    [GeneratedRegex(@"^[a-z]+(\.\w+)+\z|\{")] private static partial Regex Unfinished();

    static LayoutBase? WindowOf(Node node) => node.GetAbove<LayoutBase>();

    sealed record Printed(Text Text, Vector2 Min, Vector2 Max)
    {
        /// <summary>Drawers wait outside.</summary>
        public bool IsInSight => Min.X < Screen.Width - 2 && Min.Y < Screen.Height - 2 && Max.X > 2 && Max.Y > 2;

        /// <summary>By more than the room above and below letters.</summary>
        public bool Covers(Printed other)
        {
            var shared = Vector2.Min(Max, other.Max) - Vector2.Max(Min, other.Min);
            float line = MathF.Min(Max.Y - Min.Y, other.Max.Y - other.Min.Y);
            return shared.X > 4 && shared.Y > MathF.Min(line, 24 * Screen.Height / 1080f) * 0.4f;
        }

        public override string ToString() => $"{Text.Node.Name} \"{Text.Value.ReplaceLineEndings(" ")}\" in {WindowOf(Text.Node)?.Node.Name}";
    }
}
