namespace Town;

/// <summary>Told stories and their triggers.</summary>
public sealed partial class ModuleStory : ModuleBase
{
    public const string EVENT_STORY_START = nameof(EVENT_STORY_START), EVENT_STORY_END = nameof(EVENT_STORY_END);

    public static string STORY_ID_GUIDE_AIRSHIP_BOMB => ModuleTemplate.GetConfigValue("story.airship_bomb_guide", "");
}
