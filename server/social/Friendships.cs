using static Town.QMConfig;

namespace Town.Server;

/// <summary>Friendships between players, requests for them, and who has helped whom.</summary>
static class Friendships
{
    const int FACES = 8, NEW_FACES = 4 * HOUR, REMEMBERED = 3 * DAY, TO_THE_DOOR = 40, HAT_AND_COAT = 15;

    /// <summary>A player's ties with others, by the ids of their accounts.</summary>
    [Kept("Town.Server.Friendships+Bonds")]
    sealed class Bonds
    {
        public List<string> friends = [];

        /// <summary>Whom the player has asked for friendship, who has asked the player, and when.</summary>
        public Dictionary<string, int> asked = [], knocks = [];

        /// <summary>Who has said yes while the player was away, until the player hears of it.</summary>
        public List<string> saidYes = [];

        /// <summary>Which of the open requests the player has seen.</summary>
        public HashSet<string> seen = [];

        /// <summary>Who has helped, and when last.</summary>
        public Dictionary<string, int> helpers = [];
        public string[] faces = [];
        public int nextFaces;
    }

    static bool IsFull(Account account) => account.Get<Bonds>().friends.Count >= account.Settings.MaxFriendNum;

    extension(Account account)
    {
        public IReadOnlyList<string> Friends => account.Get<Bonds>().friends;

        public bool IsFriendOf(Account other) => account.Get<Bonds>().friends.Contains(other.Id);

        /// <summary>Who has asked for friendship, and when.</summary>
        public IReadOnlyDictionary<string, int> Knocks => account.Get<Bonds>().knocks;

        /// <summary>When the player asked somebody for friendship, or null if no request is open.</summary>
        public int? AskedAt(string accountId) => account.Get<Bonds>().asked.TryGetValue(accountId, out int time) ? time : null;

        /// <summary>Notes that somebody has filled a crate for the player.</summary>
        public void WasHelped(Account helper)
        {
            account.Get<Bonds>().helpers[helper.Id] = account.Now;
            helper.Figures.helpTimes++;
        }
    }

    static FriendData[] Rows(Account account, IEnumerable<string> people, Action<FriendData>? add = null) =>
    [
        .. people.Select(account.World.Find).OfType<Account>().Select(person =>
        {
            var row = person.RowOf<FriendData>();
            add?.Invoke(row);
            return row;
        })
    ];

    [Request<ReqGetFriendData>]
    static RespGetFriendData GetAll(Account account)
    {
        var bonds = account.Get<Bonds>();
        foreach (var (helper, time) in bonds.helpers.ToArray())
            if (time < account.Now - REMEMBERED) bonds.helpers.Remove(helper);
        return new()
        {
            data = new()
            {
                // The client only tells of somebody's yes if it takes the request for open.
                friends = Rows(account, bonds.friends.Except(bonds.saidYes)),
                applys = Rows(account, bonds.asked.Keys.Concat(bonds.saidYes)),
                agrees = Rows(account, bonds.knocks.Keys,
                    row => row.isNew = bonds.seen.Contains(row.accountId) ? AGREE_TYPE_OLD : AGREE_TYPE_NEW),
                helps = Rows(account, bonds.helpers.Keys, row => row.helpTime = bonds.helpers[row.accountId]),
                giftGivings = Presents.GivenBy(account), setLiked = [], npcHelpSign = Granny.NeedsHelpUntil(account)
            }
        };
    }

    public static int CountNew(Account account) => account.Get<Bonds>().knocks.Keys.Except(account.Get<Bonds>().seen).Count();

    [Request<ReqFriendRemoveNewTag>]
    static void See(Account account, string[] accountIds) =>
        account.Get<Bonds>().seen.UnionWith(accountIds.Where(account.Get<Bonds>().knocks.ContainsKey));

    // ---- knocking, and what comes of it

    static PlayerBasicData CardOf(Account person) =>
        new() { accountId = person.Id, name = person.Record.name, level = person.Record.level, icon = person.Record.icon };

    [Request<ReqFriendApply>]
    static FriendApplyResult Apply(Account account, string accountId)
    {
        if (account.Record.level < account.Settings.FriendOpenLevel) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var own = account.Get<Bonds>();
        if (account.World.Find(accountId) is not { } host) return new() { result = FRIEND_APPLY_RESULT_INEXISTENCE };
        int result = host == account ? FRIEND_APPLY_RESULT_SELF
            : own.knocks.ContainsKey(accountId) ? FRIEND_APPLY_RESULT_WAITINGAGREE
            : own.asked.ContainsKey(accountId) ? FRIEND_APPLY_RESULT_APPLIED
            : own.friends.Contains(accountId) ? FRIEND_APPLY_RESULT_FRIEND
            : own.asked.Count >= account.Settings.FriendApplyMaxNum ? FRIEND_APPLY_RESULT_APPLYLIMIT
            : IsFull(account) ? FRIEND_APPLY_RESULT_MAX
            : IsFull(host) || host.Knocks.Count >= host.Settings.FriendApplyMaxNum ? FRIEND_APPLY_RESULT_LIMIT
            : FRIEND_APPLY_RESULT_SUCCESS;
        if (result != FRIEND_APPLY_RESULT_SUCCESS) return new() { result = result };
        own.asked[accountId] = host.Get<Bonds>().knocks[account.Id] = account.Now;
        host.Push(new RespUpdateFriendApply { data = CardOf(account) }, "otherFriendApply");
        return new() { data = CardOf(host), result = result };
    }

    /// <summary>Ends a guest's wait at a door. Returns false if they didn't wait there.</summary>
    static bool EndApplication(Account guest, Account host)
    {
        host.Get<Bonds>().seen.Remove(guest.Id);
        return guest.Get<Bonds>().asked.Remove(host.Id) & host.Get<Bonds>().knocks.Remove(guest.Id);
    }

    static Account Other(Account account, string accountId) =>
        account.World.Find(accountId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    static void Tell(Account who, string op, Account about) => who.Push(new RespOtherResult { accountId = about.Id }, op);

    [Request<ReqFriendAgree>]
    static FriendApplyResult Agree(Account account, string accountId)
    {
        var guest = Other(account, accountId);
        if (!EndApplication(guest, account)) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (IsFull(account) || IsFull(guest))
        {
            Tell(guest, "otherFriendRefuse", account);
            return new() { result = IsFull(account) ? FRIEND_APPLY_RESULT_MAX : FRIEND_APPLY_RESULT_LIMIT };
        }
        Bind(account, guest);
        TellYes(guest, account);
        if (guest.Connection is null && !Townspeople.IsOne(guest)) guest.Get<Bonds>().saidYes.Add(account.Id);
        return new() { data = CardOf(guest) };
    }

    static void TellYes(Account guest, Account host) => guest.Push(new RespUpdateFriendApply { data = CardOf(host) }, "otherFriendAgree");

    /// <summary>Tells players who have been back for a moment who has said yes meanwhile.</summary>
    [EverySecond]
    static void TellYes(Account account)
    {
        var saidYes = account.Get<Bonds>().saidYes;
        if (saidYes.Count == 0 || account.Now < account.Record.lastLoginTime + HAT_AND_COAT) return;
        foreach (var host in saidYes.Select(account.World.Find).OfType<Account>()) TellYes(account, host);
        saidYes.Clear();
    }

    static void Bind(Account one, Account other)
    {
        one.Get<Bonds>().friends.Add(other.Id);
        other.Get<Bonds>().friends.Add(one.Id);
    }

    [Request<ReqFriendCancel>]
    static void Cancel(Account account, string accountId)
    {
        var host = Other(account, accountId);
        if (EndApplication(account, host)) Tell(host, "otherFriendCancel", account);
        else if (account.Get<Bonds>().saidYes.Remove(accountId)) TellYes(account, host); // the yes came first
    }

    [Request<ReqFriendRefuse>]
    static void Refuse(Account account, string accountId)
    {
        var guest = Other(account, accountId);
        if (EndApplication(guest, account)) Tell(guest, "otherFriendRefuse", account);
    }

    [Request<ReqFriendDelete>]
    static void Part(Account account, string accountId)
    {
        var friend = Other(account, accountId);
        if (!account.Get<Bonds>().friends.Remove(accountId)) return;
        friend.Get<Bonds>().friends.Remove(account.Id);
        bool hadHeard = !friend.Get<Bonds>().saidYes.Remove(account.Id);
        Tell(friend, hadHeard ? "otherFriendDelete" : "otherFriendRefuse", account);
    }

    /// <summary>Lets townspeople without habits open their doors after a while.</summary>
    [EverySecond]
    static void LetIn(Account account)
    {
        foreach (var (house, _) in account.Get<Bonds>().asked.Where(entry => account.Now - entry.Value >= TO_THE_DOOR).ToArray())
            if (account.World.Find(house) is { } host && Townspeople.IsQuiet(host)) Agree(host, account.Id);
    }

    /// <summary>When somebody from the town lends a hand. A friend who is playing gets more time to hear of it and come over.</summary>
    public static int HelpTime(Account account)
    {
        const int SOONEST = 60, LATEST = 600, WITH_FRIENDS = 900;
        bool hasCompany = account.World.Present.Any(other => other.IsFriendOf(account));
        return account.Now + (hasCompany ? WITH_FRIENDS : account.World.Dice().Next(SOONEST, LATEST));
    }

    /// <summary>Who lends a hand when nobody else does: a friend, or else anybody from the town.</summary>
    public static Account FindHelper(Account account)
    {
        var world = account.World;
        var dice = world.Dice();
        Account[] friends = [.. account.Friends.Select(world.Find).OfType<Account>().Where(static friend => Townspeople.IsOne(friend))];
        return friends is [] ? Townspeople.Of(world, dice.Next(Townspeople.Count)) : friends[dice.Next(friends.Length)];
    }

    /// <summary>Somebody whom the player meets by chance: every other time a friend, if there are any.</summary>
    public static Account PickSomebody(Account account) =>
        account.Friends.Count > 0 && account.World.Dice().Next(2) == 0
            ? FindHelper(account)
            : Townspeople.Of(account.World, account.World.Dice().Next(Townspeople.Count));

    // ---- new faces

    /// <summary>Suggests new friends: neighbours with habits, and others of about the player's level. They stay for some hours.</summary>
    [Request<ReqGetRecommends>]
    static RespFriendRecommendData Recommend(Account account)
    {
        var bonds = account.Get<Bonds>();
        if (account.Now >= bonds.nextFaces)
        {
            var world = account.World;
            Account[] strangers =
                [.. Enumerable.Range(0, Townspeople.NeighbourCount).Select(who => Townspeople.Neighbour(world, who)).Where(IsStranger)];
            Account[] crowd =
            [
                .. Enumerable.Range(0, Townspeople.Count).Select(number => Townspeople.Of(world, number)).Where(IsStranger)
                    .OrderBy(person => Math.Abs(person.Record.level - account.Record.level)).Take(2 * FACES)
            ];
            world.Dice().Shuffle(strangers);
            world.Dice().Shuffle(crowd);
            bonds.faces = [.. strangers.Take(FACES / 2).Concat(crowd).Take(FACES).Select(static person => person.Id)];
            bonds.nextFaces = account.Now + NEW_FACES;
        }
        var players = account.LatestPlayers.Where(IsStranger).Take(FACES / 2); // always the current ones
        var faces = players.Select(static person => person.Id).Union(bonds.faces).Take(FACES);
        return new() { data = new() { recommends = Rows(account, faces), nextRecommendTime = bonds.nextFaces } };

        bool IsStranger(Account person) => person != account && !bonds.friends.Contains(person.Id) && !bonds.asked.ContainsKey(person.Id)
            && !bonds.knocks.ContainsKey(person.Id);
    }

    /// <summary>For testers: makes two accounts friends.</summary>
    public static void Befriend(Account account, Account other)
    {
        if (!account.IsFriendOf(other)) Bind(account, other);
    }
}
