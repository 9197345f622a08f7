namespace Town.Server;

/// <summary>Marks a static method that takes an account and is called once a second while its player is there: for all that happens by itself.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class EverySecondAttribute : Attribute
{
    static readonly Action<Account>[] Steps = [.. Handlers.MethodsWith<EverySecondAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())];

    /// <summary>A feature that fails is logged and stops no other.</summary>
    public static void Run(Account account)
    {
        foreach (var step in Steps)
            try { step(account); }
            catch (Exception failure) { account.World.Log($"{step.Method.DeclaringType?.Name}.{step.Method.Name}: {failure}"); }
    }
}
