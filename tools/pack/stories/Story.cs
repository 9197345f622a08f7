using System.Text.Json;

namespace Town.Pack;

/// <summary>A story as its author wrote it: when it begins, and its steps.</summary>
sealed class Story(string place, string id, string logic)
{
    public string Place => place;

    public string Id => id;

    /// <summary>The name of its bundle and of the template in it.</summary>
    public string Asset => $"story_{id}";

    public string Logic => logic;

    public string Param1 { get; set; } = "";
    public string Param2 { get; init; } = "";

    /// <summary>Empty: it is told on every map.</summary>
    public string Map { get; init; } = "";

    /// <summary>One of the first stories, which testers can leave out.</summary>
    public bool IsGuide { get; init; }

    /// <summary>The cell around which it was written, if it can be told around others.</summary>
    public string Around { get; init; } = "";

    /// <summary>Who leads from then on, on which maps, and who follows.</summary>
    public string[] Leaders { get; init; } = [];
    public string[] LedMaps { get; init; } = [];
    public string[] Followers { get; init; } = [];

    public List<Step> Steps { get; init; } = [];

    /// <summary>A component of the game with the fields that are not as always.</summary>
    /// <param name="Goes">It goes on while the next ones have begun.</param>
    public sealed record Step(int Line, string Class, bool Goes, Dictionary<string, string> Fields)
    {
        /// <summary>The player can act: he needs his menu.</summary>
        public bool IsLesson { get; init; }
    }

    /// <summary>Its row in the table of stories.</summary>
    public JsonElement Row => JsonSerializer.SerializeToElement(new Dictionary<string, object>
    {
        ["mapId"] = Map, ["logic"] = Logic, ["param1"] = Param1, ["param2"] = Param2, ["resName"] = Asset, ["type"] = IsGuide ? QMConfig.STORY_TYPE_GUIDE : QMConfig.STORY_TYPE_NORMAL,
        ["changeNpcIds"] = Leaders, ["changeFollowNpcIds"] = Followers, ["changeMapIds"] = LedMaps,
    });
}
