using System.Reflection;

namespace Town.Tests;

/// <summary>What begins a story in the sample world: there is one for each kind of beginning,
/// and none waits for something that isn't there.</summary>
public sealed class BeginningTests
{
    /// <summary>Which parameter names things by their number on the map, and which one the map; null for the story's own.</summary>
    static readonly Dictionary<string, (string Things, string? Map)> ByNumber = new()
    {
        [QMConfig.STORY_TRIGGER_TYPE_BUILDALLBUILDINGS] = ("param1", null), [QMConfig.STORY_TRIGGER_TYPE_FINISHQUESTION] = ("param1", null),
        [QMConfig.STORY_TRIGGER_TYPE_ICEFLOESPASS] = ("param1", null), [QMConfig.STORY_TRIGGER_TYPE_OPENCHESTBYID] = ("param2", "param1"),
        [QMConfig.STORY_TRIGGER_TYPE_MINEBYID] = ("param2", "param1"), [QMConfig.STORY_TRIGGER_TYPE_SUBMITITEMTONPC] = ("param2", "param1"),
        [QMConfig.STORY_TRIGGER_TYPE_HUNTFINISHBYID] = ("param2", "param1"),
        [QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH_ALLID] = ("param2", "param1")
    };

    static readonly JObject[] Stories =
        [.. Read("Template/StoryTemplate.json").Properties().Select(static row => row.Value).OfType<JObject>()];

    static JObject Read(string file) => Json.Parse(File.ReadAllText(Path.Combine(TestContent.Packed, file)));

    [Fact]
    public void Each_kind_of_beginning_has_a_story()
    {
        var kinds = typeof(QMConfig).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(static field => field.Name.StartsWith("STORY_TRIGGER_TYPE_", StringComparison.Ordinal))
            .Select(static field => $"{field.GetRawConstantValue()}");
        Assert.Empty(kinds.Except(Stories.Select(static story => $"{story["logic"]}")));
    }

    [Fact]
    public void Whatever_one_waits_for_stands_on_its_map()
    {
        var lost = from story in Stories
                   where ByNumber.ContainsKey($"{story["logic"]}")
                   let named = ByNumber[$"{story["logic"]}"]
                   let there = Read($"SavedMap/scene_map_{story[named.Map ?? "mapId"]}")["obj_json_data"]!
                       .Select(static thing => $"{thing["id"]}").ToHashSet()
                   from thing in $"{story[named.Things]}".Split('|')
                   where !there.Contains(thing)
                   select $"{story["id"]} waits for {thing}";
        Assert.Empty(lost);
    }
}
