namespace Town.Engine;

/// <summary>The text that was copied last. A window shares it with other programs; without one it stays in the game.</summary>
public static class Clipboard
{
    static string _own = "";

    public static Func<string> Reader { get; set; } = static () => _own;
    public static Action<string> Writer { get; set; } = static text => _own = text;

    public static string Text { get => Reader(); set => Writer(value); }
}
