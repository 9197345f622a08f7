namespace Town.Server;

/// <summary>
/// Marks a static method that takes a townsperson and lets him do something of his own accord, if it is time for it: through the same
/// requests that players use. Only those neighbours have habits who have a name of their own, see <see cref="Townspeople"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HabitAttribute : Attribute
{
    static readonly Action<Account>[] Habits = [.. Handlers.MethodsWith<HabitAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account>>())];

    /// <summary>One neighbour each second, in turn. Each habit is all or nothing; one that is refused was simply not possible.</summary>
    internal static void Run(World world)
    {
        var person = Townspeople.Neighbour(world, world.Now % Townspeople.NeighbourCount);
        foreach (var habit in Habits)
            try { world.Attempt(() => habit(person)); }
            catch (RefusedException) { }
            catch (Exception failure) { world.Log($"{habit.Method.DeclaringType?.Name}.{habit.Method.Name}: {failure}"); }
    }
}
