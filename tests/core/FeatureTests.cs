using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>Features stand on their own: one can come or go without a change to the rest of the game, except in a few lists.</summary>
public sealed partial class FeatureTests
{
    static readonly string[] Lists =
        ["core/ZOZire.cs", "map/travel/MapManager.Greetings.cs", "ui/windows/GUIManager.cs", "ui/windows/LayoutType.cs"];

    /// <summary>Older ones that are still called by name. Nothing should be added here.</summary>
    static readonly string[] Known =
    [
        "activities/almanac", "activities/bench", "activities/cat", "activities/comeback", "activities/friends", "activities/marathon",
        "activities/signin", "draws/cheese", "draws/shops", "draws/wells", "draws/wheels", "garden", "guild", "guild_act", "guild_mine",
        "home_events", "minigames/kites", "minigames/maze", "minigames/photo", "night_light", "rift", "slot", "social/friends",
        "social/post", "star_plate", "trade"
    ];

    static bool IsIn(string file, params string[] folders) =>
        Array.Exists(folders, folder => file.StartsWith(folder + '/', StringComparison.Ordinal));

    static bool StandsAlone(string file) => IsIn(file, "features") && !IsIn(file["features/".Length..], Known);

    [Fact]
    public void The_rest_of_the_game_does_not_call_them_by_name()
    {
        string client = Path.GetFullPath(Path.Combine(TestContent.Packed, "..", "client"));
        var files = Directory.GetFiles(client, "*.cs", SearchOption.AllDirectories).ToDictionary(
            file => Path.GetRelativePath(client, file).Replace('\\', '/'), static file => Comment().Replace(File.ReadAllText(file), ""));
        string[] names = [.. from file in files from Match found in TypeOrExtension().Matches(file.Value)
            group file.Key by found.Groups["name"].Value into home where home.All(StandsAlone) select home.Key];
        Assert.Contains("ModuleLaser", names);
        var name = new Regex($@"(?<!LayoutType\.)\b({string.Join('|', names).Replace("Module", "[Mm]odule", StringComparison.Ordinal)})\b");
        Assert.Equal([], from file in files where !IsIn(file.Key, "features", "debug") && !Lists.Contains(file.Key)
            from Match call in name.Matches(file.Value) select $"{file.Key} calls {call}");
    }

    [GeneratedRegex("//.*")]
    private static partial Regex Comment();

    [GeneratedRegex(@"^(?:[a-z]+ )*(?:class|record|interface|enum|struct) (?<name>\w+)| (?<name>\w+)\(this ", RegexOptions.Multiline)]
    private static partial Regex TypeOrExtension();
}
