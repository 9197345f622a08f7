/*
 * Handles the buildings in guild mine maps that offer blessings or change the way ahead. Blessings
 * that were drawn but not chosen are saved with the player, as thanks for statues and lamps and as
 * deals for the profiteer, and a choice is then made by its index in the saved list. A deal runs
 * from Swap to ChooseFromProfiteer, in some cases on to ChooseAgain, and finishes in End, which
 * uses up the building. The mirror draws no blessing: it replaces the map of a coming stage in the
 * current run.
 */
using static Town.QMConfig;

namespace Town.Server;

// Buildings in the guild mine that give or exchange blessings.
public static partial class Blessings
{
    // ---- statues that take gifts, and lamps

    [Request<ReqGuildMineGetBuffForBuild>]
    static RespBuildingBuffData GetThanks(Account account) =>
        new() { list = [.. Of(account).thanks.Where(static offer => offer.buffList.Length > 0)] };

    /// <summary>
    /// Gives the building's own blessing, if its row names one. For a building of the GOD kind it
    /// then goes through all finished ones on the map and makes an offer for those that have none
    /// yet.
    /// </summary>
    static void Thank(Account account, string mapId, string buildingId)
    {
        if (account.Tables.Row<TplMapBuildingParam>(buildingId)?.buffId is { Length: > 0 } own) Give(account, own);
        if (account.Tables.Row<TplMapBuilding>(buildingId)?.logic != LOGIC_TYPE_GUILDMINE_GOD) return;
        var thanks = Of(account).thanks;
        foreach (var light in PlayerMap.Of(account, mapId).BuildingsOf(LOGIC_TYPE_GUILDMINE_GOD)
            .Where(static light => light.IsFinished).ToArray())
        {
            // An offer that was already taken is still in the list, with nothing in it, and so
            // keeps its light from getting a second one.
            if (thanks.Exists(known => known.itemId == light.itemId)) continue;
            var offer = new BuildingBuffData
            {
                mapId = mapId, itemId = light.itemId, buffList = Draw(account, static row => row.quality != GUILDMINE_BUFF_QUALITY_GREEN)
            };
            thanks.Add(offer);
            account.Push(offer);
        }
    }

    /// <summary>
    /// Takes one blessing from a light's offer. The offer is emptied and not removed, because Thank
    /// would otherwise draw a new one for the same light, and GetThanks leaves empty offers out.
    /// </summary>
    [Request<ReqGuildMineSelectBuffForBuild>]
    static void ChooseFromLight(Account account, string mapId, string itemId, int index)
    {
        var offer = Of(account).thanks.Find(offer => offer.mapId == mapId && offer.itemId == itemId)
            ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        Choose(account, offer.buffList, index);
        offer.buffList = [];
    }

    // ---- the profiteer

    [Request<ReqGuildMineGetProfiteerData>]
    static RespProfiteerData GetDeals(Account account) => new() { data = [.. Of(account).deals] };

    /// <summary>
    /// The profiteer takes blessings whose layer is FOREVER and whose row has a type other than
    /// none or indifferent. A blessing without a row fails the pattern and doesn't count.
    /// </summary>
    static bool IsForProfiteer(Account account, GuildMineBuffData buff) =>
        buff.layer == GuildMineBuffRules.FOREVER
        && account.Tables.Row<TplGuildMineBuff>(buff.tplId) is { profiteerType: not ("" or GUILDMINE_BUFFTYPE_INDIFFERENT) };

    /// <summary>Lends a blessing to players who have none that the profiteer would take, once on each map.</summary>
    [Request<ReqGuildMineProfiteerInherentBuff>]
    static void Borrow(Account account)
    {
        var wishes = Of(account);
        // Nothing is refused here: without a run, after an earlier loan or with a fitting blessing
        // in hand, the request simply has no effect.
        if (GuildMine.Of(account) is not { } run || wishes.hasBorrowed || wishes.held.Exists(buff => IsForProfiteer(account, buff))) return;
        // A loan makes sense only while a profiteer on the current map is still unused.
        if (!PlayerMap.Of(account, run.MapId).BuildingsOf(LOGIC_TYPE_PROFITEER).Any(static item => item.status == Construction.UNUSED))
            return;
        if (account.Tables.Sorted<TplGuildMineBuff>().FirstOrDefault(static row => row.profiteerType == GUILDMINE_BUFFTYPE_INHERENT)
                is not { } loan)
            return;
        wishes.hasBorrowed = true;
        Give(account, loan.id);
    }

    /// <summary>
    /// Pays with a blessing and opens a deal with a new selection. The building isn't used up yet:
    /// that waits for End, so the player can still choose later.
    /// </summary>
    [Request<ReqGuildMineProfiteerCostBuff>]
    static ProfiteerData Swap(Account account, string mapId, string itemId, string costBuffId)
    {
        Ready(account, mapId, itemId, LOGIC_TYPE_PROFITEER);
        var wishes = Of(account);
        // As the building stays unused during a deal, this check is what stops a second payment at
        // it.
        if (wishes.deals.Exists(deal => deal.itemId == itemId)) throw new RefusedException(ErrorCodes.NO_MORE);
        if (!wishes.held.Exists(buff => buff.tplId == costBuffId && IsForProfiteer(account, buff)))
            throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        // The price is taken after the checks above, so a request that they refuse costs nothing.
        TakeAway(account, costBuffId);
        // The blessing just paid can't come back in the selection. The empty selectBuffId marks a
        // deal that waits for its first choice.
        var deal = new ProfiteerData
        {
            mapId = mapId, itemId = itemId, costBuffId = costBuffId,
            buffList = Draw(account, row => row.quality != GUILDMINE_BUFF_QUALITY_GREEN && row.id != costBuffId), selectBuffId = ""
        };
        wishes.deals.Add(deal);
        return deal;
    }

    /// <summary>
    /// Finds a deal at the wanted step: an empty selectBuffId means the first choice is open,
    /// anything else that the second is. A request for the wrong step is refused as if there were
    /// no deal.
    /// </summary>
    static ProfiteerData DealOf(Account account, string mapId, string itemId, bool isSecond) =>
        Of(account).deals.Find(deal => deal.mapId == mapId && deal.itemId == itemId && (deal.selectBuffId != "") == isSecond)
        ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Takes one of the blessings that the profiteer offers. For something that he wants badly, he gives two.</summary>
    [Request<ReqGuildMineProfiteerSelBuff>]
    static ProfiteerData ChooseFromProfiteer(Account account, string mapId, string itemId, int index)
    {
        var deal = DealOf(account, mapId, itemId, isSecond: false);
        Choose(account, deal.buffList, index);
        // Must be read before the next selection replaces the list, as the index belongs to the
        // old one.
        deal.selectBuffId = deal.buffList[index].tplId;
        bool isGreedy = account.Need<TplGuildMineBuff>(deal.costBuffId).profiteerType == GUILDMINE_BUFFTYPE_GREEDY;
        // If A was paid and B chosen, the second selection has neither A nor B. Unlike the first
        // one, it may contain green blessings.
        deal.buffList = isGreedy ? Draw(account, row => row.id != deal.costBuffId && row.id != deal.selectBuffId) : [];
        // Without a second selection the deal is finished, and the answer carries an empty list.
        if (!isGreedy) End(account, deal);
        return deal;
    }

    [Request<ReqGuildMineProfiteerSecondSelBuff>]
    static void ChooseAgain(Account account, string mapId, string itemId, int index)
    {
        var deal = DealOf(account, mapId, itemId, isSecond: true);
        Choose(account, deal.buffList, index);
        End(account, deal);
    }

    /// <summary>
    /// Closes a deal after its last choice, and only now uses up the profiteer's building.
    /// </summary>
    static void End(Account account, ProfiteerData deal)
    {
        Of(account).deals.Remove(deal);
        var (map, item) = Ready(account, deal.mapId, deal.itemId, LOGIC_TYPE_PROFITEER);
        Use(map, item);
    }

    // ---- the mirror

    /// <summary>Uses the mirror: one of the next stages gets a different map.</summary>
    [Request<ReqGuildMineMagicMirror>]
    static GuildMineMapList Wipe(Account account, string mapId, string itemId, string stageId)
    {
        var (map, mirror) = Ready(account, mapId, itemId, LOGIC_TYPE_MIGICMIRROE);
        var run = GuildMine.Need(account);
        // The stage must directly follow the current one and must not be among the run's empty
        // ones.
        if (!account.Need<TplGuildMineMapStage>(run.stageId).nextIds.Contains(stageId) || run.empty.Contains(stageId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The present map is left out, so the exchange can't draw the same one again.
        string[] others = [.. account.Tables.Rows<TplGuildMineMap>().Keys.Where(id => id != run.maps[stageId])];
        run.maps[stageId] = others[account.World.Dice().Next(others.Length)];
        run.seen.Add(stageId);
        // Sent after both changes to the run, so that it can tell of the new map.
        GuildMineWays.TellMaps(account);
        Use(map, mirror);
        return new() { stageId = stageId, mapId = run.maps[stageId] };
    }

    /// <summary>Where no stage follows, the mirrors of a map are already used: there is nothing to exchange.</summary>
    internal static void WipeLastMirrors(Account account, PlayerMap map)
    {
        // With no next stage, Wipe would refuse whatever stage is named, so a mirror here could
        // never be used by the player.
        if (account.Need<TplGuildMineMapStage>(GuildMine.Need(account).stageId).nextIds is not []) return;
        foreach (var mirror in map.BuildingsOf(LOGIC_TYPE_MIGICMIRROE).ToArray()) Use(map, mirror);
    }
}
