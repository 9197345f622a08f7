namespace Town.Server;

/// <summary>Finds out which bomb goes off, and takes what it costs. Also schedules the balloon that drops bombs.</summary>
static class Bombs
{
    /// <summary>The latest visit of the balloon that drops bombs.</summary>
    [Kept("Town.Server.Bombs+Visit")]
    sealed class Visit
    {
        public string mapId = "", itemId = "";

        /// <summary>How many it has dropped, and when the next balloon is due (0 until the player has left the town once).</summary>
        public int drops, next;
    }

    /// <summary>Takes what a bomb costs. One that stands on the map is used up. The balloon drops its own bombs one by one and is gone with
    /// the last. All others come out of the bag.</summary>
    /// <returns>How much it can clear.</returns>
    public static int Pay(Account account, PlayerMap map, string mapId, int bombType, string bombId)
    {
        if (bombId != "") return PayStanding(account, map, bombId);
        if (bombType == QMConfig.BOMB_TYPE_AIRSHIP) return PayDrop(account, map, mapId);
        if (bombType == QMConfig.BOMB_TYPE_MINI)
        {
            var own = account.Need<TplMiniBomb>(mapId);
            account.Pay(own.costId, 1, Causes.Bomb);
            return own.power;
        }
        var row = account.Tables.Sorted<TplBomb>().FirstOrDefault(row => row.type == bombType);
        if (row is null || GuildMine.IsGuildMineMap(account, mapId) != (bombType == QMConfig.BOMB_TYPE_GUILDMINE))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (row.costType == QMConfig.MAPITEM_TYPE_FINANCE) PayGems(account, row);
        else if (row.costNum > 0) account.Pay(row.costId, row.costNum, Causes.Bomb, account.BagOn(mapId));
        return row.power;
    }

    static int PayStanding(Account account, PlayerMap map, string bombId)
    {
        var (_, _, building) =
            PlayerMap.Building(account, map.Id, bombId, QMConfig.LOGIC_TYPE_BIGBOMB, QMConfig.LOGIC_TYPE_FREEBIGBOMB);
        var param = account.Tables.Row<TplMapBuildingParam>(building.id);
        var row = account.Need<TplBomb>(BombRules.RowOf(building, param, account.Settings));
        PayGems(account, row);
        map.Remove(bombId);
        return row.power;
    }

    static void PayGems(Account account, TplBomb? row)
    {
        if (row is { costNum: > 0 }) account.PayFinance(row.costId, row.costNum, Causes.Bomb);
    }

    // ---- the balloon

    /// <summary>When the balloon that drops bombs comes to a chapter's map.
    /// It leaves the player time to look around first. -1: a story brings it.</summary>
    public static int NextAirship(Account account)
    {
        const int GETTING_TO_KNOW = 15 * 60;
        if (account.Tables.Row<TplStory>(account.Settings.AirshipBombGuide) is { } guide && !account.IsTold(guide.id))
            return -1;
        if (account.Get<Visit>().next == 0) AirshipComesIn(account, GETTING_TO_KNOW);
        return account.Get<Visit>().next;
    }

    public static bool IsAirshipDue(Account account) => Math.Max(NextAirship(account), account.Get<Visit>().next) <= account.Now;

    public static void AirshipComesIn(Account account, int seconds) => account.Get<Visit>().next = account.Now + seconds;

    static int PayDrop(Account account, PlayerMap map, string mapId)
    {
        var drops = account.Settings.AirshipBombIdList;
        string airship = account.Settings.AirshipResourceId;
        var visit = account.Get<Visit>();
        if (map.Objects.FirstOrDefault(item => item.resourceId == airship) is not { } here)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (visit.itemId != here.itemId || visit.mapId != mapId)
        {
            visit.mapId = mapId;
            visit.itemId = here.itemId;
            visit.drops = 0;
        }
        if (visit.drops >= drops.Length) throw new RefusedException(ErrorCodes.NO_MORE);
        var row = account.Need<TplBomb>(drops[visit.drops]);
        PayGems(account, row);
        if (++visit.drops == drops.Length) map.Remove(here.itemId);
        return row.power;
    }

    /// <summary>Removes the balloon from every map where it waits: there is only one, and it is about to come somewhere else.</summary>
    public static void CallAirshipBack(Account account, string airshipId)
    {
        foreach (string mapId in account.Get<PlayerMaps>().maps.Keys.ToArray())
        {
            var map = PlayerMap.Of(account, mapId);
            string[] waiting = [.. map.Changed.Where(item => item.resourceId == airshipId).Select(static item => item.itemId)];
            if (waiting.Length > 0) map.Remove(waiting);
        }
    }

    /// <summary>Removes a balloon that has dropped something already: it doesn't wait until the player comes back.</summary>
    public static void SendAirshipAway(Account account, PlayerMap map, string mapId)
    {
        var visit = account.Get<Visit>();
        if (visit.mapId != mapId || visit.drops == 0) return;
        if (map.Find(visit.itemId) is not null) map.Remove(visit.itemId);
        visit.mapId = "";
        visit.itemId = "";
        visit.drops = 0;
    }
}
