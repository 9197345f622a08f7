namespace Town.Server;

/// <summary>Marks a static method that takes an account and is called once a second while the player is online,
/// for everything that happens by itself.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class EverySecondAttribute : Attribute
{
    /// <summary>What was done in the last second is reported first. At midnight it still counts for the old day.</summary>
    static readonly Action<Account>[] Steps =
    [
        FigureDeeds.Report,
        .. Handlers.MethodsWith<EverySecondAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())
    ];

    public static void Run(Account account) => account.World.Ledger.AttemptEach(Steps, account);
}
