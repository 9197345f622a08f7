namespace Town.Server;

/// <summary>An account with a full bag, for testers: "rich".</summary>
static class PreparedBags
{
    [Prepared("rich")]
    static void Rich(Account account)
    {
        account.Record.level = 10;
        account.Record.maxStamina = account.Record.stamina = account.Tables.Row<TplAccountLevel>(10)?.maxStamina ?? 50;
        account.Record.staminaPotVal = 12;
        account.Give("1", 500);
        account.Give("2", 5000);
        int count = 1;
        foreach (var item in account.Tables.Sorted<TplItem>())
            if (item.autoUse != 1) account.Give(item.id, count = count * 7 % 113);
        foreach (string wonder in (string[])["1830", "1831", "1832", "1833", "1834", "1835", "1836", "1840"]) account.Give(wonder, 1);
        account.AddPrize(QMConfig.MAPITEM_TYPE_BUILD, "2020019", 1);
        account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, "1308", 3);
        account.AddPrize(QMConfig.MAPITEM_TYPE_FINANCE, QMConfig.PRICE_TYPE_SUPERMONEY, 5);
        account.AddPrize(QMConfig.MAPITEM_TYPE_ITEM, "1405", 2, prizeType: QMConfig.PRIZE_TYPE_GIFT);
    }
}
