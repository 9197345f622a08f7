/*
 * Keeps, for each account, the levels of its trades, and turns them into the buffs that TradeBuff
 * answers with. Learn and LearnForEvent check whether the trade is open to the player, then share
 * Raise, which checks the limits, takes the payment and counts the level up. The totals aren't
 * kept but worked out anew from levels and tables by TownBuffs and EventBuffs, as buff, then key,
 * then amount. The client is sent them after each change.
 */
namespace Town.Server;

/// <summary>The levels of a player's trades, which are upgrades for kinds of workshops, ships and hunts, and what they add.</summary>
public static class IndustryRequests
{
    [Kept("Town.Server.TradeRequests+Learned")]
    sealed class Learned
    {
        public Dictionary<string, RespCommon.IndustryData> town = [];

        /// <summary>The trades on event maps, by map and building.</summary>
        public Dictionary<string, MapIndustryData> events = [];
    }

    extension(Account account)
    {
        /// <summary>How much the trades help: per cent, places or levels. 0: not at all.</summary>
        /// <param name="buff">Such as "time", "queue" or "money".</param>
        /// <param name="key">The building; for "money" and "exp" <see cref="IndustryRules.KeyOf"/> of the good.</param>
        public int TradeBuff(string buff, string mapId, string key)
        {
            // A map that has no row, or isn't of the home type, counts as an event map, where the
            // key needs the map's id as well, just as EventBuffs writes it. An unknown buff or key
            // ends as 0.
            bool isTown = account.Tables.Row<TplMap>(mapId) is { type: QMConfig.MAP_TYPE_HOME };
            return (isTown ? TownBuffs(account) : EventBuffs(account)).GetValueOrDefault(buff)
                ?.GetValueOrDefault(isTown ? key : ObjectKey.Of(mapId, key)) ?? 0;
        }
    }

    [Request<ReqGetIndustryList>]
    static RespIndustry.RespGetIndustryList List(Account account) =>
        new() { list = [.. account.Get<Learned>().town.Values], buffs = new() { buffs = TownBuffs(account) } };

    [Request<ReqGetActivityMapIndustryList>]
    static RespMapIndustryData ListOfEvents(Account account) =>
        new() { list = [.. account.Get<Learned>().events.Values], buffs = new() { buffs = EventBuffs(account) } };

    [Request<ReqUpgradeIndustry>]
    static void Learn(Account account, string tplId, string buffType, bool autoBuy)
    {
        var row = account.Need<TplIndustry>(tplId);
        // The school has to stand in the home town even if the trade belongs to another building.
        // A school without unlock levels gives 0 here and bars nobody.
        if (!PlayerMap.Home(account).Has(IndustryRules.SCHOOL) || !IsOpen(account, row)
                || account.Record.level < account.Need<TplMapBuilding>(IndustryRules.SCHOOL).unlockLevel.FirstOrDefault())
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        var town = account.Get<Learned>().town;
        var trade = town.GetOrAdd(tplId, static id => new() { tplId = id });
        Raise(account, trade, row.buffList, row.buffMaxLevel, row.buffRequireDictId, row.costDictId, buffType, autoBuy);
        account.Push(new RespCommon.IndustryBuffs { buffs = TownBuffs(account) });
    }

    [Request<ReqUpgradeActivityMapIndustry>]
    static void LearnForEvent(Account account, string mapId, string buildingId, string buffType, bool autoBuy)
    {
        var row = account.Need<TplMapIndustry>(buildingId);
        if (!PlayerMap.Of(account, mapId).Has(buildingId)) throw new RefusedException(ErrorCodes.NOT_THERE);
        var events = account.Get<Learned>().events;
        var trade = events.GetOrAdd(ObjectKey.Of(mapId, buildingId), _ => new() { mapId = mapId, buildingId = buildingId });
        // This table holds the ids of the needs as numbers, while Raise looks rows up by text.
        Raise(account, trade, row.buffList, row.buffMaxLevel, [.. row.buffRequireDictId.Select(static id => $"{id}")],
            row.costDictId, buffType, autoBuy);
        TellEventBuffs(account);
    }

    /// <summary>Forgets what was learned on an event's map, as the map starts over.</summary>
    public static void Forget(Account account, string mapId)
    {
        var events = account.Get<Learned>().events;
        // The matches are copied first, so that nothing is removed from the dictionary while it is
        // being read.
        foreach (var (key, _) in events.Where(trade => trade.Value.mapId == mapId).ToArray()) events.Remove(key);
        TellEventBuffs(account);
    }

    static void TellEventBuffs(Account account) => account.Push(new MapIndustryBuff { buffs = EventBuffs(account) });

    static bool IsOpen(Account account, TplIndustry row) => IndustryRules.IsOpen(row, account.Record.level, PlayerMap.Home(account).Has,
        freighter => Freighters.Owns(account, freighter), area => HuntingHouse.IsAreaOpen(account, area));

    /// <summary>
    /// The arrays run side by side: the place of the buff in buffs also finds its highest level in
    /// most and its demand in needs.
    /// </summary>
    static void Raise(Account account, object trade, string[] buffs, int[] most, string[] needs, string costs, string buff, bool autoBuy)
    {
        int index = Array.IndexOf(buffs, buff), level = index < 0 ? 0 : IndustryRules.LevelOf(trade, buff),
            total = IndustryRules.LevelOf(trade, "totalLevel");
        if (index < 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The buff's own level is held against its limit, but the price follows the level of the
        // whole trade: at a total of 7 the cost of step 8 is due, whichever buff is raised. A
        // missing step ends the trade just as the limit does.
        if (level >= most[index] || account.Tables.Part<TplIndustryLevel>(costs, total + 1, per: 1000) is not { } cost)
            throw new RefusedException(ErrorCodes.NO_MORE);
        // Going from level 2 to 3 looks up the number for 3, which the total has to reach. Without
        // a row for it nothing is demanded.
        if (total < (account.Tables.Row<TplNumber>(needs.ElementAtOrDefault(index))?.GetValueInRange($"{level + 1}") ?? 0))
            throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        // Paying comes after all the checks, so that a refused upgrade costs nothing.
        account.PayAll(cost.costItemIds, cost.costNums, Causes.UpgradeIndustry, autoBuy);
        IndustryRules.Raise(trade, buff);
    }

    // ---- what all levels together give

    static Dictionary<string, Dictionary<string, int>> TownBuffs(Account account)
    {
        var buffs = new Dictionary<string, Dictionary<string, int>>();
        foreach (var trade in account.Get<Learned>().town.Values)
            if (account.Tables.Row<TplIndustry>(trade.tplId) is { } row)
                Add(buffs, trade, row.buffList, row.buffVal, buff => WhomItHelps(account, row, buff));
        return buffs;
    }

    static Dictionary<string, Dictionary<string, int>> EventBuffs(Account account)
    {
        var buffs = new Dictionary<string, Dictionary<string, int>>();
        foreach (var trade in account.Get<Learned>().events.Values)
            if (account.Tables.Row<TplMapIndustry>(trade.buildingId) is { } row)
                Add(buffs, trade, row.buffList, row.buffVal, _ => [ObjectKey.Of(trade.mapId, trade.buildingId)]);
        return buffs;
    }

    /// <summary>
    /// Adds one trade's share to the totals. Each kind is paired with its value per level: 5 at
    /// level 3 adds 15, and if another workshop that makes the same good adds 10, the good has 25.
    /// The keys must not repeat within one call, or the share would count twice; hence the Distinct
    /// in WhomItHelps.
    /// </summary>
    static void Add(Dictionary<string, Dictionary<string, int>> buffs, object trade, string[] kinds, int[] each,
        Func<string, IEnumerable<string>> keysOf)
    {
        foreach (var (kind, value) in kinds.Zip(each))
        {
            int total = value * IndustryRules.LevelOf(trade, kind);
            // Leaves before the kind is entered, so that buffs nobody has learned don't appear in
            // what the client gets.
            if (total == 0) continue;
            var byKey = buffs.GetOrAdd(kind);
            foreach (string key in keysOf(kind)) byKey[key] = byKey.GetValueOrDefault(key) + total;
        }
    }

    /// <summary>What a buff helps: better prices help all goods that a workshop makes, other buffs the workshop itself.</summary>
    static IEnumerable<string> WhomItHelps(Account account, TplIndustry row, string buff) =>
        buff is not ("money" or "exp")
            ? [row.buildingId != "" ? row.buildingId : row.unlockParam]
            : (account.Tables.Row<TplMapBuilding>(row.buildingId)?.composeItemIds ?? []).Distinct()
                .Select(static good => IndustryRules.KeyOf(good, QMConfig.MAPITEM_TYPE_ITEM));
}
