namespace Town.Engine;

/// <summary>Where a running game reads and writes. The program that starts it may choose others, before anything else runs.</summary>
public static class Folders
{
    /// <summary>The packed content, which is only read.</summary>
    public static string Content { get; private set; } = Path.GetFullPath(".packed");

    /// <summary>Everything that is ever written.</summary>
    public static string Home { get; private set; } = Path.GetFullPath(".home");

    public static void Set(string? content = null, string? home = null)
    {
        if (content is not null) Content = Path.GetFullPath(content);
        if (home is not null) Home = Path.GetFullPath(home);
    }
}
