using static Town.RespHomeEvent;
using static Town.RespHomeEvent.Event;

namespace Town;

/// <summary>Surprises in the player's town: the server says what happens, the client finds a place for it that
/// nobody is looking at.</summary>
public sealed partial class ModuleHomeEvent : ModuleBase
{
    public static int CHEST_INDICATOR_SHOW_DURATION => Settings.ChestIndicatorShowDuration;

    /// <summary>Events that have not begun, that wait for their time, and that are there. Null until the server has sent them.</summary>
    List<Event>? _initEventList, _waitEventList, _triggerEventList;

    /// <summary>Objects of events that have ended while the player was elsewhere. They are removed when the player comes home.</summary>
    readonly List<int> _waitingDeleteList = [];

    /// <summary>Events that are about to end, by the story that ends them.</summary>
    readonly Dictionary<string, Event> _dictEventEndStory = [];

    /// <summary>Events that could not begin or end. Other greetings no longer wait for them.</summary>
    readonly HashSet<(string, string)> _failed = [];

    static bool IsStoryPlaying => StoryDataManager.Instance.IsCurrentStoryPlaying();

    static TplHomeEvent? RowOf(Event it) => moduleTpl.GetHomeEventTpl(it.eventId);

    static Predicate<Event> Same(Event it) => other => other.triggerId == it.triggerId && other.eventId == it.eventId;

    static bool TellStory(string? story) =>
        story is { Length: > 0 } && !IsStoryPlaying && StoryDataManager.Instance.TriggerStoryById(story);

    public override void Init()
    {
        // The list that was loaded may have it already.
        WatchState<Event>(it => { if (_initEventList?.Exists(Same(it)) == false) _initEventList.Add(it); }, "initHomeEvent");
        WatchState<Event>(_HomeEventFinished, "homeEventFinished");
        WatchChests();
        WatchState<Event>(_EventTriggerFail, "eventTriggerFail");
        WatchState<Event>(it => _triggerEventList?.RemoveAll(Same(it)), "homeEventExpired");
        WatchState<Event>(it => { if (_triggerEventList?.Find(Same(it)) is { } known) known.endTime = it.endTime; },
            "updateTriggerHomeEventEndTime");
        WatchEvent(moduleUser, ModuleUser.EVENT_NEW_DAY, (_, _) => DispatchEvent(EVENT_SHARED_CHEST_UPDATE));
        WatchEvent(moduleMap, ModuleMap.EVENT_MAP_INIT_FINISH, (_, param) => _OnMapInitFinish($"{param.FirstOrDefault()}"));
    }

    public override void ClearUserCache()
    {
        _initEventList = _waitEventList = _triggerEventList = null;
        _waitingDeleteList.Clear();
        _dictEventEndStory.Clear();
        _failed.Clear();
        ForgetChests();
    }

    /// <summary>Loads the events and the shared chests. The game starts even if that fails.</summary>
    public override async Task<bool> OnGameInit()
    {
        await Load(For(new ReqGetHomeEventData(), StoreEvents), For(new ReqGetAllSharedChestData(), StoreOwnChests));
        await DeleteExpired();
        return true;
    }

    /// <summary>Loads the events anew.</summary>
    [ForScripts] public async Task<bool> GetHomeEventData()
    {
        if (await moduleNet.SendAsync(new ReqGetHomeEventData()) is not { } reply) return false;
        StoreEvents(reply);
        return true;
    }

    void StoreEvents(RespCommonUpdate<Events>? reply)
    {
        _initEventList = reply?.data?.initEvents ?? [];
        _waitEventList = reply?.data?.waitEvents ?? [];
        _triggerEventList = reply?.data?.triggerEvents ?? [];
    }

    public override void OnMapReady() => MapManager.Instance.RemoveAllExpiredSharedChest();

    // ---- what the server tells

    void _HomeEventFinished(Event it)
    {
        if (it.status == ENDED || _triggerEventList?.Find(Same(it)) is not { } known) return;
        known.status = it.status;
        if (MapManager.Instance is { is_enter_map: false }) End(known);
    }

    void _EventTriggerFail(Event it)
    {
        _initEventList?.RemoveAll(Same(it));
        _waitEventList?.RemoveAll(Same(it));
        GUIManager.Instance.WhenFree(() => { if (moduleMap.IsAtHome) TellStory(RowOf(it)?.failStory); }).Forget();
    }

    // ---- questions

    /// <summary>When the event ends that has brought this object; 0 when there is none, or no end.</summary>
    public int GetExpireTime(string itemId) => EventOf(itemId)?.endTime ?? 0;

    /// <summary>The task of a person who came with an event; "" for anybody else.</summary>
    public string GetRelatedTaskId(string itemId) =>
        EventOf(itemId) is { } it && RowOf(it) is { logic: QMConfig.HOMEEVENT_LOGIC_NPCTASK } row ? row.targetId : "";

    Event? EventOf(string itemId) => moduleMap.IsAtHome ? _triggerEventList?.Find(it => it.itemId == itemId) : null;

    // ---- when the player comes to a map

    /// <summary>Begins the next event. True only if the player sees something of it at once; if not, others may greet them.</summary>
    public bool CheckHomeEventTrigger()
    {
        if (!moduleMap.IsAtHome || IsStoryPlaying) return false;
        if (CheckUnfinishedStory()) return true;
        int now = Now;
        foreach (var it in _waitEventList ?? [])
            if (it.waitTime < now && TryTriggerHomeEvent(it) is { } isSeen) return isSeen;
        foreach (var it in _initEventList ?? [])
        {
            if (RowOf(it) is not { } row) continue;
            if (row.waitTime < 1)
            {
                if (TryTriggerHomeEvent(it) is { } isSeen) return isSeen;
                continue;
            }
            Wait(it).Forget();
            return row.initStory != "" && !_failed.Contains((it.triggerId, it.eventId));
        }
        return false;
    }

    async Task Wait(Event it)
    {
        if (!await WaitHomeEvent(it.triggerId, it.eventId)) _failed.Add((it.triggerId, it.eventId));
    }

    /// <summary>Tells a story that was interrupted, if there is one, and points arrows to the chests again. True if it tells one.</summary>
    public bool CheckUnfinishedStory()
    {
        bool isTelling = false;
        foreach (var it in (_triggerEventList ?? []).Where(static it => it.status == RUNNING).ToArray())
        {
            PointTo(it);
            isTelling = isTelling || TellStoryOnce(RowOf(it)?.triggerStory);
        }
        return isTelling || (_waitEventList ?? []).ToArray().Any(static it => TellStoryOnce(RowOf(it)?.initStory));
    }

    static bool TellStoryOnce(string? story) =>
        story is { Length: > 0 } && !moduleStory.IsStoryTriggeredAndFinished(story) && TellStory(story);

    void PointTo(Event it)
    {
        int kind = RowOf(it)?.logic switch
        {
            QMConfig.HOMEEVENT_LOGIC_CHEST => QMConfig.OFFSCREEN_INDICATOR_TYPE_CHEST,
            QMConfig.HOMEEVENT_LOGIC_SHAREDCHEST
                when GetSharedChestDataByItemId(it.itemId) is { status: RespHomeEvent.SharedChest.CLOSED } =>
                QMConfig.OFFSCREEN_INDICATOR_TYPE_SHAREDCHEST,
            _ => 0
        };
        if (kind > 0 && MapManager.Instance.GetGameObjectData(it.itemId.ToInt())?.mBaseGameObject is { } thing)
            GUIManager.Instance.HUDController?.SetOffScreenIndicator(thing, CHEST_INDICATOR_SHOW_DURATION, kind);
    }

    public bool CheckHomeEventEndTrigger() =>
        moduleMap.IsAtHome && !IsStoryPlaying && _triggerEventList?.Find(static it => it.status == FINISHED) is { } over && End(over);

    /// <summary>Ends an event. If it has a last story, that is told first.</summary>
    /// <returns>Whether there is something to see.</returns>
    bool End(Event it)
    {
        string story = RowOf(it)?.endStory ?? "";
        if (story != "" && !_failed.Contains((it.triggerId, it.eventId)))
        {
            if (!moduleMap.IsAtHome || IsStoryPlaying) return false; // later
            _dictEventEndStory[story] = it;
            if (TellStory(story)) return true;
            _dictEventEndStory.Remove(story);
        }
        HomeEventEnd(it.triggerId, it.eventId).Forget();
        return false;
    }

    /// <summary>Called after a story: ends the event whose last story it was, if there is one.</summary>
    public void SetHomeEventFinish(string storyId)
    {
        if (_dictEventEndStory.Remove(storyId, out var it)) HomeEventEnd(it.triggerId, it.eventId).Forget();
    }

    void _OnMapInitFinish(string mapId)
    {
        if (moduleOtherUser.Viewing || mapId != moduleTpl.GetHomeMapId()) return;
        foreach (int id in _waitingDeleteList) MapManager.Instance.DestroyGameObject(id, now: true, isBomb: false);
        _waitingDeleteList.Clear();
    }
}
