/*
 * Prepares a test account with a level, money and a stock of items.
 */
namespace Town.Server;

/// <summary>Accounts for testers who want to build.</summary>
static class PreparedBuilders
{
    [Prepared("builder")]
    static void Builder(Account account)
    {
        account.GrowTo(14);
        // Looks that are unlocked by likes compare their unlockParam with this number.
        account.Figures.getLikeTimes = 12;
        account.Give(QMConfig.ITEM_MONEY, 5000);
        account.Give(QMConfig.ITEM_SUPERMONEY, 200);
        foreach (var item in account.Tables.Sorted<TplItem>())
            if (item.id.ToInt() is > 1000 and < 1600) account.Give(item.id, 20);
        account.Give(account.Settings.BombItemId, 5);
    }
}
