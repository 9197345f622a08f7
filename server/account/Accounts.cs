namespace Town.Server;

/// <summary>All accounts, and the tickets that open them.</summary>
public static class Accounts
{
    /// <summary>How their ids begin.</summary>
    const string KIND = IdPrefix.PLAYER + "1-";

    const int LONGEST_TICKET = 100;

    extension(World world)
    {
        /// <summary>Returns the account with this id, or null if there is none.</summary>
        public Account? Find(string id)
        {
            if (world.Owners.TryGetValue(id, out var known)) return known as Account;
            if (!id.StartsWith(KIND, StringComparison.Ordinal) || !world.Store.Has(id)) return null;
            var account = new Account(world, id);
            if (world.Store.HasGaps) account.State.Damaged++; // perhaps something of this player's
            return account;
        }

        /// <summary>Returns the account that a ticket opens. On the first visit it is made, and fitted out as the ticket says.</summary>
        public Account Open(string ticket)
        {
            if (ticket.Length > LONGEST_TICKET) throw new RefusedException(ErrorCodes.WRONG_TICKET);
            var accounts = world.Shared.Get<Passports>().accounts;
            var account = (accounts.TryGetValue(ticket, out string? id) ? world.Find(id) : null)
                ?? new(world, accounts[ticket] = Owner.FreeId(world, KIND, accounts.Count));
            if (account.Record.gId != "") return account;
            account.Get<Passport>().ticket = ticket; // the player is new, or their record can't be read any more
            PreparedAttribute.Prepare(account, ticket);
            return account;
        }

        /// <summary>All players who have ever logged in, the first one first.</summary>
        internal IEnumerable<Account> Players =>
            [.. world.Shared.Get<Passports>().accounts.Where(static passport => !Townspeople.IsOne(passport.Key))
                .Select(passport => world.Find(passport.Value)).OfType<Account>()
                .Where(static account => account.Record.lastLoginTime > 0)];

        /// <summary>The townspeople whom anybody has met so far.</summary>
        internal IEnumerable<Account> KnownTownspeople =>
            [.. world.Shared.Get<Passports>().accounts.Keys.Where(Townspeople.IsOne).Select(world.Open)];

        internal int LastLogin() => world.Players.Select(static account => account.Record.lastLoginTime).DefaultIfEmpty().Max();

        /// <summary>Both the list of tickets and the accounts know which ticket opens which account. What one of them has lost is restored
        /// from the other, so that players always find their own account again.</summary>
        internal void CompareTickets()
        {
            var accounts = world.Shared.Get<Passports>().accounts;
            var own = world.Store.ReadAll(State.NameOf(typeof(Passport)));
            foreach (var (id, passport) in own)
                if (Json.Read<Passport>(passport) is { ticket: not "" } known) accounts.TryAdd(known.ticket, id);
            foreach (var (ticket, id) in accounts)
                if (!own.ContainsKey(id)) world.Find(id)?.Get<Passport>().ticket = ticket;
        }
    }

    /// <summary>Which ticket opens which account.</summary>
    [Kept("Town.Server.World+Passports")]
    sealed class Passports
    {
        public Dictionary<string, string> accounts = [];
    }
}
