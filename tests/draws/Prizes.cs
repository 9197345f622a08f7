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
}
