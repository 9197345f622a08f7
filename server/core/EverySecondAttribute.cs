namespace Town.Server;

/// <summary>Marks a static method that takes an account and is called once a second while the player is online,
/// for everything that happens by itself.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class EverySecondAttribute : Attribute
{
    static readonly Action<Account>[] Steps =
        [.. Handlers.MethodsWith<EverySecondAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())];

    public static void Run(Account account) => account.World.AttemptEach(Steps, account);
}
