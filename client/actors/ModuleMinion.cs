/*
 * Keeps the record of companions' remarks and scenes, and draws the next one by weight from the
 * template rows that this record lets through. The record is loaded from the server at game start,
 * then grows through news of unlocks and through objects leaving the fog. A caller first asks for
 * a remark or scene, then reports it through the matching trigger method, which is what holds back
 * a repeat. Asking for a scene has an effect of its own: a refusal by chance starts that scene's
 * cooldown.
 */
namespace Town;

/// <summary>A scene that a companion could play now.</summary>
public sealed record MinionInteractiveData(string interactiveId, int distance, string minionId, int targetId);

/// <summary>What companions may say and show, and what they have said, shown and found already.</summary>
public sealed partial class ModuleMinion : ModuleBase
{
    /// <summary>
    /// Keyed by speaker, so a remark used up by one companion is still open to another. Scenes are
    /// keyed by map, so there they are used up for all companions at once.
    /// </summary>
    readonly HashSet<(string Npc, string Gossip)> _triggeredGossips = [];
    readonly HashSet<(string Map, string Scene)> _triggeredInteractives = [];
    readonly HashSet<string> _unlockedGossips = [], _unlockedInteractives = [];

    /// <summary>For each map, the objects that have come out of the fog, and when.</summary>
    readonly Dictionary<string, OrderedDictionary<string, int>> _findedInteractiveTargetIds = [];

    /// <summary>When chance last decided against a scene.</summary>
    readonly Dictionary<(string Map, string Scene), int> _lastTriggeredInteractiveTimes = [];

    /// <summary>
    /// The dice give 0 to 99, so a rate of 30 passes on 0 to 29, 0 fails for sure and 100 passes
    /// for sure.
    /// </summary>
    static bool Passes(int rate) => Luck.Dice().Next(100) < rate;

    public override void Init()
    {
        Watch<RespMinion.UnlockedGossip>(news => _unlockedGossips.Add(news.gossipId));
        Watch<RespMinion.UnlockedInteractive>(news => _unlockedInteractives.Add(news.interactiveId));
    }

    public override void ClearUserCache()
    {
        _triggeredGossips.Clear();
        _triggeredInteractives.Clear();
        _unlockedGossips.Clear();
        _unlockedInteractives.Clear();
        _findedInteractiveTargetIds.Clear();
        _lastTriggeredInteractiveTimes.Clear();
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetMinionData(), info =>
    {
        // Emptying first keeps entries of an earlier load from mixing with the new ones. An answer
        // without data leaves the record empty.
        ClearUserCache();
        foreach (var one in info?.gossipInfo?.triggered ?? []) _triggeredGossips.Add((one.npcId, one.gossipId));
        foreach (var one in info?.gossipInfo?.unlocked ?? []) _unlockedGossips.Add(one.gossipId);
        foreach (var one in info?.interactiveInfo?.triggered ?? []) _triggeredInteractives.Add((one.mapId, one.interactiveId));
        foreach (var one in info?.interactiveInfo?.unlocked ?? []) _unlockedInteractives.Add(one.interactiveId);
        foreach (var one in info?.interactiveInfo?.finded ?? []) Keep(one.mapId, one.itemId);
    });

    // ---- remarks

    public bool IsGossipUnlock(string gossipId) =>
        moduleTpl.GetMinionGossipTpl(gossipId) is { unlockLogic: "" } || _unlockedGossips.Contains(gossipId);

    /// <summary>
    /// A row with noRepeat 0 counts as not triggered even if the set holds it. A missing row is
    /// judged by the set alone.
    /// </summary>
    public bool IsGossipTriggered(string npcId, string gossipId) =>
        moduleTpl.GetMinionGossipTpl(gossipId) is not { noRepeat: 0 } && _triggeredGossips.Contains((npcId, gossipId));

    /// <param name="type">1: unasked, 2: on the way, 3: after a tap, 4: after many taps.</param>
    /// <returns>Empty when there is nothing to say.</returns>
    public string GetRandomGossipId(string npcId, int type)
    {
        if (MinionOf(npcId) is not { } minion) return "";
        TplMinionGossip[] rows = [.. moduleTpl.GetMinionGossipTplListByType(minion.gossipLibId, type)
            .Where(row => IsGossipUnlock(row.id) && !IsGossipTriggered(npcId, row.id))];
        return Draw(rows, static row => row.weight)?.id ?? "";
    }

    static TplMinion? MinionOf(string npcId) =>
        moduleTpl.GetNPCTpl(npcId) is { minionId: not "" } npc ? moduleTpl.GetMinionTpl(npc.minionId) : null;

    /// <summary>
    /// The weights keep the order of the rows, so the drawn index fits both arrays. A negative
    /// index means that nothing was drawn.
    /// </summary>
    static T? Draw<T>(T[] rows, Func<T, int> weightOf) where T : class =>
        Utils.Random.RandomByWeight([.. rows.Select(weightOf)]) is >= 0 and var drawn ? rows[drawn] : null;

    /// <summary>Marks a remark as made, even if the server can't be told.</summary>
    public async Task<bool> TriggerGossip(string npcId, string gossipId)
    {
        _triggeredGossips.Add((npcId, gossipId));
        return await moduleNet.SendAsync(new ReqMinionGossip(npcId, gossipId));
    }

    // ---- scenes

    public bool IsInteractiveUnlock(string interactiveId) =>
        moduleTpl.GetMinionInteractiveTpl(interactiveId) is { unlockLogic: "" } || _unlockedInteractives.Contains(interactiveId);

    public bool IsInteractiveTriggered(string mapId, string interactiveId) => _triggeredInteractives.Contains((mapId, interactiveId));

    /// <summary>
    /// Refused at 1000 with an interval of 60, a scene is held back up to 1059 and open again at
    /// 1060.
    /// </summary>
    public bool IsInteractiveInCD(string mapId, string interactiveId, int checkInterval) =>
        _lastTriggeredInteractiveTimes.TryGetValue((mapId, interactiveId), out int since) && Now < since + checkInterval;

    /// <summary>Called when an object comes out of the fog. A companion may have something to say about it.</summary>
    public void FindInteractiveTarget(string mapId, int itemId) => Keep(mapId, $"{itemId}");

    void Keep(string mapId, string itemId)
    {
        // Finding an object again restarts its time but keeps its place in the order. Objects
        // loaded from the server get the current time too, so the delays of their scenes count
        // from the load.
        _findedInteractiveTargetIds.GetOrAdd(mapId)[itemId] = Now;
    }

    /// <summary>Returns the most urgent scene near the player; null if there is none, or if chance decides against it.</summary>
    public MinionInteractiveData? GetRandomInteractiveId(string mapId, string npcId)
    {
        // The mapId must be that of the current map: rows are checked against MapManager.CurMapId,
        // while a refusal is noted under mapId.
        if (!_findedInteractiveTargetIds.TryGetValue(mapId, out var found) || MinionOf(npcId) is not { } minion
                || MapManager.Instance.CurPlayerGameobject is not { } player)
            return null;
        var candidates = new List<MinionInteractiveData>();
        foreach (var (item, time) in found)
        {
            if (MapManager.Instance.GetGameObjectData(item.ToInt()) is not { mBaseGameObject: not null } target) continue;
            // Rounding decides at the limit: with a maximum of 5, an offset of (2, 5) is 5.39 and
            // counts as 5, but (4, 4) is 5.66, counts as 6 and is too far.
            int distance = (int)MathF.Round((target.logic_pos - player.GetLogicPosition()).magnitude);
            if (distance <= minion.interactiveDistanceMax
                    && GetMinionInteractiveTplByTarget(target, minion.interactiveLibId, minion.interactiveCheckInterval, time) is { } row)
                candidates.Add(new(row.id, distance, minion.id, target.id));
        }
        // The sort is stable, so among equal priorities the object found first wins. Chance is
        // then tried on this scene alone; after a refusal, its cooldown can let another one come
        // up at the next call.
        if (candidates.OrderByDescending(GetInteractivePriority).FirstOrDefault() is not { } best) return null;
        if (Passes(moduleTpl.GetMinionInteractiveTpl(best.interactiveId)!.rate)) return best;
        _lastTriggeredInteractiveTimes[(mapId, best.interactiveId)] = Now;
        return null;
    }

    public TplMinionInteractive? GetMinionInteractiveTplByTarget(BaseGameObjectData target, string libId, int checkInterval, int findTime)
    {
        string map = $"{MapManager.CurMapId}";
        return Draw([.. (moduleTpl.GetMinionInteractiveTplLib(libId) ?? []).Where(Fits)], static row => row.weight);

        // The delay counts from the finding: an object found at 500 with a delayTime of 30 fits
        // from 530 on.
        bool Fits(TplMinionInteractive row) =>
            row.resId == $"{target.resource_id}" && (row.mapId == "" || row.mapId == map)
            && IsInteractiveUnlock(row.id) && !IsInteractiveTriggered(map, row.id) && !IsInteractiveInCD(map, row.id, checkInterval)
            && Now >= findTime + row.delayTime;
    }

    [ForScripts] public int CompareInteractive(MinionInteractiveData a, MinionInteractiveData b) =>
        GetInteractivePriority(b) - GetInteractivePriority(a);

    public int GetInteractivePriority(MinionInteractiveData data)
    {
        if (moduleTpl.GetMinionInteractiveTpl(data.interactiveId) is not { } row || moduleTpl.GetMinionTpl(data.minionId) is not { } minion)
            return 0;
        return row.delayTime == data.distance - minion.interactiveDistanceMax
            ? minion.interactivePriorityForDelay[0]
            : minion.interactivePriorityForDelay[1] + minion.interactivePriorityForType[row.type - 1] + row.fixPriority;
    }

    public async Task<bool> TriggerInteractive(string mapId, string interactiveId)
    {
        // Unlike a remark, a scene is marked after the sending has succeeded. If it fails, the
        // scene stays open and can be chosen again.
        if (!await moduleNet.SendAsync(new ReqMinionInteractive(mapId, interactiveId))) return false;
        _triggeredInteractives.Add((mapId, interactiveId));
        return true;
    }
}
