using System.Globalization;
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

    /// <summary>Whether it is one of the first stories, which testers can leave out.</summary>
    public bool IsGuide { get; init; }

    /// <summary>The cell around which it was written, if it can be told around others.</summary>
    public string Around { get; init; } = "";

    /// <summary>Who leads from then on, on which maps, and who follows.</summary>
    public string[] Leaders { get; init; } = [];
    public string[] LedMaps { get; init; } = [];
    public string[] Followers { get; init; } = [];

    /// <summary>An item that somebody hands over at its end.</summary>
    public string Gift { get; init; } = "";

    public List<Step> Steps { get; init; } = [];

    /// <summary>The step that takes something away for good.</summary>
    public const string FADE = "ResourceFadeoutTrigger";

    /// <summary>A component of the game, with those fields that differ from their defaults.</summary>
    /// <param name="Goes">Whether it goes on while the next ones begin.</param>
    public sealed record Step(int Line, string Class, bool Goes, Dictionary<string, string> Fields)
    {
        /// <summary>Whether the player can act: then the menu is needed.</summary>
        public bool IsLesson { get; init; }

        /// <summary>About how long it takes by itself. What waits for the player takes as long as they like.</summary>
        public float Seconds => Class switch
        {
            "DelayTrigger" => Number("delayTime", 0) / 1000,
            "CameraMoveTrigger" => Number("time", 1.5f),
            "CameraShakeTrigger" => Number("duration", 2),
            "FullScreenPictureTrigger" => Number("time", 4),
            "SpotlightBlackWithTextTrigger" => Number("duration", 3) + 3 * Number("fade_time", 0.2f) + 1,
            "NPCMoveTrigger" or "MapBrightnessTrigger" => 2,
            "SmokeShowTrigger" or "SmokeHideTrigger" => 3,
            "SpotlightFadeinTrigger" or "SpotlightFadeoutTrigger" or "SpotlightBlackTrigger" => 1,
            _ => 0.5f
        };

        public bool WaitsForPlayer => IsLesson || Class.Contains("Talk") || Class == "StoryReviewTrigger";

        float Number(string field, float otherwise) =>
            Fields.TryGetValue(field, out string? value) ? float.Parse(value, CultureInfo.InvariantCulture) : otherwise;
    }

    const float LONGEST = 20;

    /// <summary>Throws if the story takes too long: nobody likes to wait.</summary>
    public void CheckLength()
    {
        float all = Steps.Where(static step => !step.Goes && !step.WaitsForPlayer).Sum(static step => step.Seconds);
        if (all > LONGEST)
            throw new FormatException($"the player has to watch for {all:0} seconds, but {LONGEST:0} are the most");
    }

    /// <summary>Throws if the story ends before a step in the background does: that would freeze in the middle.</summary>
    public void CheckBackground(Step step)
    {
        var rest = Steps.Skip(Steps.IndexOf(step) + 1).ToArray();
        if (step.Goes && !Array.Exists(rest, static next => next.WaitsForPlayer) && rest.Sum(static next => next.Seconds) < step.Seconds)
            throw new FormatException("the story would end before this step does: leave out its \"&\"");
    }

    /// <summary>Its row in the table of stories.</summary>
    public JsonElement Row => JsonSerializer.SerializeToElement(new Dictionary<string, object>
    {
        ["mapId"] = Map, ["logic"] = Logic, ["param1"] = Param1, ["param2"] = Param2, ["resName"] = Asset,
        ["type"] = IsGuide ? QMConfig.STORY_TYPE_GUIDE : QMConfig.STORY_TYPE_NORMAL, ["changeNpcIds"] = Leaders,
        ["changeFollowNpcIds"] = Followers, ["changeMapIds"] = LedMaps, ["endLogic"] = Gift == "" ? "" : QMConfig.END_LOGIC_TYPE_GIVE,
        ["endParaname1"] = Gift == "" ? "" : WithEnding.ITEM, ["endPara1"] = Gift,
    });
}
