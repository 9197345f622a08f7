using static Town.RespHomeEvent;

namespace Town;

// Chests that a guild opens together: the owner takes one part and leaves the others to visitors.
public partial class ModuleHomeEvent
{
    public const string EVENT_SHARED_CHEST_UPDATE = nameof(EVENT_SHARED_CHEST_UPDATE); // ids of chest and building; none on a new day

    public static int COMMON_SHARED_CHEST_RECEIVE_LIMIT => Settings.CommonSharedChestReceiveLimit;

    public static int ACTIVITY_SHARED_CHEST_RECEIVE_LIMIT => Settings.ActivitySharedChestReceiveLimit;

    /// <summary>The player's own chests; null until the server has sent them.</summary>
    List<SharedChest>? _sharedChestList;

    /// <summary>Other players' chests, by owner.</summary>
    readonly Dictionary<string, List<SharedChest>> _dictOtherSharedChest = [];

    /// <summary>The chests out of which the player has taken a part.</summary>
    readonly HashSet<string> _claimedChestList = [];

    static string Self => moduleUser.userId;

    void WatchChests()
    {
        WatchState<SharedChest>(chest =>
        {
            _sharedChestList?.RemoveAll(known => known.gId == chest.gId);
            _sharedChestList?.Add(Receive(chest));
            Say(chest);
        }, "addSharedChest");
        WatchState<RespUpdateSharedChestReward>(_UpdateSharedChestReward);
        WatchState<SharedChest>(_SharedChestStatusUpdate, "sharedChestStatusUpdate");
        WatchState<SharedChest>(chest =>
        {
            if (_sharedChestList?.Find(own => own.gId == chest.gId) is { } own) DeleteSharedChestManual(own.itemId).Forget();
            else foreach (var chests in _dictOtherSharedChest.Values) chests.RemoveAll(other => other.gId == chest.gId);
        }, "deleteSharedChest");
    }

    void ForgetChests()
    {
        _sharedChestList = null;
        _dictOtherSharedChest.Clear();
        _claimedChestList.Clear();
    }

    void Say(SharedChest chest) => DispatchEvent(EVENT_SHARED_CHEST_UPDATE, chest.gId, chest.itemId);

    /// <summary>Prepares a chest from the server: it gets its own list of parts, which later news changes.</summary>
    SharedChest Receive(SharedChest chest)
    {
        chest.rewardInfoList = [.. chest.rewardList ?? []];
        if (chest.rewardInfoList.Exists(static part => part.playerId == Self)) _claimedChestList.Add(chest.gId);
        return chest;
    }

    static bool IsOver(SharedChest chest) => chest.expireTime != 0 && Now >= chest.expireTime;

    static SharedChest? IfThere(SharedChest? chest) =>
        chest is null || IsOver(chest) || chest.status > RespHomeEvent.SharedChest.OPEN ? null : chest;

    // ---- the player's own

    /// <summary>Takes over the list from the server. If it can't be read there is none, and no chest on the map counts as gone.</summary>
    void StoreOwnChests(RespCommonGetData<SharedChest>? reply) => _sharedChestList = reply?.data?.Select(Receive).ToList();

    async Task DeleteExpired()
    {
        foreach (var chest in _sharedChestList?.FindAll(IsOver) ?? []) await DeleteSharedChestManual(chest.itemId);
    }

    /// <summary>All of the player's own chests, also those that are over.</summary>
    public IReadOnlyList<SharedChest> OwnChests => _sharedChestList ?? [];

    [ForScripts] public async Task<bool> GetAllSharedChestData()
    {
        if (await moduleNet.SendAsync(new ReqGetAllSharedChestData()) is not { } reply) return false;
        StoreOwnChests(reply);
        await DeleteExpired();
        return _sharedChestList is not null;
    }

    /// <summary>Whether a chest on the map is known. Until the server has sent the player's chests, all of them count as known.</summary>
    public bool HasSharedChestData(string itemId) => _sharedChestList?.Exists(chest => chest.itemId == itemId) != false;

    public SharedChest? GetSharedChestDataByChestId(string chestId) => IfThere(_sharedChestList?.Find(chest => chest.gId == chestId));

    public SharedChest? GetSharedChestDataByItemId(string itemId) => IfThere(_sharedChestList?.Find(chest => chest.itemId == itemId));

    /// <summary>Whether the player can remove a chest, which isn't so as long as others may still come for their part.</summary>
    public bool CanDeleteSharedChest(string itemId) =>
        GetSharedChestDataByItemId(itemId) is not { status: not RespHomeEvent.SharedChest.CLOSED } chest || Now >= chest.expireTime;

    /// <summary>Removes one of the player's chests, and the event that has brought it.</summary>
    public async Task<bool> DeleteSharedChestManual(string itemId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqDeleteSharedChestManual(itemId))) return false;
        _triggerEventList?.RemoveAll(it => it.itemId == itemId);
        _sharedChestList?.RemoveAll(chest => chest.itemId == itemId);
        return true;
    }

    /// <summary>Removes all shared chests, because the player leaves the guild.</summary>
    public async Task DeleteAllSharedChest()
    {
        _dictOtherSharedChest.Clear();
        foreach (var chest in _sharedChestList?.ToArray() ?? []) await DeleteSharedChestManual(chest.itemId);
    }

    /// <summary>Takes the owner's part out of a chest. From then on others may come.</summary>
    public async Task<bool> ShareSharedChest(string gId, int idx)
    {
        if (await moduleNet.SendOnceAsync(new ReqShareSharedChest(gId, idx)) is not { } reply) return false;
        Play(reply);
        if (_sharedChestList?.Find(chest => chest.gId == gId) is not { } chest) return true;
        chest.expireTime = reply.expireTime;
        chest.status = reply.status;
        var own = moduleUser.account;
        foreach (var part in chest.rewardInfoList.Where(part => part.idx == idx))
        {
            part.playerId = own?.gId ?? "";
            part.name = own?.name ?? "";
            part.icon = own?.icon ?? "";
        }
        _claimedChestList.Add(gId);
        if (MapManager.Instance.GetGameObjectData(chest.itemId.ToInt())?.mBaseGameObject.OrNull() is { } thing)
            GUIManager.Instance.HUDController?.RemoveOffScreenIndicator(thing);
        Say(chest);
        return true;
    }

    static void Play(RespGetCommonReward? reward)
    {
        if (reward is not null) BagDataManager.Instance.OnMineOutput(reward.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
    }

    // ---- those of others

    List<SharedChest> ChestsOf(string owner) => _dictOtherSharedChest.GetOrAdd(owner);

    void Keep(string owner, SharedChest chest)
    {
        Receive(chest);
        var chests = ChestsOf(owner);
        if (!chests.Exists(known => known.gId == chest.gId)) chests.Add(chest);
    }

    public async Task<bool> GetSharedChestData(string playerId, string gId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSharedChestData(gId)) is not { } reply) return false;
        if (reply.data is not { } chest) return true;
        Keep(playerId, chest);
        Say(chest);
        return true;
    }

    public async Task<bool> GetSharedChestDataByOther(string playerId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSharedChestDataByOther(playerId)) is not { } reply) return false;
        List<SharedChest> chests = _dictOtherSharedChest[playerId] = [.. (reply.data ?? []).Select(Receive)];
        chests.ToList().ForEach(Say);
        return true;
    }

    public async Task<bool> GetSharedChestDataByGuild()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetSharedChestDataByGuild()) is not { } reply) return false;
        foreach (var chest in reply.data ?? []) Keep(chest.owner, chest);
        return true;
    }

    /// <summary>Loads what isn't known yet about a member's chests.</summary>
    /// <param name="chestId">The chest that the chat has mentioned; empty for all of them, when the player visits the member.</param>
    public async Task TryCacheGuildMemberSharedChest(string playerId, string chestId)
    {
        if (chestId != "" && IsSharedChestClaimed(chestId)) return;
        bool isKnown = _dictOtherSharedChest.TryGetValue(playerId, out var chests);
        if (chestId == "")
        {
            if (!isKnown || chests!.Exists(static chest => chest.itemId is null or "")) await GetSharedChestDataByOther(playerId);
        }
        else if (!isKnown) await GetSharedChestDataByOther(playerId);
        else if (chests!.Find(chest => chest.gId == chestId) is not { itemId: { Length: > 0 } })
            await GetSharedChestData(playerId, chestId);
    }

    /// <summary>Whether a chest was asked for and the server hasn't answered yet.</summary>
    public bool IsWaitingForChestData(string playerId, string gId) =>
        moduleNet.IsWaiting<ReqGetSharedChestData>(ask => ask.gId == gId)
        || moduleNet.IsWaiting<ReqGetSharedChestDataByOther>(ask => ask.playerId == playerId);

    public SharedChest? GetSharedChestMemberDataByChestId(string owner, string chestId) => OfMember(owner, chest => chest.gId == chestId);

    /// <summary>A member's chest that is open to visitors; null if it isn't, or not any more.</summary>
    public SharedChest? GetSharedChestMemberDataByItemId(string owner, string itemId) =>
        OfMember(owner, chest => chest.itemId == itemId) is { status: RespHomeEvent.SharedChest.OPEN } chest ? chest : null;

    SharedChest? OfMember(string owner, Predicate<SharedChest> fits)
    {
        if (owner == "" || IfThere(_dictOtherSharedChest.GetValueOrDefault(owner)?.FindLast(fits)) is not { } chest) return null;
        foreach (var part in chest.rewardInfoList)
            if (part.playerId is { Length: > 0 } player && moduleGuild.GetMemberInfo(player) is { } member)
            {
                part.icon = member.icon;
                part.name = member.name;
            }
        return chest;
    }

    /// <summary>The chest that a message in the guild's chat is about; null if it is gone.</summary>
    public SharedChest? FindSharedChest(RespCommon.GuildChatDataSharedChest shared) =>
        shared.playerId == Self
            ? GetSharedChestDataByChestId(shared.chestId)
            : GetSharedChestMemberDataByChestId(shared.playerId, shared.chestId);

    public bool IsSharedChestClaimed(string gId) => _claimedChestList.Contains(gId);

    IEnumerable<SharedChest> OpenToPlayer =>
        _dictOtherSharedChest.Values.SelectMany(static chests => chests)
            .Where(chest => Now < chest.expireTime && !IsSharedChestClaimed(chest.gId));

    /// <summary>Whether somebody shares a chest out of which the player can still take a part.</summary>
    public bool CanClaimAnySharedChest() => OpenToPlayer.Any(static chest => HasFreePart(chest) && !IsAtLimit(chest));

    /// <summary>Chests of others that the chat hasn't mentioned yet.</summary>
    public List<SharedChest> GetHiddenSharedChestList(List<string> existList) =>
        [.. OpenToPlayer.Where(chest => chest.owner != Self && !existList.Contains(chest.gId))];

    public static bool HasFreePart(SharedChest chest) => chest.rewardInfoList.Exists(static part => part.playerId is null or "");

    /// <summary>Whether the player has taken from as many chests of this kind today as they may.</summary>
    public static bool IsAtLimit(SharedChest chest) => moduleTpl.GetHomeEventSharedChestTpl(chest.tplId) is { } row && IsAtLimit(row);

    public static bool IsAtLimit(TplHomeEventSharedChest row) =>
        moduleUser.account is { } own
        && (row.isActivity != 0
            ? own.activitySharedChestCount >= ACTIVITY_SHARED_CHEST_RECEIVE_LIMIT
            : own.commonSharedChestCount >= COMMON_SHARED_CHEST_RECEIVE_LIMIT);

    public static void SayLimit(TplHomeEventSharedChest row) =>
        moduleView.ShowStaticTipsWithId($"ui.sharedchest.tips.{(row.isActivity != 0 ? "activity" : "common")}limit");

    /// <summary>Takes a part out of a chest of the player's host, on a visit.</summary>
    public async Task<bool> GetSharedChestReward(string gId, int idx)
    {
        if (GetSharedChestMemberDataByChestId(moduleOtherUser.account?.gId ?? "", gId) is { } chest
            && moduleTpl.GetHomeEventSharedChestTpl(chest.tplId) is { } row && IsAtLimit(row))
        {
            SayLimit(row);
            return false;
        }
        if (await moduleNet.SendOnceAsync(new ReqGetSharedChestReward(gId, idx)) is not { } reply) return false;
        Play(reply);
        _claimedChestList.Add(gId);
        return true;
    }

    // ---- news

    void _UpdateSharedChestReward(RespUpdateSharedChestReward taken)
    {
        if (taken.playerId == Self) _claimedChestList.Add(taken.gId); // this news arrives before the answer to the request
        SharedChest? changed = null;
        foreach (var chests in _dictOtherSharedChest.Values.Prepend(_sharedChestList ?? []))
            if (chests.Find(chest => chest.gId == taken.gId) is { } chest
                && chest.rewardInfoList.Find(part => part.rewardId == taken.rewardId) is { } part)
            {
                part.playerId = taken.playerId;
                part.name = taken.name;
                part.icon = taken.icon;
                changed = chest;
            }
        if (changed is not null) Say(changed);
    }

    void _SharedChestStatusUpdate(SharedChest pushed)
    {
        bool isOwn = pushed.owner == Self;
        var known = isOwn
            ? _sharedChestList?.Find(chest => chest.gId == pushed.gId)
            : _dictOtherSharedChest.Values.SelectMany(static chests => chests).FirstOrDefault(chest => chest.gId == pushed.gId);
        if (known is not null)
        {
            known.status = pushed.status;
            Say(known);
        }
        else if (!isOwn && IfThere(pushed) is not null) GetSharedChestData(pushed.owner, pushed.gId).Forget();
    }
}
