namespace Town.Server;

/// <summary>A Lantern Circle: players who do things together. Each feature keeps its part of it here, as it does with accounts.</summary>
public sealed class Circle
{
    internal Circle(World world, Store store, string id) => (World, Id, State) = (world, id, new(store, id));

    public World World { get; }
    public string Id { get; }
    public State State { get; }

    public T Get<T>() where T : class, new() => State.Get<T>();

    /// <summary>In the order in which they came.</summary>
    public IEnumerable<Account> Members => [.. Get<Company>().members.Select(World.Find).OfType<Account>()];

    public void Push(string op, object? body = null)
    {
        foreach (var member in Members) member.Push(op, body);
    }

    public void Add(Account account)
    {
        account.Circle?.Remove(account);
        Get<Company>().members.Add(account.Id);
        account.Get<Belonging>().circleId = Id;
        account.Did(Deeds.JoinGuild, "", Id);
    }

    public void Remove(Account account)
    {
        if (!Get<Company>().members.Remove(account.Id)) return;
        account.Get<Belonging>().circleId = "";
        account.Did(Deeds.LeaveGuild, "", Id);
    }

    sealed class Company
    {
        public List<string> members = [];
    }

    /// <summary>Where a player belongs.</summary>
    internal sealed class Belonging
    {
        public string circleId = "";
    }
}

public static class Circles
{
    extension(Account account)
    {
        /// <summary>Null for who is in none.</summary>
        public Circle? Circle => account.World.FindCircle(account.Get<Circle.Belonging>().circleId);
    }
}
