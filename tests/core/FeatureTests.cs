using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>Features stand on their own: one can come or go without a change to the rest of the game, except in a few lists.</summary>
public sealed partial class FeatureTests
{
    /// <summary>The lists of modules, greetings and windows, and those of what buttons of tasks and items open.</summary>
    static readonly string[] Lists =
    [
        "core/ZOZire.cs", "map/travel/MapManager.Greetings.cs", "ui/windows/LayoutType.cs", "tasks/go/TaskDataManager.Commands.cs",
        "items/bag/BagLayoutUITips.cs"
    ];

    static bool IsFeature(string file) => file.StartsWith("features/", StringComparison.Ordinal);

    [Fact]
    public void The_rest_of_the_game_does_not_call_them_by_name()
    {
        var files = Sources("client");
        string records = string.Concat(Sources("data").Values); // their own methods may have the same names
        string[] names = [.. from file in files from Match found in TypeOrExtension().Matches(file.Value)
            group file.Key by found.Groups["name"].Value into home
            where home.All(IsFeature) && !records.Contains($" {home.Key}(", StringComparison.Ordinal) select home.Key];
        Assert.Contains("ModuleLaser", names);
        var name = new Regex($@"(?<!LayoutType\.)\b({string.Join('|', names).Replace("Module", "[Mm]odule", StringComparison.Ordinal)})\b");
        Assert.Equal([], from file in files
            where !IsFeature(file.Key) && !file.Key.StartsWith("debug/", StringComparison.Ordinal) && !Lists.Contains(file.Key)
            from Match call in name.Matches(file.Value) select $"{file.Key} calls {call}");
    }

    /// <summary>The files in a folder of the code, without their comments.</summary>
    static Dictionary<string, string> Sources(string folder)
    {
        string root = Path.GetFullPath(Path.Combine(TestContent.Packed, "..", folder));
        return Directory.GetFiles(root, "*.cs", SearchOption.AllDirectories).ToDictionary(
            file => Path.GetRelativePath(root, file).Replace('\\', '/'), static file => Comment().Replace(File.ReadAllText(file), ""));
    }

    [GeneratedRegex("//.*")]
    private static partial Regex Comment();

    [GeneratedRegex(@"^(?:[a-z]+ )*(?:class|record|interface|enum|struct) (?<name>\w+)| (?<name>\w+)\(this ", RegexOptions.Multiline)]
    private static partial Regex TypeOrExtension();
}
