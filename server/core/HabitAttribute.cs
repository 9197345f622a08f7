namespace Town.Server;

/// <summary>
/// Marks a static method that takes a townsperson and, if it is time, lets them do something of their own accord, through the same
/// requests that players use. Only the neighbours in <see cref="Townspeople"/> have habits.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HabitAttribute : Attribute
{
    static readonly Action<Account>[] Habits =
        [.. Handlers.MethodsWith<HabitAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())];

    /// <summary>Lets one neighbour act. Each second it is the next one's turn.</summary>
    internal static void Run(World world) => Run(Townspeople.Neighbour(world, world.Now % Townspeople.NeighbourCount));

    public static void Run(Account person) => person.World.AttemptEach(Habits, person);
}

public static class Acting
{
    extension(Account person)
    {
        /// <summary>Makes a request as a player's client would. A refusal ends the whole attempt that the request is part of.</summary>
        /// <returns>The reply.</returns>
        public JObject Ask(string op, object? request = null) =>
            Handlers.Answer(person.World, person, null, op, request is null ? [] : Json.Request(request)) is { } reply
                ? Wire.Body(reply)
                : [];

        /// <summary>Makes a request, but ignores a refusal: a prepared account must open even if a neighbour can't do something.</summary>
        internal void AskIfPossible(string op, object? request = null)
        {
            try { person.Ask(op, request); }
            catch (RefusedException) { }
        }
    }
}
