/*
 * Sells the goods of the current season's library and counts for each player how often they bought
 * what. Buy checks the season, the locks and the limit, then takes the price, and only after that
 * counts the purchase and hands over the goods. The counts belong to one scheduleId; both requests
 * reach them through Times, which starts them afresh when the id has changed.
 */
using static Town.RespCommon;

namespace Town.Server;

/// <summary>The shop that takes the tokens of the guild contest.
/// Of each thing a player can only buy a certain number in a season.</summary>
static class GuildActShop
{
    [Kept("Town.Server.RegattaStall+Bought")]
    sealed class Bought
    {
        public string scheduleId = "";
        public Dictionary<string, int> times = [];
    }

    static Dictionary<string, int> Times(Account account, GuildAct.Moment now)
    {
        var bought = account.Get<Bought>();
        if (bought.scheduleId != now.Run.scheduleId)
        {
            bought.scheduleId = now.Run.scheduleId;
            bought.times = [];
        }
        // This is the kept dictionary itself, so Buy changes the stored counts by writing to it.
        return bought.times;
    }

    [Request<ReqGuildGetShopData>]
    static RespCommonGetData<RespGuildActShopData> GetGoods(Account account) => new()
    {
        data = GuildAct.At(account) is { } now
            ? [.. Times(account, now).Select(static entry => new RespGuildActShopData { goodsId = entry.Key, buyTimes = entry.Value })]
            : []
    };

    [Request<ReqGuildBuyShopItem>]
    static RespGuildBuyShopItem Buy(Account account, string goodsId)
    {
        var goods = account.Need<TplGuildGoods>(goodsId);
        if (GuildAct.At(account) is not { } now || goods.libId != now.Season.goodsLibId) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Without a guild the guild level counts as 0, which leaves only goods that ask for none.
        bool isLocked = goods.level > account.Record.level || goods.guildLevel > (account.Guild?.Sign.level ?? 0)
            || (goods.buildId != "" && !PlayerMap.Home(account).Has(goods.buildId));
        if (isLocked) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var times = Times(account, now);
        int before = times.GetValueOrDefault(goodsId);
        // A negative count means no limit. With count = 2, purchases pass at before = 0 and 1, and
        // the third is refused.
        if (goods.count >= 0 && before >= goods.count) throw new RefusedException(ErrorCodes.NOT_TODAY);
        account.Pay(account.Settings.GuildGoodsItemId, goods.cost, Causes.GuildBuyShopItem);
        times[goodsId] = before + 1;
        return new()
        {
            buyTimes = before + 1, rewards = account.Give([goods.rewardId], [goods.rewardNum], [goods.rewardType], Causes.GuildBuyShopItem)
        };
    }
}
