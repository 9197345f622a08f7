using Town.Server;

namespace Town.Tests;

static class Prizes
{
    const string TEA = "1504";

    /// <summary>How much of a prize an account has: money, gems or items. Tea is drunk at once, so it is counted in tens of pep.</summary>
    public static int Owns(this Account account, string id) =>
        id is QMConfig.PRICE_TYPE_MONEY or QMConfig.PRICE_TYPE_SUPERMONEY ? account.Finance(id)
            : id == TEA ? account.Record.stamina / 10
            : account.Count(id);

    /// <summary>How much of a prize a row of the tables promises.</summary>
    public static int Brings(this WithRewards row, string id) => row.Rewards.Single(prize => prize.Id == id).Count;

    /// <summary>How much of a prize a drop list holds every time.</summary>
    public static int PrizeIn(this Account account, string list, string id) =>
        account.Tables.Sorted<TplDropList>().Single(row => row.dropListId == list && row.itemId == id).minCount;
}
