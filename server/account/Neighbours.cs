namespace Town.Server;

/// <summary>The other players on this server, who live in the town like the townspeople.</summary>
static class Neighbours
{
    extension(World world)
    {
        /// <summary>Everybody who is playing now.</summary>
        public IEnumerable<Account> Present =>
            world.Connections.Where(static link => !link.IsClosed).Select(static link => link.Account).OfType<Account>().Distinct();
    }

    extension(Account account)
    {
        /// <summary>Everybody else who has ever played here, in the order in which they came.</summary>
        public IEnumerable<Account> OtherPlayers => account.World.Players.Where(other => other != account);

        /// <summary>The other players: first those who are online, then the others by their latest login.</summary>
        public IEnumerable<Account> LatestPlayers =>
            account.OtherPlayers.OrderByDescending(account.World.Present.Contains)
                .ThenByDescending(static other => other.Record.lastLoginTime);
    }
}
