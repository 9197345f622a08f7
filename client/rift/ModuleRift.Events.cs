namespace Town;

// Events that were hidden in the fog of a rift tell their stories, the nearest first. Which ones were told is kept only on this device.
public partial class ModuleRift
{
    const int BESIDE = 4;

    string _eventId = "";
    HashSet<string> _eventIds = [];
    List<int> _eventItems = [];

    /// <summary>The thing that the current story is about, the cell beside it, and where the camera looks at both.</summary>
    public string eventTargetId { get; private set; } = "";
    public Vector2i moveEndPos { get; private set; }
    public Vector2 cameraEndPos { get; private set; }

    static string ItemsKey => $"RiftEventItems_{moduleUser.userId}";
    static string IdsKey => $"RiftEventIds_{moduleUser.userId}";
    static string StatusKey => $"RiftStoryStatus_{moduleUser.userId}";

    public bool HasEventId(object itemId) => _dictItemEvent.ContainsKey($"{itemId}");

    public string? GetEventId(object itemId) => _dictItemEvent.GetValueOrDefault($"{itemId}");

    void ForgetEvents()
    {
        _eventId = eventTargetId = "";
        moveEndPos = Vector2i.zero;
        cameraEndPos = default;
        _eventIds = [];
        _eventItems = [];
    }

    /// <summary>Tells the stories of objects that have come out of the fog, in place of those that still wait.</summary>
    public void TriggerStory(List<int> itemIds)
    {
        if (!IsRiftMap(MapManager.CurMapId)) return;
        _eventItems = [.. itemIds];
        Keep(ItemsKey, _eventItems.Select(static id => $"{id}"));
        TriggerNextStory();
    }

    [Sample("yawn-event")]
    static void ShowAll() => moduleRift.TriggerStory([.. moduleRift._dictItemEvent.Keys.Select(static id => id.ToInt())]);

    /// <summary>Tells the story of the nearest thing that waits.</summary>
    /// <returns>Whether one begins now.</returns>
    public bool TriggerNextStory()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || !IsRiftMap(MapManager.CurMapId)) return false;
        _eventItems.RemoveAll(id => MapManager.Instance.GetGameObjectData(id) is null || !HasEventId(id));
        while (FindNearest() is { } id)
        {
            string eventId = GetEventId(id)!;
            if (moduleTpl.GetRiftEventTpl(eventId) is { } row && _GetStoryStatus(row.storyId) == 0
                && moduleTpl.GetStoryTpl(row.storyId) is not null)
            {
                Aim(eventId, id);
                return StoryDataManager.Instance.TriggerStoryById(row.storyId);
            }
            Drop(eventId); // it was told before, or there is none
        }
        Aim("", 0);
        return false;
    }

    static Vector2i PlayerCell => MapManager.Instance.CurPlayerGameobject.OrNull()?.m_data.logic_pos ?? Vector2i.zero;

    int? FindNearest()
    {
        var here = PlayerCell;
        int nearest = int.MaxValue;
        int? found = null;
        foreach (int id in _eventItems)
        {
            int away = (MapManager.Instance.GetGameObjectData(id)!.logic_pos - here).sqrMagnitude;
            if (away >= nearest) continue;
            nearest = away;
            found = id;
            _eventIds.Add(GetEventId(id)!);
        }
        if (found is not null) Keep(IdsKey, _eventIds);
        return found;
    }

    void Aim(string eventId, int itemId)
    {
        _eventId = eventId;
        eventTargetId = "";
        moveEndPos = Vector2i.zero;
        cameraEndPos = default;
        if (eventId == "" || MapManager.Instance.GetGameObjectData(itemId) is not { } thing) return;
        eventTargetId = $"{itemId}";
        moveEndPos = GetNearestPos(PlayerCell, thing, BESIDE);
        var beside = MapManager.Logic2WorldPos(moveEndPos.vector2 + new Vector2(0.5f));
        cameraEndPos = thing.mBaseGameObject is { } live ? (beside + live.GetCenterWorldPos().xy()) / 2 : beside;
    }

    void Drop(string eventId)
    {
        _eventItems.RemoveAll(id => GetEventId(id) == eventId);
        Keep(ItemsKey, _eventItems.Select(static id => $"{id}"));
    }

    /// <summary>Looks again for the place beside the object. The story may have waited, and the player may have moved on. Meanwhile other
    /// things may have come out of the fog and taken its place among those that wait.</summary>
    void OnStoryStart(string storyId)
    {
        foreach (int id in _eventItems.Concat(_dictItemEvent.Keys.Select(static id => id.ToInt())))
            if (GetEventId(id) is { } eventId && moduleTpl.GetRiftEventTpl(eventId)?.storyId == storyId
                && MapManager.Instance.GetGameObjectData(id) is not null)
            {
                Aim(eventId, id);
                return;
            }
    }

    /// <summary>Tells the next of these stories when any story has ended.</summary>
    void OnStoryEnd(string storyId)
    {
        if (!IsRiftMap(MapManager.CurMapId)) return;
        if (_eventId != "" && moduleTpl.GetRiftEventTpl(_eventId)?.storyId == storyId) Drop(_eventId);
        TriggerNextStory();
    }

    // ---- what this device keeps; with another rift it counts no more

    void Keep(string key, IEnumerable<string> ids) =>
        Preferences.Set(key, string.Join('|', ids) is { Length: > 0 } list && mapId != "" ? $"{mapId}|{list}" : "");

    /// <summary>Forgets what this device keeps. The next rift may have the same map, and nothing has been told there yet.</summary>
    static void ForgetKept()
    {
        foreach (string key in (string[])[StatusKey, ItemsKey, IdsKey, CountdownKey]) Preferences.Set(key, "");
    }

    string[] Kept(string key) => Preferences.GetText(key).Split('|') is [var map, .. var ids] && mapId != "" && map == mapId ? ids : [];

    void LoadEvents()
    {
        _eventItems = [.. Kept(ItemsKey).Select(static id => id.ToInt())];
        _eventIds = [.. Kept(IdsKey)];
    }

    /// <summary>Whether a story belongs to an event of the rift, which keeps its state.</summary>
    public bool IsRiftStoryId(string storyId) =>
        moduleTpl.GetStoryTpl(storyId) is not null && _eventIds.Any(id => moduleTpl.GetRiftEventTpl(id)?.storyId == storyId);

    public override bool IsOwnStory(string id) => IsRiftStoryId(id);

    public override bool IsTownStory(string id) => false;

    /// <summary>Whether a story takes place in a rift.</summary>
    public static bool IsRiftMapStory(string storyId) =>
        moduleTpl.GetMapTpl(moduleTpl.GetStoryTpl(storyId)?.mapId) is { type: QMConfig.MAP_TYPE_RIFT };

    int _GetStoryStatus(string storyId) =>
        Kept(StatusKey).Contains(storyId) ? QMConfig.STORY_STATUS_FINISH : QMConfig.STORY_STATUS_NOT_FINISH;

    public override void SetStoryStatus(string storyId, int status)
    {
        string[] told = Kept(StatusKey);
        if (status == QMConfig.STORY_STATUS_FINISH && !told.Contains(storyId)) Keep(StatusKey, told.Append(storyId));
        else if (status == QMConfig.STORY_STATUS_NOT_FINISH && told.Contains(storyId)) Keep(StatusKey, told.Except([storyId]));
    }
}
