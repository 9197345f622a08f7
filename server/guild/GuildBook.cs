namespace Town.Server;

/// <summary>All guilds, and the one to which a player belongs.</summary>
public static class GuildBook
{
    /// <summary>How their ids begin.</summary>
    const string KIND = IdPrefix.GUILD + "1-";

    extension(World world)
    {
        /// <summary>Returns the guild with this id, or null if there is none. A dissolved one can be found until the next
        /// start.</summary>
        public Guild? FindGuild(string id) =>
            world.Owners.TryGetValue(id, out var known) ? known as Guild
            : world.Shared.Get<Book>().ids.Contains(id) ? new(world, id)
            : null;

        /// <summary>All guilds that still exist, the oldest first.</summary>
        public IEnumerable<Guild> Guilds => [.. world.Shared.Get<Book>().ids.Select(world.FindGuild).OfType<Guild>()];

        public Guild CreateGuild()
        {
            var book = world.Shared.Get<Book>();
            string id = Owner.FreeId(world, KIND, book.founded++);
            book.ids.Add(id);
            return new(world, id);
        }

        public void Dissolve(Guild guild)
        {
            foreach (var member in guild.Members) guild.Remove(member);
            world.Shared.Get<Book>().ids.Remove(guild.Id);
        }
    }

    extension(Account account)
    {
        /// <summary>The player's guild, or null.</summary>
        public Guild? Guild => account.World.FindGuild(account.Membership.circleId);

        public Membership Membership => account.Get<Membership>();

        internal bool HearsGuild => Guild.Hears(account);

        /// <summary>Returns the player's guild, or refuses. For requests that only members can make.</summary>
        public Guild NeedGuild() => account.Guild ?? throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    /// <summary>The guilds that still exist, and how many were ever founded.</summary>
    [Kept("Town.Server.World+CircleBook")]
    sealed class Book
    {
        public int founded;
        public List<string> ids = [];
    }
}
