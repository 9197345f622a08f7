namespace Town.Server;

/// <summary>Whoever has a state of their own: an account or a guild. There is one object for each.</summary>
public abstract class Owner
{
    internal Owner(World world, string id)
    {
        (World, Id, State) = (world, id, world.Ledger.Open(id));
        world.Owners.Add(id, this);
    }

    public World World { get; }
    public string Id { get; }
    public State State { get; }

    public T Get<T>() where T : class, new() => State.Get<T>();

    /// <summary>Returns an id for which nothing is saved yet, whatever the lists say.</summary>
    internal static string FreeId(World world, string kind, int first) =>
        Enumerable.Range(1000 + first, int.MaxValue / 2).Select(number => $"{kind}{number}")
            .First(id => !world.Owners.ContainsKey(id) && !world.Store.Has(id));
}
