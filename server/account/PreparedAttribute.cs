using System.Reflection;

namespace Town.Server;

/// <summary>
/// Marks a method that fits out new accounts whose ticket begins with this name, so that testers start in the middle of the game. Several
/// may share a name; those of other classes come in no certain order, so who builds on one calls it. It takes the account and, if it likes,
/// the number behind the "#" of the ticket. The id of an event needs no method: it begins, for somebody who is old enough.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PreparedAttribute(string ticket) : Attribute
{
    /// <summary>Everybody begins like this.</summary>
    const string NEW = "new";

    /// <summary>Who starts in the middle has heard all stories and done the first tasks:
    /// otherwise maps and buttons would be shut.</summary>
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
        foreach (string part in parts)
            foreach (var step in Steps[part]) step(account, number);
        if (act is null) return;
        account.GrowTo(act.act.minLevel);
        if (act.duration > 0) account.BeginAct(act.id); // what belongs to a map always goes on
    }

    static Action<Account, int> StepOf(MethodInfo method)
    {
        if (method.GetParameters().Length == 2) return method.CreateDelegate<Action<Account, int>>();
        var step = method.CreateDelegate<Action<Account>>();
        return (account, _) => step(account);
    }
}
