namespace Town.Server;

/// <summary>
/// Marks a static method that sells something for real money. It takes the account, the goods that were paid for and the words of the
/// purchase behind its kind: "PayTimeLimit|offer|pack" gives [offer, pack]. It refuses what doesn't fit together, isn't on offer or is sold
/// out, changes nothing yet, and returns what hands the thing over. Then the player sees it in a window.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SaleAttribute(string kind) : Attribute
{
    static readonly Dictionary<string, Func<Account, TplPayGoods, string[], Func<RespCommon.RewardsInfo?>>> Sales = Handlers.MethodsWith<SaleAttribute>()
        .ToDictionary(static found => found.Attribute.Kind, static found => found.Method.CreateDelegate<Func<Account, TplPayGoods, string[], Func<RespCommon.RewardsInfo?>>>());

    public string Kind => kind;

    /// <summary>Refuses, or gives what hands it over.</summary>
    internal static Func<RespCommon.RewardsInfo?> Check(Account account, string goodsId, string purchase)
    {
        string[] words = purchase.Split('|');
        return Sales.TryGetValue(words[0], out var sale) ? sale(account, account.Need<TplPayGoods>(goodsId), words[1..]) : throw new RefusedException(ErrorCodes.NOT_THERE);
    }
}
