using Town.Server;

namespace Town.Tests;

static class Wealth
{
    /// <summary>The value of a piece of a set: pieces can't be sold, but a full set brings that much.</summary>
    const int PIECE = 200;

    /// <summary>The value of all that a player owns, in gold. An exchange may lower it, but must never raise it.</summary>
    public static int Worth(this Account account) =>
        account.Finance(QMConfig.PRICE_TYPE_MONEY) + 50 * account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY)
            + 3 * account.Record.stamina
            + account.Stacks.Sum(stack => stack.stack * (account.Tables.Row<TplItem>(stack.tplId) is { category: not "collection" } item
                ? Math.Max(1, item.sellingPrice)
                : PIECE))
            + account.StoredBuildings.Sum(stock =>
                stock.amount * Math.Max(1, account.Tables.Row<TplMapBuilding>(stock.buildingId)?.salePrice ?? 1));
}
