using Town.Server;

namespace Town.Tests;

static class Wealth
{
    /// <summary>What sets are made of can't be sold, and a full one is worth that much.</summary>
    const int PIECE = 200;

    /// <summary>All that a player owns, in gold: an exchange may cost something, but never bring more than it takes.</summary>
    public static int Worth(this Account account)
    {
        lock (account.World.Lock)
            return account.Finance(QMConfig.PRICE_TYPE_MONEY) + 50 * account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY)
                + 3 * account.Record.stamina
                + account.Stacks.Sum(stack => stack.stack * (account.Tables.Row<TplItem>(stack.tplId) is { category: not "collection" } item
                    ? Math.Max(1, item.sellingPrice)
                    : PIECE))
                + account.Stocks.Sum(stock =>
                    stock.amount * Math.Max(1, account.Tables.Row<TplMapBuilding>(stock.buildingId)?.salePrice ?? 1));
    }
}
