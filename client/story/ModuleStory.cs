namespace Town;

/// <summary>Told stories and their triggers.</summary>
public sealed partial class ModuleStory : ModuleBase
{
    public const string EVENT_STORY_START = nameof(EVENT_STORY_START), EVENT_STORY_END = nameof(EVENT_STORY_END);
}
