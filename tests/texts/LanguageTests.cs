/*
 * Checks how texts are loaded, looked up and filled in, and whether the packed language files suit
 * the game. The first tests write small tables with With, load them with Load and ask moduleLang;
 * the later ones read the packed templates directly. The chosen language lives in a singleton, so
 * it is saved before each test and put back afterwards.
 */
using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>Texts by id, in the chosen language.</summary>
public sealed class LanguageTests : EngineTest
{
    readonly TestContent _content = new();
    /// <summary>
    /// Field initialisers run before the base constructor, so this is the language from before the
    /// test's own set-up.
    /// </summary>
    readonly LanguageEnum _before = SettingManager.Instance.CurLanguage;

    public override void Dispose()
    {
        SettingManager.Instance.CurLanguage = _before;
        _content.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Texts go into the table as they are, so callers write JSON escapes themselves. Line ends are
    /// exchanged last and in the whole table, while an escaped \n in a text is two signs and stays.
    /// Returning this lets calls be chained.
    /// </summary>
    LanguageTests With(string language, string lineEnd, params (string Id, string Text)[] texts)
    {
        var entries = texts.Select(entry => $"  {{\n    \"id\":\"{entry.Id}\",\n    \"str\":\"{entry.Text}\"\n  }}");
        _content.Table("Language_" + language, $"[\n{string.Join(",\n", entries)}\n]".Replace("\n", lineEnd));
        return this;
    }

    /// <summary>
    /// The language has to be set before loading starts. Loading moves on only while the engine is
    /// stepped, hence the loop instead of a wait.
    /// </summary>
    static void Load(LanguageEnum language)
    {
        SettingManager.Instance.CurLanguage = language;
        var loading = moduleLang.Load(null);
        while (!loading.IsCompleted) Step();
        Assert.True(loading.IsCompletedSuccessfully);
    }

    [Theory]
    [InlineData("\r\n")]
    [InlineData("\n")]
    public void Texts_are_found_whatever_ends_their_lines(string lineEnd)
    {
        With("English", lineEnd, ("ui.ok", "OK"), ("12345", """Say \"id\":\"x\",\nthen \t"""), ("last", "Straße, 好的"));
        // Nothing is loaded yet, so the id itself comes back. This look-up causes the first of the
        // two complaints expected below.
        Assert.Equal("ui.ok", moduleLang.GetText("ui.ok"));
        Load(LanguageEnum.en);
        var ids = new object[] { "ui.ok", 12345, "last", "none" };
        // Ids may be numbers or strings. Escaped quotes and \n are resolved, whereas \t stays a
        // backslash and a letter.
        Assert.Equal(["OK", "Say \"id\":\"x\",\nthen \\t", "Straße, 好的", "none"], ids.Select(moduleLang.GetText));
        Assert.Equal(["text not found: ui.ok", "text not found: none"], _content.Complaints);
    }

    [Fact]
    public void Placeholders_are_filled_and_one_too_many_breaks_nothing()
    {
        With("English", "\n", ("got", "{0} x {1:F2}"), ("item.egg", "Egg"), ("plain", "No {{braces}}"), ("a,b", "never"));
        Load(LanguageEnum.en);
        // With a value missing for {1}, the format comes back untouched instead of throwing.
        Assert.Equal(("Egg x 1234.50", "No {braces}", "{0} x {1:F2}"),
            (moduleLang.FormatText("got", "Egg", 1234.5f), moduleLang.FormatText("plain"), moduleLang.FormatText("got", "Egg")));
        // Inner braces are resolved first: {item.egg} gives Egg, then got is filled with Egg and
        // 3. The 3 is text here, so F2 adds no decimals. An unclosed brace reaches to the end, and
        // a stray closing one is dropped.
        foreach (var (format, text) in new[]
        {
            ("", ""), (null, ""), ("got", "got"), ("{}", ""), ("You: {item.egg}!", "You: Egg!"), ("You: {item.egg", "You: Egg"),
            ("{got,{item.egg},3}.", "Egg x 3."), ("a}b", "ab"), ("{{item.egg}}", "Egg")
        })
            Assert.Equal(text, moduleLang.FormatTextEx(format));
    }

    [Fact]
    public void Another_language_counts_at_once()
    {
        With("English", "\n", ("ui.ok", "OK")).With("Chinese", "\n", ("ui.ok", "好"));
        Load(LanguageEnum.zh_TW); // has no texts
        // A language without texts falls back to English, in the module and in the setting alike.
        Assert.Equal((LanguageEnum.en, LanguageEnum.en), (moduleLang.type, SettingManager.Instance.CurLanguage));
        var events = new List<string>();
        // The listener looks up a text during the event, which proves that the new table is in
        // place before anyone is told.
        moduleLang.RegistListener(ModuleLanguage.EVENT_LANG_CHANGE, (name, _) => events.Add(name + moduleLang.GetText("ui.ok")));
        moduleLang.ChangeType(LanguageEnum.en);
        moduleLang.ChangeType(LanguageEnum.none);
        moduleLang.ChangeType(LanguageEnum.zh);
        // English was already current and none is no language, so just the change to Chinese
        // raises the event.
        Assert.Equal(["EVENT_CHANGE_LANG好"], events);
        Assert.Equal(("简体中文", "zh-Hans", "de", ""),
            (moduleLang.type.GetName(), moduleLang.type.GetCultureCode(), LanguageEnum.de.GetCultureCode(), ((LanguageEnum)12).GetName()));
    }

    [Fact]
    public void Every_language_can_be_read_to_the_last_sign()
    {
        string[] languages = Directory.GetFiles(Path.Combine(TestContent.Packed, "Template"), "Language_*.json");
        Assert.Equal(10, languages.Length);
        // Glyph 0 is what a font gives for a sign it lacks. The joined string names each missing
        // sign once per file.
        foreach (string file in languages)
            Assert.Equal("", string.Concat(File.ReadAllText(file)
                .Where(static sign => sign > ' ' && Face.Of(sign, amongHan: false)[sign].Glyph == 0).Distinct()));
    }

    /// <summary>Without a text, players only read that something went wrong.</summary>
    [Fact]
    public void Each_reason_for_a_refusal_has_a_text()
    {
        string texts = File.ReadAllText(Path.Combine(TestContent.Packed, "Template", "Language_English.json"));
        // The id is the negated code: a constant of 7 needs the text "-7". Fields must be int
        // constants, or reading them throws.
        Assert.All(typeof(ErrorCodes).GetFields(),
            reason => Assert.Contains($"\"id\":\"{-(int)reason.GetRawConstantValue()!}\"", texts, StringComparison.Ordinal));
    }

    /// <summary>A journey to a map takes two to three seconds.</summary>
    [Fact]
    public void Tips_can_be_read_on_the_way()
    {
        foreach (string file in Directory.GetFiles(Path.Combine(TestContent.Packed, "Template"), "Language_*.json"))
        {
            var tips = Regex.Matches(File.ReadAllText(file), @"""(?:loading\.tips|dream\.tip)\.\d"",\s*""str"":""(.*)""")
                .Select(static tip => tip.Groups[1].Value).ToList();
            // Without this count, a pattern that no longer matches would give an empty list, and
            // the next check would pass on it.
            Assert.Equal(17, tips.Count);
            Assert.DoesNotContain(tips, static tip => Reading.Seconds(tip) > 3);
        }
    }

    /// <summary>In a story, slides change by themselves.</summary>
    [Fact]
    public void Slides_can_be_read_before_they_change()
    {
        string folder = Path.Combine(TestContent.Packed, "Template");
        var rows = JObject.Parse(File.ReadAllText(Path.Combine(folder, "StoryReviewTemplate.json"))).PropertyValues().ToList();
        foreach (string file in Directory.GetFiles(folder, "Language_*.json"))
        {
            string texts = File.ReadAllText(file);
            foreach (var row in rows)
                foreach (var id in row["descs"]!)
                {
                    string words = Regex.Match(texts, $@"""{id}"",\s*""str"":""(.*)""").Groups[1].Value;
                    // The delay is in milliseconds, hence the factor. The lower bound also refuses
                    // a text with no reading time.
                    Assert.InRange(1000 * Reading.Seconds(words), 1, (int)row["delay"]!);
                }
        }
    }

    [Fact]
    public void Wide_signs_count_twice()
    {
        // Three Latin letters and two Han signs make 3 + 2 * 2 = 7. The emoji counts two as a
        // whole, though it is a surrogate pair.
        Assert.Equal([7, 2, 2, 2, 0], new[] { "abc好的", "한", "😀", "ก", "" }.Select(moduleLang.GetCharLength));
    }
}
