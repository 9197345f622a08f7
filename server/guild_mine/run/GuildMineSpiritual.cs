/*
 * Checks the goods against the season's list and the run's own count against its limit, then takes
 * the price, counts the purchase and gives the energy.
 */
namespace Town.Server;

/// <summary>Sells energy (hush) for gems, a few times in each run.</summary>
static class GuildMineSpiritual
{
    [Request<ReqGuildMineBuySpiritual>]
    static GuildMineBuySpiritual Buy(Account account, string tplId)
    {
        var run = GuildMine.Need(account);
        if (GuildMine.Season(account) is not { } season || !season.buySpiritualGoodsIds.Contains(tplId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // With a limit of 3, counts 0 to 2 pass and the fourth purchase is refused.
        if (run.buySpiritualTimes >= season.buySpiritualTimes) throw new RefusedException(ErrorCodes.NOT_TODAY);
        var goods = account.Need<TplGoods>(tplId);
        // Paid first: if this throws, nothing is counted or given.
        account.PayFinance(goods.financeType, Prices.Total(1, goods.financeNum), Causes.GuildMineBuySpiritual);
        run.buySpiritualTimes++;
        return new()
        {
            buySpiritualTimes = run.buySpiritualTimes,
            rewards = account.Give([QMConfig.ITEM_SPIRITUAL], [goods.itemNum], [QMConfig.MAPITEM_TYPE_ITEM], Causes.GuildMineBuySpiritual)
        };
    }
}
