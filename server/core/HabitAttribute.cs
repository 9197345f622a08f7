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

    public static void Run(Account person) => person.World.Ledger.AttemptEach(Habits, person);
}

public static class Acting
{
    extension(Account person)
    {
        /// <summary>Makes a request as a player's client would. A refusal ends the whole attempt that the request is part of.</summary>
        public T Ask<T>(Request<T> request) where T : class => (T)person.Answer(request)!;

        /// <summary>Makes a request that has no reply of its own.</summary>
        public void Ask(Request request) => person.Answer(request);

        object? Answer(Request request) => Handlers.Answer(person.World, person, null, request.op, Json.Request(request));

        /// <summary>Makes a request, but ignores a refusal: a prepared account must open even if a neighbour can't do something.</summary>
        internal void AskIfPossible(Request request)
        {
            try { person.Ask(request); }
            catch (RefusedException) { }
        }
    }
}
