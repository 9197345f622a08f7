namespace Town;

// Opponents on the map, called Huffs: the player wears them down with stamina, or with something out of the bag.
public partial class ModuleMap
{
    public int huntingBuildingId, itemHuntingItemId;

    readonly Dictionary<string, int> _dictItemHunting = [];
    Dictionary<string, int>? _dictBoosRatioData;

    void EndHunting()
    {
        _dictItemHunting.Clear();
        huntingBuildingId = 0;
    }

    /// <summary>Spends one item on a target. Returns the answer only if that was the last one needed.</summary>
    /// <param name="LeftCost">What the target still needs, as the caller knows it.</param>
    public async Task<RespItemHunting?> MapItemHunting([ForScripts] object resource_id, object mapId, object itemId, object costId,
        int LeftCost)
    {
        var request = new ReqItemHunting($"{mapId}", $"{itemId}", $"{costId}");
        if (GetItemHunting(itemId, LeftCost) <= 0
                || BagDataManager.Instance.GetItemCountById($"{costId}".ToInt(), 0)
                    <= moduleNet.Pending<ReqItemHunting>().Count(ask => ask == request))
            return null;
        var head = MapManager.Instance.GetGameObjectData($"{itemId}".ToInt())?.mBaseGameObject.OrNull()?.GetHUDWorldPosition(false);
        if (await moduleNet.SendAsync(request) is not { } reply) return null;

        if (reply.damage > 0 && head is { } at) GUIManager.Instance.HUDController?.AddTips(at, $"-{reply.damage}", "default");
        var hunted = new RespHunting
        {
            damage = reply.damage, mapId = reply.mapId, isDead = reply.isDead, itemId = reply.itemId, itemList = reply.itemList
        };
        EventManager.Instance.PostEvent(EventConfig.PLAYER_ITEMHUNTING_CHANGE, reply.isDead, hunted);
        bool isGone = reply.isDead == 1;
        if (isGone) RemoveHuntedSoon(hunted);
        _dictItemHunting[$"{itemId}"] = isGone ? 0 : MapManager.Instance.GetGameObjectData($"{itemId}".ToInt())?.LeftCost ?? 0;
        return isGone ? reply : null;
    }

    /// <summary>Removes the target as soon as the last bite has been seen, whether or not a window still shows it.</summary>
    void RemoveHuntedSoon(RespHunting target)
    {
        const float SEEN = 0.1f;
        string kind = $"{MapManager.Instance.GetGameObjectData(target.itemId.ToInt())?.resource_id}", thrown = $"{itemHuntingItemId}";
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            _OnHuntingMapDataUpdate(target);
            if (!StoryDataManager.Instance.CheckHuntFinishStory(target.mapId, kind, target.itemId))
                StoryDataManager.Instance.CheckItemHuntingStory(target.mapId, thrown);
        }, SEEN);
    }

    public int GetItemHunting(object itemId, int LeftCost) => _dictItemHunting.GetValueOrDefault($"{itemId}", LeftCost);

    public Task<RespHunting?> MapHunting(object itemId, bool useLuckItem) =>
        moduleNet.SendAsync(new ReqHunting(curMapId, $"{itemId}", useLuckItem));

    /// <summary>Removes the target, now that the last shot has been seen, and shows what takes its place.</summary>
    public void _OnHuntingMapDataUpdate(RespHunting obj) => ReplaceHunted(obj.mapId, obj.itemId, obj.itemList);

    [ForScripts] public void OnHuntingMapDataUpdate(RespHunting obj) => _OnHuntingMapDataUpdate(obj);

    public void _OnBossHuntingMapDataUpdate(string mapId, string itemId, RespGuildMineBossHuntingData hunting)
    {
        _dictBoosRatioData?.Remove(itemId);
        ReplaceHunted(mapId, itemId, hunting.itemList);
    }

    void ReplaceHunted(string mapId, string itemId, RespCommon.MapItemInfo[]? successors)
    {
        Forget(mapId, itemId);
        CsNetworkHandler.RpMapDelete(new Player.MapDelete { ItemIdLists = mapId == curMapId ? [itemId.ToInt()] : [] });
        foreach (var item in successors ?? []) StoreItem(item);
        CsNetworkHandler.RpMapDatas(new Player.MapData
        {
            mapItems = [.. (successors ?? []).Where(item => item.mapId == curMapId).Select(MapReplies.AsPlayerMapItem)]
        });
    }

    public int GetBossHuntingRatio(string itemId) => _dictBoosRatioData?.GetValueOrDefault(itemId) ?? 0;

    public void SetBossHuntingRatio(string itemId, int ratio) => _dictBoosRatioData?[itemId] = ratio;

    /// <summary>Sends the player's answer to a question. Returns null if the server doesn't reply.</summary>
    /// <param name="answer">Its number, from 1 on.</param>
    public Task<RespQuestion?> AnswerQuestion(BaseGameObjectData data, string questionId, int currQuestion, int answer) =>
        moduleNet.SendAsync(new ReqQuestion(curMapId, data.id, questionId, currQuestion, answer));
}
