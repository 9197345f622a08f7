namespace Town.Server;

/// <summary>Whom a player can meet. Others who play on this server live in the town like the townspeople, and whoever asks here need not tell them apart.</summary>
static class Neighbours
{
    extension(Account account)
    {
        /// <summary>Everybody else who has ever played here, in the order in which they came.</summary>
        public IEnumerable<Account> OtherPlayers => account.World.Players.Where(other => other != account);

        /// <summary>Somebody by chance: every other time a player, if there is one that suits.</summary>
        public Account MeetSomebody(Func<Account, bool> suits)
        {
            var dice = account.World.Dice;
            Account[] players = [.. account.OtherPlayers.Where(suits)];
            return players is not [] && dice.Next(2) == 0 ? players[dice.Next(players.Length)] : Townspeople.Of(account.World, dice.Next(Townspeople.Count));
        }
    }
}
