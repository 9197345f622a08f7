namespace Town.Server;

/// <summary>The adventurer levels: exploring gives points, and every hundred points bring the next level, a button on a coat.</summary>
static class AdventurerRequests
{
    [Kept("Town.Server.AdventurerRequests+Coat")]
    sealed class Adventurer
    {
        public AdventurerLevelData record = new();

        /// <summary>How often each kind of thing was done.</summary>
        public Dictionary<string, int> done = [];

        /// <summary>The map on which the player was last.</summary>
        public string place = "";
    }

    public static int LevelOf(Account account) => account.Get<Adventurer>().record.level;

    /// <summary>Returns the player's level. If a target has been lowered since and is now reached, its points are added first.</summary>
    [Request<ReqGetAdventurerByOnlineData>]
    static RespAdventurerByOnlineData GetLevel(Account account)
    {
        var adventurer = account.Get<Adventurer>();
        int earned = account.Tables.Sorted<TplAdventurerTarget>()
            .Where(target => adventurer.done.GetValueOrDefault(target.advId) >= target.count).Sum(static target => target.score);
        int scored = adventurer.record.exp
            + Enumerable.Range(1, adventurer.record.level - 1).Sum(level => AdventurerChests.Length(account.Tables, level));
        if (earned > scored) Score(account, adventurer.record, earned - scored);
        return new() { data = adventurer.record };
    }

    [Request<ReqGetAdventurerData>]
    static RespAdventurerData GetAll(Account account)
    {
        var adventurer = account.Get<Adventurer>();
        return new()
        {
            data = new()
            {
                level = adventurer.record.level,
                exp = adventurer.record.exp,
                list = [.. adventurer.done.Select(static line => new AdventurerTplData { tplId = line.Key, curr = line.Value })]
            }
        };
    }

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        var adventurer = account.Get<Adventurer>();
        if (deed.What == Deeds.DreamStage) adventurer.place = ""; // two dreams in a row may have the same map
        if (deed.What == Deeds.EnterMap && !GoesOut(account, adventurer, deed.MapId)) return;
        foreach (var row in account.Tables.Sorted<TplAdventurer>())
        {
            if (row.logic != deed.What || (row.targetIds.Length > 0 && !row.targetIds.Contains(deed.Id))) continue;
            int before = adventurer.done.GetValueOrDefault(row.id), now = adventurer.done[row.id] = before + deed.Count;
            int points = account.Tables.Sorted<TplAdventurerTarget>()
                .Where(target => target.advId == row.id && target.count > before && target.count <= now).Sum(static target => target.score);
            if (points == 0) continue; // the client shows every update that it gets
            Score(account, adventurer.record, points);
            account.Push(new RespAdventurerDataUpdate
            {
                data = new() { tplId = row.id, curr = now, level = adventurer.record.level, exp = adventurer.record.exp }
            });
        }
    }

    /// <summary>Whether the player goes to another place. Coming home isn't going anywhere, and neither is signing in again.</summary>
    static bool GoesOut(Account account, Adventurer adventurer, string mapId)
    {
        bool isElsewhere = mapId != adventurer.place;
        adventurer.place = mapId;
        return isElsewhere && account.Tables.Row<TplMap>(mapId) is not { type: QMConfig.MAP_TYPE_HOME };
    }

    static void Score(Account account, AdventurerLevelData record, int points)
    {
        record.exp += points;
        while (AdventurerChests.Length(account.Tables, record.level) is > 0 and var length && record.exp >= length
                && account.Tables.Row<TplAdventurerLevel>(record.level + 1) is not null)
        {
            record.level++;
            record.exp -= length;
        }
    }

    /// <summary>Gives what is in all chests that were reached.</summary>
    [Request<ReqGetAdventurerReward>]
    static RespAdventurerReward Claim(Account account)
    {
        var record = account.Get<Adventurer>().record;
        List<TplAdventurerReward> chests = [];
        while (AdventurerChests.Next(account.Tables, record, record.rewardIdx) is { } chest)
        {
            chests.Add(account.Need<TplAdventurerReward>(chest.Id));
            record.rewardIdx = chest.Id.ToInt();
        }
        if (chests.Count == 0) throw new RefusedException(ErrorCodes.NOT_THERE);
        return new() { rewardIdx = record.rewardIdx, rewards = account.Give(chests, Causes.AdventurerReward) };
    }

    /// <summary>The first button is sewn on, and two chests wait.</summary>
    [Prepared("gallery"), Prepared("bragging")]
    static void WithButtons(Account account)
    {
        foreach (var row in account.Tables.Sorted<TplAdventurer>().Take(3))
            account.Did(row.logic, "1", row.targetIds.FirstOrDefault("31001"), 8);
    }
}
