namespace Town.Server;

/// <summary>Whom a player can meet. Others who play on this server live in the town like the townspeople,
/// and whoever asks here need not tell them apart.</summary>
static class Neighbours
{
    extension(World world)
    {
        /// <summary>Everybody who plays now.</summary>
        public IEnumerable<Account> Present =>
            world.Connections.Where(static link => !link.IsClosed).Select(static link => link.Account).OfType<Account>().Distinct();
    }

    extension(Account account)
    {
        /// <summary>Everybody else who has ever played here, in the order in which they came.</summary>
        public IEnumerable<Account> OtherPlayers => account.World.Players.Where(other => other != account);

        /// <summary>The same people: whoever is there comes first, and then who came last.</summary>
        public IEnumerable<Account> LatestPlayers =>
            account.OtherPlayers.OrderByDescending(account.World.Present.Contains)
                .ThenByDescending(static other => other.Record.lastLoginTime);

        /// <summary>Somebody by chance: every other time a player, if there is one that suits.</summary>
        public Account MeetSomebody(Func<Account, bool> suits)
        {
            var dice = account.World.Dice;
            Account[] players = [.. account.OtherPlayers.Where(suits)];
            return players is not [] && dice.Next(2) == 0
                ? players[dice.Next(players.Length)]
                : Townspeople.Of(account.World, dice.Next(Townspeople.Count));
        }
    }
}
