/*
 * Players use, sell and buy items through these requests. Use and Sell name a stack by its gId,
 * which Owned resolves to the item's row and the bag it lies in. Buying either fills up missing
 * ingredients for gems or takes a row of TplGoods, whose type decides whether items, stamina or
 * workers are given.
 */
namespace Town.Server;

/// <summary>Using, selling and buying items.</summary>
static class ItemRequests
{
    [Request<ReqUseItem>]
    static void Use(Account account, string itemGid, int amount)
    {
        var (item, bag) = Owned(account, itemGid, amount);
        // Counted over the whole bag rather than the one stack, because Pay also takes by item id
        // and bag.
        if (account.Count(item.id, bag) < amount) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        // This comes before Pay, so an item that can't be used is refused without being taken.
        if (!account.UseAtOnce(item, amount, QMConfig.CHANGE_TYPE_USE_ITEM)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(item.id, amount, QMConfig.CHANGE_TYPE_USE_ITEM, bag);
        account.Did(Deeds.ConsumeItem, "", item.id, amount);
    }

    [Request<ReqSellItem>]
    static void Sell(Account account, string itemGid, int amount)
    {
        var (item, bag) = Owned(account, itemGid, amount);
        if (item.sellingPrice <= 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(item.id, amount, Causes.SellItem, bag);
        account.ChangeFinance(QMConfig.PRICE_TYPE_MONEY, amount * item.sellingPrice, Causes.SellItem);
    }

    static (TplItem Item, int Bag) Owned(Account account, string gid, int amount)
    {
        // An amount below 1 is refused here for both callers. How many the player has isn't
        // compared; Use does that itself.
        if (amount < 1 || account.Stacks.FirstOrDefault(stack => stack.gId == gid) is not { } stack
                || account.Tables.Row<TplItem>(stack.tplId) is not { } item)
            throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        return (item, stack.position);
    }

    [Request<ReqBuyMissingIngredients>]
    static void BuyMissing(Account account, RespCommon.ItemInfo[] items)
    {
        // Each count must be at least 1, or a negative one would lower the total price of the
        // others.
        if (items.Length == 0 || items.Any(static item => item.count < 1)) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        // GemPrice throws for anything not sold for gems. As the sum is complete before PayFinance
        // runs, one such item refuses the whole purchase with nothing paid.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, items.Sum(item => account.GemPrice(item.itemId, item.count)),
            QMConfig.CHANGE_TYPE_BUY_ITEMS);
        foreach (var item in items) account.Give(item.itemId, item.count, QMConfig.CHANGE_TYPE_BUY_ITEMS);
    }

    [Request<ReqBuyGoods>]
    static RespBuyGoods BuyGoods(Account account, string goodsId, int goodsNum)
    {
        if (goodsNum < 1 || account.Tables.Row<TplGoods>(goodsId) is not { itemNum: > 0 } goods)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        bool fillsUp = goodsId == account.Settings.StaminaFullGoodsId;
        // The refill gives just what is lacking: with 30 of 100 stamina, that is 70. Other goods
        // multiply, so 3 times a pack of 5 gives 15.
        int amount = fillsUp ? Math.Max(0, account.Record.maxStamina - account.Record.stamina) : goods.itemNum * goodsNum;
        // Only a refill can end up at 0 this way, when stamina is already full; it is refused
        // before the price is paid.
        if (amount == 0) throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayFinance(goods.financeType, Prices.Total(goodsNum, goods.financeNum), QMConfig.CHANGE_TYPE_GOODS_BUY);
        if (fillsUp)
        {
            account.Record.fullStaminaCount++; // players who have done so before are offered more
            account.Push(new RespAccountUpdate { fullStaminaCount = account.Record.fullStaminaCount });
        }
        var bought = new RespBuyGoods { itemId = goods.itemId };
        switch (goods.type)
        {
            case QMConfig.GOODS_TYPE_ITEM:
                bought.dropOut = account.Give([goods.itemId], [amount], [QMConfig.MAPITEM_TYPE_ITEM], QMConfig.CHANGE_TYPE_GOODS_BUY);
                break;
            case QMConfig.GOODS_TYPE_STAMINA:
                bought.dropOut = account.Give([""], [amount], [QMConfig.MAPITEM_TYPE_STAMINA], QMConfig.CHANGE_TYPE_GOODS_BUY);
                break;
            case QMConfig.GOODS_TYPE_WORKER:
                // Buying more lengthens the time, not the number of workers: goodsNum multiplies
                // expireTime only.
                account.Hire(goods.itemNum, goods.expireTime * goodsNum);
                bought.worker = new() { workerNum = goods.itemNum, addTime = goods.expireTime * goodsNum };
                break;
            default: throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        }
        return bought;
    }
}
