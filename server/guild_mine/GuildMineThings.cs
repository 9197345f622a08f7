namespace Town.Server;

/// <summary>Finds buildings of the guild mine for requests; also has the bowl of milk, which lowers the danger level.</summary>
static class GuildMineThings
{
    /// <summary>Returns the building that a request is about.
    /// Refuses one that isn't on the run's current map, lies in fog or is of another kind.</summary>
    public static (PlayerMap Map, RespCommon.MapItemInfo Item, TplMapBuilding Row) Find(Account account, string mapId,
        string itemId, string logic)
    {
        if (GuildMine.Need(account).MapId != mapId) throw new RefusedException(ErrorCodes.NOT_THERE);
        var found = PlayerMap.Building(account, mapId, itemId, logic);
        return !found.Map.IsInFog(found.Item) ? found : throw new RefusedException(ErrorCodes.TOO_EARLY);
    }

    /// <summary>Lowers the danger level with a bowl of milk, once.</summary>
    [Request<ReqGuildMinePensieve>]
    static RespPensieveData Drink(Account account, string mapId, string itemId)
    {
        var (map, bowl, row) = Find(account, mapId, itemId, QMConfig.LOGIC_TYPE_PENSIEVE);
        if (bowl.status != Construction.UNUSED) throw new RefusedException(ErrorCodes.NOT_THERE);
        bowl.status = Construction.FINISHED;
        map.Change(bowl);
        GuildMine.Stir(account, -account.Need<TplMapBuildingParam>(row.id).value);
        return new() { awakeValue = GuildMine.Need(account).awakeValue };
    }
}
