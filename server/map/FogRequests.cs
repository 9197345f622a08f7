namespace Town.Server;

/// <summary>Places whose fog must go, whatever stands in front of them. They wait here until the client has opened them.</summary>
public static class FogRequests
{
    [Request<ReqGetForceUnlockFog>]
    static RespForceFogUnLock GetPlaces(Account account, string mapId) =>
        new() { mapId = mapId, posList = [.. PlayerMap.Of(account, mapId).ForcedOpen] };

    [Request<ReqDeleteForceUnlockFog>]
    static void DeletePlaces(Account account, string mapId) => PlayerMap.Of(account, mapId).ForcedOpen.Clear();

    extension(PlayerMap map)
    {
        /// <summary>Notes the fog that the player's work has opened, and what the companions have seen come to light.</summary>
        /// <param name="fogData">Empty when none has opened.</param>
        /// <param name="findItemData">Things that a task may be looking for. Each is found once.</param>
        public void Opened(Account account, string fogData, string[] interactiveTargetIdList, ReqCommon.UnlockItemData[] findItemData)
        {
            if (fogData != "") map.SetFog(fogData);
            MinionRequests.Find(account, map.Id,
                interactiveTargetIdList.Where(id => map.File.Objects.ContainsKey(id) || map.Find(id) is not null));
            foreach (var found in findItemData)
            {
                if (map.Find(found.itemId) is not { } item || map.IsInFog(item) || !map.Note(item.itemId)) continue;
                account.Did(Deeds.FindMapItem, map.Id, item.resourceId);
                account.Did(Deeds.FindMapItemById, map.Id, item.itemId);
            }
        }

        public void ForceOpen(Account account, Vector2i cell)
        {
            map.ForcedOpen.Add(new() { x = cell.x, y = cell.y });
            if (account.Record.currentMapId == map.Id)
                account.Push(new RespForceFogUnLock { mapId = map.Id, posList = [.. map.ForcedOpen] });
        }
    }
}
