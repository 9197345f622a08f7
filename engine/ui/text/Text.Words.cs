namespace Town.Engine;

public sealed partial class Text
{
    [Authored] string? _words;
    int _version = -1;

    /// <summary>Since when it has been visible with this number, in game seconds. Counting down by one doesn't make it a new one.</summary>
    public double NumberFrom { get; private set; }

    /// <summary>The key of its words in the player's language. They are shown until code sets others.</summary>
    [field: Authored] public string Key { get; set { field = value; _words = null; Changed(); } } = "";

    /// <summary>The string shown.</summary>
    public string Value
    {
        get
        {
            if (_words is not null && (Key == "" || _version == Texts.Version)) return _words;
            _version = Texts.Version;
            return _words = Key == "" ? "" : Texts.Find(Key);
        }
        set
        {
            value ??= "";
            if (_words == value && Key == "") return;
            if (int.TryParse(value, out int now) && !(int.TryParse(_words, out int before) && now == before - 1)) NumberFrom = Clock.Time;
            if (Key != "") Key = "";
            _words = value;
            Changed();
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        NumberFrom = Clock.Time;
    }
}

/// <summary>Texts by key, in the current language.</summary>
public static class Texts
{
    internal static int Version { get; private set; }

    /// <summary>Translates a key. The game sets it; until then keys are shown as they stand.</summary>
    public static Func<string, string> Find { get; set; } = static key => key;

    /// <summary>Whether characters that Chinese has, too, are drawn in the Japanese way.</summary>
    public static bool IsJapanese { get; set; }

    /// <summary>To be called when the language has changed: every text that still has its key gets new words.</summary>
    public static void Refresh()
    {
        Version++;
        foreach (var root in Scene.AllRoots.ToArray())
            foreach (var text in root.All<Text>(inactiveToo: true)) text.Repaint();
    }
}
