using System.Text.RegularExpressions;

namespace Town;

/// <summary>Reads the texts on the screen, and reports those that players shouldn't see like that.</summary>
public static partial class Proofreader
{
    /// <summary>A translation that has shrunk to this share of its size needs shorter words.</summary>
    const float SMALL = 0.78f;

    /// <summary>Checks only the words of texts in windows and over the map, wherever they are.
    /// This is cheap enough for every moment of a test.</summary>
    /// <param name="known">Texts that were read before, with the form that they had to have. Most texts stay for a while.</param>
    public static IEnumerable<string> Skim(HashSet<(string, Regex?)> known)
    {
        foreach (var text in GUIManager.Instance.ugui_cache_root?.Parent?.All<Text>() ?? [])
        {
            string words = text.Value;
            var form = FormOf(text);
            if (words == "" || known.Contains((words, form)) || !text.IsRunning || IsFaint(text)) continue;
            known.Add((words, form));
            if (Mistake(Marks().Replace(words, "").Trim(), form) is { } mistake)
                yield return $"{mistake}: \"{words.ReplaceLineEndings(" ")}\" at {text.Node.Path}";
        }
    }

    /// <summary>Checks everything on the screen, for the pictures of a tour: also whether texts are cut off,
    /// covered or in another language.</summary>
    public static IEnumerable<string> Read()
    {
        var read = new List<Printed>();
        foreach (var text in GUIManager.Instance.ugui_cache_root?.All<Text>() ?? [])
        {
            string words = Marks().Replace(text.Value, "").Trim();
            if (words == "" || text.ShownLetters < words.Length || Place(text) is not { } printed) continue;
            if (text.FittingLetters < text.Value.TrimEnd().Length) yield return $"a text that is cut off: {printed}";
            if (Mistake(words, FormOf(text)) is { } mistake) yield return $"{mistake}: {printed}";
            if (IsForeign(words)) yield return $"a text in another language: {printed}";
            if (text.Node.GetAbove<Button>() is { } button && printed.IsOver(AreaOf(button.Node)))
                yield return $"a text wider than its button: {printed}";
            if (text.Layout.Size <= text.FontSize * SMALL) yield return $"a text that has shrunk too much: {printed}";
            if (printed.IsInSight
                    && (printed.Min.X < -2 || printed.Min.Y < -2 || printed.Max.X > Screen.Width + 2 || printed.Max.Y > Screen.Height + 2))
                yield return $"a text beyond the edge of the screen: {printed}";
            foreach (var other in read)
                if (other.Text.Value != text.Value && printed.Covers(other)) yield return $"overlapping texts: {printed} and {other}";
            read.Add(printed);
        }
    }

    /// <summary>Whether a text has other letters than the player's language. Short words like "OK" belong to all languages.</summary>
    static bool IsForeign(string words)
    {
        (char First, char Last)? own = SettingManager.Instance.CurLanguage switch
        {
            LanguageEnum.ja => ('\u3040', '\u9fff'),
            LanguageEnum.ko => ('\uac00', '\ud7a3'),
            LanguageEnum.ru => ('\u0400', '\u04ff'),
            LanguageEnum.zh => ('\u4e00', '\u9fff'),
            _ => null
        };
        return own is var (first, last)
            ? words.Count(char.IsAsciiLetter) > 3 && !words.Any(letter => letter >= first && letter <= last)
            : words.Any(static letter => letter >= '\u0400' && char.IsLetter(letter));
    }

    /// <summary>Where the letters of a text are on the screen; null if something lies over them.</summary>
    static Printed? Place(Text text)
    {
        if (IsFaint(text) || Canvas.Of(text.Node)?.Camera is null) return null;
        var layout = text.Layout;
        var origin = text.Origin;
        float left = text.Align switch { Align.Left => 0, Align.Center => -layout.Width / 2, _ => -layout.Width };
        var (min, max) = OnScreen(text.Node, new(origin.X + left, origin.Y - layout.Height), new(origin.X + left + layout.Width, origin.Y));
        for (var node = text.Node; node is not null; node = node.Parent)
        {
            if (node.Get<Mask>() is null) continue;
            var (from, to) = AreaOf(node);
            (min, max) = (Vector2.Max(min, from), Vector2.Min(max, to));
        }
        if (min.X >= max.X || min.Y >= max.Y) return null;
        var printed = new Printed(text, min, max);
        bool hits = text.Hits;
        text.Hits = true;
        var found = PointerEvents.HitAll((printed.Min + printed.Max) / 2);
        text.Hits = hits;
        int index = found.IndexOf(text.Node);
        bool isCovered = found.Take(index).Any(over =>
            WindowOf(over) != WindowOf(text.Node) || over.Get<Graphic>() is not Text and { Color.A: > 0.5f });
        return index < 0 || isCovered ? null : printed;
    }

    static (Vector2 Min, Vector2 Max) AreaOf(Node node) => OnScreen(node, node.Rect.Area.Min, node.Rect.Area.Max);

    static (Vector2 Min, Vector2 Max) OnScreen(Node node, Vector2 min, Vector2 max)
    {
        var camera = Canvas.Of(node)!.Camera!;
        Vector2 a = camera.ToScreen(node.ToWorld(new(min, 0))).xy(), b = camera.ToScreen(node.ToWorld(new(max, 0))).xy();
        return (Vector2.Min(a, b), Vector2.Max(a, b));
    }

    [GeneratedRegex("</?(color|size)[^>]*>")] private static partial Regex Marks();

    static bool IsFaint(Text text) => text.Color.A * AlphaGroup.Over(text.Node).Alpha < 0.1f;

    /// <summary>The form that a text must have. Short messages and questions are whole sentences; over the map, names will do, too.
    /// Labels are free.</summary>
    static Regex? FormOf(Text text)
    {
        if (text.Node.GetAbove<hud_tips_info>() is { } tip) return tip.followType == hud_base.HudFollowType.None ? Sentence() : Name();
        bool isMessage = WindowOf(text.Node) switch
        {
            ConfirmView box => box.lbl_desc == text,
            MessageView box => box.txtDesc == text,
            SimpleMsgView box => box.txtDesc == text,
            _ => false
        };
        return isMessage ? Sentence() : null;
    }

    static string? Mistake(string words, Regex? form) =>
        Raw().IsMatch(words) ? "a key, a placeholder or code"
        : Gap().IsMatch(words) ? "a gap where something is missing"
        : Nothing().IsMatch(words) ? "a record of 0"
        : Twice().IsMatch(words) ? "the same word twice"
        : form?.IsMatch(words) == false ? "a message that isn't a sentence"
        : null;

    /// <summary>The key of a text, a placeholder that wasn't filled, or something that only programmers say.</summary>
    [GeneratedRegex(@"^[a-z][a-z0-9]*([._]\w+)+\z|[{}]|\[\]|`\d|\b(System|Town)\.\w|\bNaN\b|.∞|∞.")] private static partial Regex Raw();

    /// <summary>Two spaces, one before a punctuation mark, or brackets around nothing.
    /// Underscores show where players fill in a word.</summary>
    [GeneratedRegex(@"(?<![\s_])  (?![\s_])|(?<![\s_]) [.,!?;:](\s|\z)|^\s*×\s|""""|“”|「」|《》|\(\)|（）|[，：]。")] private static partial Regex Gap();

    [GeneratedRegex(@"\b(Best|Most|Farthest)\b[^.:]*: 0\b|此前最好：0")] private static partial Regex Nothing();

    [GeneratedRegex(@"\b(?!nous|vous)(\p{L}+) \1\b", RegexOptions.IgnoreCase)] private static partial Regex Twice();

    [GeneratedRegex(@"^[-+""“‘„«¡¿「《(]*[\p{Lu}\p{Lo}\d]")] private static partial Regex Name();

    /// <summary>A whole sentence, or an amount that has come or gone, such as "+5". Refusals end with their error code.</summary>
    [GeneratedRegex(@"^([-+][\d,]+|[""“‘„«¡¿「《(]*[\p{Lu}\p{Lo}\d…].*[.!?…。！？][""”“’»」》)）]?(\(-\d+\))?)\z", RegexOptions.Singleline)] private static partial Regex Sentence();

    static LayoutBase? WindowOf(Node node) => node.GetAbove<LayoutBase>();

    sealed record Printed(Text Text, Vector2 Min, Vector2 Max)
    {
        /// <summary>Whether it is on the screen, at least in part: drawers wait outside.</summary>
        public bool IsInSight => Min.X < Screen.Width - 2 && Min.Y < Screen.Height - 2 && Max.X > 2 && Max.Y > 2;

        /// <summary>Whether it is too wide for its button. Round buttons don't count, because their words are below them.</summary>
        public bool IsOver((Vector2 Min, Vector2 Max) area)
        {
            Vector2 half = (area.Max - area.Min) / 2, off = Vector2.Abs(Min + Max - area.Min - area.Max) / 2;
            return half.X > half.Y * 1.4f && off.X < half.X && off.Y < half.Y / 4 && (Min.X < area.Min.X || Max.X > area.Max.X);
        }

        /// <summary>Whether it overlaps another text by more than the space above and below letters.</summary>
        public bool Covers(Printed other)
        {
            var shared = Vector2.Min(Max, other.Max) - Vector2.Max(Min, other.Min);
            float line = MathF.Min(Max.Y - Min.Y, other.Max.Y - other.Min.Y);
            return shared.X > 4 && shared.Y > MathF.Min(line, 24 * Screen.Scale) * 0.4f;
        }

        public override string ToString() =>
            $"{Text.Node.Name} \"{Text.Value.ReplaceLineEndings(" ")}\" in {WindowOf(Text.Node)?.Node.Name}";
    }
}
