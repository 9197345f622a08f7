using System.Text.RegularExpressions;

namespace Town.Engine;

public enum LogKind { Info, Warning, Error }

/// <summary>Writes lines that somebody may have to read later: to the console, to a file, and to those who listen to
/// <see cref="Written"/>.</summary>
public static partial class Log
{
    /// <summary>In the order of the terminal's numbers.</summary>
    static readonly string[] Colors = ["black", "red", "green", "yellow", "blue", "magenta", "cyan", "white"];

    static readonly Lock Listening = new();

    /// <summary>Text, stack (empty unless something failed), kind. Called on the thread that logs, one line after the other.</summary>
    public static event Action<string, string, LogKind>? Written;

    /// <summary>The least important kind that the console shows. The file and the listeners get everything.</summary>
    public static LogKind Least { get; set; }

    /// <summary>Adds a line to the file, if there is one.</summary>
    public static Action<string>? Keep { get; set; }

    public static void Info(string text) => Write(text, "", LogKind.Info);

    public static void Warning(string text) => Write(text, "", LogKind.Warning);

    public static void Error(string text) => Write(text, Environment.StackTrace, LogKind.Error);

    /// <summary>A failure that the game survives: one line that says where, with the stack for the report.</summary>
    public static void Error(string where, Exception failure) =>
        Write($"{where}: {failure.GetType().Name}: {failure.Message}", failure.ToString(), LogKind.Error);

    static void Write(string text, string stack, LogKind kind)
    {
        string line = text.TrimEnd();
        if (kind != LogKind.Info) line = $"<color={(kind == LogKind.Error ? "red" : "yellow")}>{kind}</color>: {line}";
        if (stack != "") line += "\n" + stack;
        if (kind >= Least) Console.WriteLine(Console.IsOutputRedirected ? Plain(line) : Colored(line));
        Keep?.Invoke(Plain(line));
        lock (Listening) Written?.Invoke(text, stack, kind);
    }

    static string Plain(string text) => ColorTag().Replace(text, "");

    /// <summary>Colour tags become the terminal's own colours.</summary>
    static string Colored(string text) => ColorTag().Replace(text,
        static tag => $"\e[{(Array.IndexOf(Colors, tag.Groups[1].Value) is >= 0 and var color ? 30 + color : 0)}m");

    [GeneratedRegex(@"</?color(?:=([#\w]+))?>")]
    private static partial Regex ColorTag();
}
