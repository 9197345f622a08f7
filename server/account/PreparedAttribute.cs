using System.Reflection;

namespace Town.Server;

/// <summary>
/// Marks a method that fits out new accounts whose ticket is this name, so that testers start in the middle of the game. Several
/// methods may share a name. Their order means nothing, so a method that needs another one calls it. It takes the account and, optionally,
/// the number behind the "#" of the ticket. The id of an event works without a method: the account gets the level for it, and the event
/// begins.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PreparedAttribute(string ticket) : Attribute
{
    /// <summary>What features give to every account.</summary>
    const string NEW = "new";

    /// <summary>For accounts that start in the middle: all stories have been told and the first tasks done,
    /// or else maps and buttons would be locked.</summary>
    const string TOLD = "told";

    static readonly ILookup<string, Action<Account, int>> Steps = Handlers.MethodsWith<PreparedAttribute>()
        .ToLookup(static found => found.Attribute.Ticket, static found => StepOf(found.Method));

    public string Ticket => ticket;

    public static void Prepare(Account account, string ticket)
    {
        string name = ticket.Split('#')[0];
        int number = ticket.Split('#') is [_, var behind] ? behind.ToInt() : 0;
        var act = Steps.Contains(name) ? null : account.Tables.Row<TplAct>(name);
        string[] parts = name == TOLD || act is not null ? [NEW, TOLD] : name == NEW || !Steps.Contains(name) ? [NEW] : [NEW, TOLD, name];
        PreparedAccounts.New(account);
        foreach (string part in parts)
            foreach (var step in Steps[part]) step(account, number);
        if (act is null) return;
        account.GrowTo(act.act.minLevel);
        if (act.duration > 0) account.BeginAct(act.id); // events that belong to a map are always on
    }

    static Action<Account, int> StepOf(MethodInfo method)
    {
        if (method.GetParameters().Length == 2) return method.CreateDelegate<Action<Account, int>>();
        var step = method.CreateDelegate<Action<Account>>();
        return (account, _) => step(account);
    }
}
