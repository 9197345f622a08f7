namespace Town.Engine;

/// <summary>What was copied last. The window shares it with other programs; without one it stays here.</summary>
public static class Clipboard
{
    static string _own = "";

    public static Func<string> Reader { get; set; } = static () => _own;
    public static Action<string> Writer { get; set; } = static text => _own = text;

    public static string Text { get => Reader(); set => Writer(value); }
}
