namespace Town.Server;

/// <summary>
/// Marks a static method that takes a townsperson and lets him do something of his own accord, if it is time for it: through the same
/// requests that players use. Only those neighbours have habits who have a name of their own, see <see cref="Townspeople"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HabitAttribute : Attribute
{
    static readonly Action<Account>[] Habits =
        [.. Handlers.MethodsWith<HabitAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())];

    /// <summary>One neighbour each second, in turn.</summary>
    internal static void Run(World world) => Run(Townspeople.Neighbour(world, world.Now % Townspeople.NeighbourCount));

    public static void Run(Account person) => person.World.AttemptEach(Habits, person);
}

public static class Acting
{
    extension(Account person)
    {
        /// <summary>Does what a player's client would ask for. Refused like any other,
        /// with all that the present attempt has done.</summary>
        /// <returns>The reply.</returns>
        public JObject Ask(string op, object? request = null) =>
            Handlers.Answer(person.World, person, null, op, request is null ? [] : Json.Request(request)) is { } reply
                ? Wire.Body(reply)
                : [];

        /// <summary>For prepared accounts: nothing that a neighbour can't say just now keeps a player out.</summary>
        internal void AskIfPossible(string op, object? request = null)
        {
            try { person.Ask(op, request); }
            catch (RefusedException) { }
        }
    }
}
