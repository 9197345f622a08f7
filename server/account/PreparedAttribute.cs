namespace Town.Server;

/// <summary>Marks a method that fits out new accounts whose ticket begins with this name, so that testers start in the middle of the game. Several may share a name.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PreparedAttribute(string ticket) : Attribute
{
    static readonly ILookup<string, Action<Account>> Steps = Handlers.MethodsWith<PreparedAttribute>()
        .ToLookup(static found => found.Attribute.Ticket, static found => found.Method.CreateDelegate<Action<Account>>());

    public string Ticket => ticket;

    public static void Prepare(Account account, string ticket)
    {
        foreach (var step in Steps["new"]) step(account);
        if (ticket == "new") return;
        foreach (var step in Steps[ticket]) step(account);
    }
}
