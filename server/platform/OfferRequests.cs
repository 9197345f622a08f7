using static Town.RespPayTimeLimit;

namespace Town.Server;

/// <summary>Packs that are on offer for a few days: a choice of two, a chain, single ones. Each is sold once,
/// and only to players who know the town already.</summary>
static class OfferRequests
{
    const string FOR_GEMS = Causes.PayTimeLimitBySuperMoney, FOR_MONEY = Causes.PayTimeLimit;

    [Kept("Town.Server.OfferRequests+Offers")]
    sealed class Offers
    {
        /// <summary>What was bought of each offer, a chain's free step too.</summary>
        public Dictionary<string, List<string>> bought = [];

        /// <summary>The offers that the client knows to be running.</summary>
        public List<string> told = [];

        /// <summary>For testers: from when on all offers run, whatever the calendar says.</summary>
        public int begun;
    }

    [Prepared("offers")]
    static void WithOffers(Account account)
    {
        account.Record.level = 12;
        account.Record.stamina = 3;
        AdChestRequests.PutDown(account);
        BeginAll(account);
        account.BeginAct("sale");
        account.Give(QMConfig.ITEM_SUPERMONEY, 60);
    }

    /// <summary>For prepared accounts: begins all offers now.</summary>
    internal static void BeginAll(Account account) => account.Get<Offers>().begun = account.Now;

    /// <summary>The run of an offer at this moment; null while it rests, or when nothing of it is left.</summary>
    static RespPayTimeLimit.Info? Find(Account account, TplPayOffer row)
    {
        var offers = account.Get<Offers>();
        int first = offers.begun > 0 ? offers.begun : account.World.MidnightOf(row.firstDay), cycle = (row.days + row.pause) * DAY;
        if (account.Record.level < row.minLevel || row.days <= 0 || account.Now < first) return null;
        int start = first + (account.Now - first) / cycle * cycle, end = start + row.days * DAY;
        string schedule = $"{row.id}-{start}";
        var bought = offers.bought.GetValueOrDefault(schedule) ?? [];
        if (account.Now >= end || bought.Count >= (row.type == CHAIN ? STEPS : row.tplIds.Length)) return null;
        return new()
        {
            scheduleId = schedule, tplIds = row.tplIds, buyIds = [.. bought], startTime = $"{start}", endTime = $"{end}", status = RUNNING,
            title = row.title, type = row.type, imgBundleName = row.icon[0], icon = row.icon[1], uiPrefab = "",
            continuityIdx = row.type == CHAIN ? bought.Count : 0, finishItemId = row.finishItemId, pictureSuffix = row.pictureSuffix,
            isGuildMine = row.isGuildMine
        };
    }

    static IEnumerable<RespPayTimeLimit.Info> Running(Account account) =>
        account.Tables.Sorted<TplPayOffer>().Select(row => Find(account, row)).OfType<RespPayTimeLimit.Info>();

    static RespPayTimeLimit.Info Need(Account account, string scheduleId) =>
        Running(account).FirstOrDefault(offer => offer.scheduleId == scheduleId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Returns a pack of an offer. Refuses one that can't be bought now: in a chain that is all but the next step.</summary>
    static TplPayTimeLimit Pack(Account account, RespPayTimeLimit.Info offer, string tplId)
    {
        bool isDue = offer.type == CHAIN
            ? offer.continuityIdx != FREE_STEP
                && offer.tplIds.ElementAtOrDefault(Math.Max(0, offer.continuityIdx - 1)) == tplId
            : offer.tplIds.Contains(tplId) && !offer.buyIds!.Contains(tplId);
        return isDue ? account.Need<TplPayTimeLimit>(tplId) : throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    /// <summary>Notes a purchase and tells the client what is left. That includes a chain's last step, whose end is worth seeing.</summary>
    static void Note(Account account, RespPayTimeLimit.Info offer, string step)
    {
        var bought = account.Get<Offers>().bought;
        var steps = bought.GetOrAdd(offer.scheduleId);
        steps.Add(step);
        offer.buyIds = [.. steps];
        offer.continuityIdx = offer.type == CHAIN ? steps.Count : 0;
        if (offer.type != CHAIN && steps.Count >= offer.tplIds.Length) offer.status = OVER;
        if (offer.type == CHAIN && steps.Count >= STEPS) account.Give(offer.finishItemId!, 1, FOR_MONEY);
        account.Push(new RespPayTimeLimit.InfoData { data = offer });
    }

    [Request<ReqGetPayTimeLimitData>]
    static RespPayTimeLimit.InfoList GetAll(Account account)
    {
        RespPayTimeLimit.Info[] running = [.. Running(account)];
        account.Get<Offers>().told = [.. running.Select(static offer => offer.scheduleId)];
        return new() { data = running };
    }

    /// <summary>Tells the client at once when an offer begins or ends.</summary>
    [EverySecond]
    static void Turn(Account account)
    {
        var told = account.Get<Offers>().told;
        var running = Running(account).ToList();
        foreach (string over in told.Where(schedule => !running.Exists(offer => offer.scheduleId == schedule)).ToArray())
        {
            told.Remove(over);
            bool isChain = account.Tables.Row<TplPayOffer>(over[..over.LastIndexOf('-')])?.type == CHAIN;
            // The client ends a finished chain by itself.
            if (isChain && account.Get<Offers>().bought.GetValueOrDefault(over)?.Count >= STEPS) continue;
            account.Push(new RespPayTimeLimit.InfoData
            {
                data = new() { scheduleId = over, tplIds = [], status = OVER, endTime = $"{account.Now}", type = isChain ? CHAIN : "" }
            });
        }
        foreach (var offer in running.Where(offer => !told.Contains(offer.scheduleId)))
        {
            told.Add(offer.scheduleId);
            account.Push(new RespPayTimeLimit.InfoData { data = offer });
        }
    }

    /// <summary>Reports that the player is looking at an offer. Only a shop with real money would want to know.</summary>
    [Request<ReqOpenPayTimeLimitInterface>]
    static void Look(Account account, string scheduleId, string[] tplIds) { }

    [Sale(Purchases.OFFER)]
    static Func<RespCommon.RewardsInfo?> Sell(Account account, TplPayGoods goods, string[] words)
    {
        if (words is not [var schedule, var tplId]) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var offer = Need(account, schedule);
        var pack = Pack(account, offer, tplId);
        if (pack.payGoodsId != goods.id) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        return () =>
        {
            var rewards = account.Give(pack, FOR_MONEY);
            Note(account, offer, tplId);
            return rewards;
        };
    }

    [Request<ReqBuyPayTimeLimitSuperMoneyGift>]
    static RespGetCommonReward BuyForGems(Account account, string scheduleId, string tplId)
    {
        var offer = Need(account, scheduleId);
        var pack = Pack(account, offer, tplId);
        if (pack is not { payGoodsId: "", superMoney: > 0 }) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, pack.superMoney, FOR_GEMS);
        var rewards = account.Give(pack, FOR_GEMS);
        Note(account, offer, tplId);
        return new() { rewards = rewards };
    }

    [Request<ReqGetPayContinuityFreeReward>]
    static RespCommon.RespPayContinuityReward TakeFreeStep(Account account, string scheduleId)
    {
        var offer = Need(account, scheduleId);
        if (offer is not { type: CHAIN, continuityIdx: FREE_STEP }) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var pack = account.Need<TplPayTimeLimit>(offer.tplIds[0]);
        var rewards = account.Give(pack.freeRewardIds, pack.freeRewardNums, pack.freeRewardTypes, FOR_MONEY);
        Note(account, offer, "free");
        return new() { rewards = rewards, continuityIdx = offer.continuityIdx };
    }
}
