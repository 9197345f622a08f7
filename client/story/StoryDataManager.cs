namespace Town;

/// <summary>A window over which no story begins: a talk would close it before the player is done with it.</summary>
interface IKeptFromStories;

/// <summary>Which stories were told, which one runs, and what the player has to do for it to go on.</summary>
public sealed partial class StoryDataManager
{
    static readonly Vector2i Nowhere = new(-1, -1);

    static readonly LayoutType[] KeptFromStories = GUIManager.AllOf<IKeptFromStories>();

    readonly OrderedDictionary<int, bool> story_server_data = [];
    readonly List<TplStory> _cache_story_config = [];
    List<TplStory>? _all_story_config;
    TplStory? _waiting_trigger, current_story_config;
    StoryTriggerManager? current_story;
    Node? story_asset;
    Vector2i current_reference_pos = Nowhere;

    public static StoryDataManager Instance { get; } = new();

    /// <summary>Whether the first stories are left out, for testers.</summary>
    public bool is_skip_fte;

    /// <summary>Whether no story may begin and the current one enters no further step, as the player is leaving the map.</summary>
    public bool skip_all_story;

    /// <summary>Whether a story is being loaded or told.</summary>
    public bool is_story_playing;

    /// <summary>Whether a story is waiting for its turn.</summary>
    public bool HasNext => !is_story_playing && _cache_story_config.Count > 0;

    /// <summary>All stories in the order of their numbers. Of several that fit, the first is told.</summary>
    List<TplStory> all_story_config => _all_story_config ??= [.. moduleTpl.stories.OrderBy(static row => row.id.ToInt())];

    // ---- what was told

    /// <summary>Replaces everything that was known.</summary>
    public void OnRpFTEData(Player.Fte record)
    {
        story_server_data.Clear();
        foreach (var item in record.FteItems) story_server_data[item.Node] = item.IsFinish == QMConfig.STORY_STATUS_FINISH;
        EventManager.Instance.PostEvent(EventConfig.STORY_INFO_UPDATE);
    }

    public bool IsStoryFinish(int story_id) => story_server_data.GetValueOrDefault(story_id);

    /// <summary>Whether a story was told that unlocks a button or a gift. A story that doesn't exist holds nothing back.</summary>
    public bool IsTold(string story) => is_skip_fte || moduleTpl.GetStoryTpl(story) is null || IsStoryFinish(story.ToInt());

    /// <summary>Notes that a story is due. If nothing else begins it, it begins the next time its map is loaded.</summary>
    public void InitStory(int storyId) => story_server_data.TryAdd(storyId, false);

    public void SetStoryFinishLocal(int storyId, bool finished) => story_server_data[storyId] = finished;

    public void RemoveRiftStoryData()
    {
        foreach (int id in story_server_data.Keys.Where(static id => ModuleRift.IsRiftMapStory($"{id}")).ToArray())
            story_server_data.Remove(id);
    }

    /// <summary>Notes how far the current story has come.</summary>
    public void SetStoryFinish(int isFinish)
    {
        if (current_story_config is not { } row || skip_all_story) return;
        int id = row.id.ToInt();
        bool isTold = isFinish == QMConfig.STORY_STATUS_FINISH;
        moduleStory.SetNoviceGuide(id, (current_story?.current_trigger_index ?? 0) + 1, isFinish);
        if (!moduleMaze.IsMazeStoryId(row.id)) story_server_data[id] = isTold || story_server_data.GetValueOrDefault(id);
        if (!isTold && id == ModuleStory.STORY_ID_GUIDE_START) moduleSDK.FirebaseLogGuideBegin();
        if (isTold && id == ModuleStory.STORY_ID_GUIDE_END) moduleSDK.FirebaseLogGuideFinish();
        if (isTold) UpdateActorFromStory();
    }

    public void UpdateActorFromStory()
    {
        if (current_story_config is { } row && (row.changeNpcIds.Length > 0 || row.changeFollowNpcIds.Length > 0))
            moduleMap.MapSetMainActor(row.changeNpcIds, row.changeFollowNpcIds, row.changeMapIds, row.keepOtherMapActor == 0);
    }

    // ---- what runs

    public bool IsCurrentStoryPlaying() => is_story_playing;

    public StoryTriggerManager? GetCurrentStory() => current_story.OrNull();

    /// <summary>The story that is being told; null when there is none.</summary>
    public TplStory? GetCurrentStoryConfig() => current_story_config;

    [ForScripts] public void SetCurrentReferencePos(Vector2i cell) => current_reference_pos = cell;

    /// <summary>Forgets everything, as another player logs in, or the same one again.</summary>
    public void Clear()
    {
        Drop();
        _waiting_trigger = null;
        _all_story_config = null;
        _cache_story_config.Clear();
    }
}
