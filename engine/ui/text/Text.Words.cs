namespace Town.Engine;

public sealed partial class Text
{
    [Authored] string? _words;
    int _version = -1;

    /// <summary>Names the words in the player's language, until code sets others.</summary>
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
            if (Key != "") Key = "";
            _words = value;
            Changed();
        }
    }
}

/// <summary>Words by key, in the language of the moment.</summary>
public static class Texts
{
    internal static int Version { get; private set; }

    /// <summary>The game puts its translations here. What has none is shown as it stands.</summary>
    public static Func<string, string> Find { get; set; } = static key => key;

    /// <summary>Signs that Chinese has, too, are drawn as Japanese does.</summary>
    public static bool IsJapanese { get; set; }

    /// <summary>The language has changed: every text that still has its key asks again.</summary>
    public static void Refresh()
    {
        Version++;
        foreach (var root in Scene.AllRoots.ToArray())
            foreach (var text in root.All<Text>(inactiveToo: true)) text.Repaint();
    }
}
