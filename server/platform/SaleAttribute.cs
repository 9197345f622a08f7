namespace Town.Server;

/// <summary>
/// Marks a static method that sells something for real money. It takes the account, the goods that were paid for and the words of the
/// purchase behind its kind: "PayTimeLimit|offer|pack" gives [offer, pack]. It refuses what doesn't fit together, isn't on offer or is sold
/// out, changes nothing yet, and returns a function that hands over the goods. What that function returns is shown to the player.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SaleAttribute(string kind, string? shownAs = null) : Attribute
{
    static readonly Dictionary<string, Func<Account, TplPayGoods, string[], Func<RespCommon.RewardsInfo?>>> Sales =
        Handlers.MethodsWith<SaleAttribute>().ToDictionary(static found => found.Attribute.Kind,
            static found => found.Method.CreateDelegate<Func<Account, TplPayGoods, string[], Func<RespCommon.RewardsInfo?>>>());

    static readonly Dictionary<string, string> Events = Handlers.MethodsWith<SaleAttribute>()
        .ToDictionary(static found => found.Attribute.Kind, static found => found.Attribute.Event);

    public string Kind => kind;

    /// <summary>What the client calls the sale when the goods come. Some have another name then, such as
    /// <see cref="Causes.BuyPiggyBank"/>.</summary>
    public string Event => shownAs ?? kind;

    internal static string EventOf(string purchase) => Events[purchase.Split('|')[0]];

    /// <summary>Refuses a purchase, or returns the function that hands over the goods.</summary>
    public static Func<RespCommon.RewardsInfo?> Check(Account account, string goodsId, string purchase)
    {
        string[] words = purchase.Split('|');
        return Sales.TryGetValue(words[0], out var sale)
            ? sale(account, account.Need<TplPayGoods>(goodsId), words[1..])
            : throw new RefusedException(ErrorCodes.IMPOSSIBLE);
    }
}
