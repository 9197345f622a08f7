namespace Town.Server;

/// <summary>A whack-a-mole game that lasts a minute. The higher the score, the better the chest.</summary>
static class MoleRequests
{
    /// <summary>When a hunt began, by map.</summary>
    [Kept("Town.Server.MoleRequests+Hunts")]
    sealed class Hunts
    {
        public Dictionary<string, int> began = [];
    }

    [Request<ReqWamGameStart>]
    static void Start(Account account, string mapId, string itemId)
    {
        var row = account.Need<TplWhackAMole>(mapId);
        if (!IsPrize(row, PlayerMap.Open(account, mapId).Get(itemId).resourceId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Get<Hunts>().began[mapId] = account.Now;
    }

    [Request<ReqWamGameFinish>]
    static void Finish(Account account, string mapId, string itemId, int score)
    {
        var row = account.Tables.Row<TplWhackAMole>(mapId);
        if (row is null || !account.Get<Hunts>().began.Remove(mapId, out int began)) throw new RefusedException(ErrorCodes.NOT_THERE);
        int most = row.count.Zip(row.scoreNums).Sum(static kind => kind.First * Math.Max(kind.Second, 0));
        if (account.Now - began < row.timer - 1 || score > most) throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.Did(Deeds.Hunting, mapId, $"{row.gameBuildingId}", score);
        int reached = Array.FindLastIndex(row.winScores, needed => score >= needed);
        var map = PlayerMap.Open(account, mapId);
        if (map.Find(itemId) is not { } chest) return; // the player has opened it during the hunt
        if (!IsPrize(row, chest.resourceId)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (reached <= Array.IndexOf(row.chestRewardIds, chest.resourceId)) return; // it was that good already
        chest.resourceId = row.chestRewardIds[Math.Min(reached, row.chestRewardIds.Length - 1)];
        map.Change(chest);
    }

    static bool IsPrize(TplWhackAMole row, string chestId) => chestId == row.defaultChestId || row.chestRewardIds.Contains(chestId);

    /// <summary>Returns what is in a hunt's prize that the player hasn't opened when the event ends.</summary>
    public static IEnumerable<(string Id, int Type, int Count)> TakeUnclaimed(Account account, PlayerMap map)
    {
        if (account.Tables.Row<TplWhackAMole>(map.Id) is not { } row) return [];
        if (map.Objects.FirstOrDefault(item => row.chestRewardIds.Contains(item.resourceId)) is not { } chest) return [];
        return account.DrawPrizes(account.Need<TplMapChest>(chest.resourceId).dropListId);
    }

    /// <summary>If the chest is a hunt's prize, lets the moles sleep until the event begins again.</summary>
    public static void ChestOpened(Account account, PlayerMap map, string chestId)
    {
        if (account.Tables.Row<TplWhackAMole>(map.Id) is not { placeholderId: not "" } row || !IsPrize(row, chestId)) return;
        if (map.Objects.FirstOrDefault(item => item.resourceId == $"{row.gameBuildingId}") is not { } start) return;
        start.resourceId = row.placeholderId;
        map.Change(start);
    }
}
