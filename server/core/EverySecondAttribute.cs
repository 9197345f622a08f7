namespace Town.Server;

/// <summary>Marks a static method that takes an account and is called once a second while its player is there: for all that happens by itself.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class EverySecondAttribute : Attribute
{
    static readonly Action<Account>[] Steps = [.. Handlers.MethodsWith<EverySecondAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())];

    /// <summary>All or nothing, as with requests. A feature that fails is logged and stops no other.</summary>
    public static void Run(Account account)
    {
        foreach (var step in Steps)
            try { account.World.Attempt(() => step(account)); }
            catch (RefusedException) { } // somebody had too little for what happens by itself
            catch (Exception failure) { account.World.Log($"{step.Method.DeclaringType?.Name}.{step.Method.Name}: {failure}"); }
    }
}
