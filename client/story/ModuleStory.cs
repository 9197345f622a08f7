namespace Town;

/// <summary>Told stories and their triggers.</summary>
public sealed partial class ModuleStory : ModuleBase
{
    public const string EVENT_STORY_START = nameof(EVENT_STORY_START), EVENT_STORY_END = nameof(EVENT_STORY_END);

    /// <summary>Lists shall stand still (false), or may scroll again (true).</summary>
    public const string EVENT_BTNTRIGGER_SLIDE = nameof(EVENT_BTNTRIGGER_SLIDE);

    public static string STORY_ID_GUIDE_AIRSHIP_BOMB => ModuleTemplate.GetConfigValue("story.airship_bomb_guide", "");
}
