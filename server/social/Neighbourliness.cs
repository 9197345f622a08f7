namespace Town.Server;

/// <summary>What neighbours, the liveliest of the townspeople, do for friendship:
/// accept and make requests, bring presents, and ask for help with their ships.</summary>
static class Neighbourliness
{
    const int TO_THE_DOOR = 25, PATIENCE = 5 * MINUTE, A_WHILE = HOUR;

    [Kept("Town.Server.Neighbourliness+Manners")]
    sealed class Manners
    {
        /// <summary>Whom the neighbour has refused once.</summary>
        public HashSet<string> refused = [];

        /// <summary>When the neighbour may ask a player for friendship again.</summary>
        public Dictionary<string, int> knocksAt = [];

        /// <summary>When the neighbour brings a player's town its next admirer.</summary>
        public Dictionary<string, int> admirersAt = [];

        /// <summary>When the neighbour's ships lack something again.</summary>
        public int needsAt;
    }

    static bool Is(Account person, int who) => person == Townspeople.Neighbour(person.World, who);

    /// <summary>The players who are online and have the level for friends.</summary>
    static Account[] Players(Account person) =>
        [.. person.World.Present.Where(static player =>
            player.Record.level >= player.Settings.FriendOpenLevel)];

    /// <summary>Neighbours open when somebody knocks. Nod needs to be asked twice.</summary>
    [Habit]
    static void OpenTheDoor(Account person)
    {
        foreach (var (guest, since) in person.Knocks.ToArray())
            if (person.Now - since >= TO_THE_DOOR)
                person.Ask(Is(person, Townspeople.NOD) && person.Get<Manners>().refused.Add(guest)
                    ? new ReqFriendRefuse(guest)
                    : new ReqFriendAgree(guest));
    }

    /// <summary>小满 would like to be friends, loses heart when nobody opens or when a friend parts from him, and tries again the next
    /// day. He knows whether somebody is at home.</summary>
    [Habit]
    static void Knock(Account person)
    {
        if (!Is(person, Townspeople.MAN)) return;
        var knocksAt = person.Get<Manners>().knocksAt;
        foreach (var player in Players(person))
            if (person.IsFriendOf(player)) knocksAt[player.Id] = person.World.NextMidnight;
            else if (person.AskedAt(player.Id) is { } since)
            {
                knocksAt[player.Id] = person.World.NextMidnight;
                if (person.Now >= Math.Max(since, player.Record.lastLoginTime) + PATIENCE) person.Ask(new ReqFriendCancel(player.Id));
            }
            else if (person.Now >= knocksAt.GetValueOrDefault(player.Id)) person.Ask(new ReqFriendApply(player.Id));
    }

    /// <summary>阿灯 brings each of his friends a present a day.</summary>
    [Habit]
    static void BringPresents(Account person)
    {
        if (!Is(person, Townspeople.DENG)) return;
        string[] given = Presents.GivenBy(person);
        if (Array.Find(Players(person), player => person.IsFriendOf(player) && !given.Contains(player.Id)) is { } friend)
            person.Ask(new ReqFriendGiftGiving(friend.Id));
    }

    /// <summary>小满 likes the town of every friend.</summary>
    [Habit]
    static void Admire(Account person)
    {
        if (!Is(person, Townspeople.MAN)) return;
        var next = Array.Find(Players(person), player =>
            person.IsFriendOf(player) && Likes.PraiseOf(person, player.Id) == QMConfig.FRIEND_PRAISE_TYPE_NOPRAISE);
        if (next is not null) person.Ask(new ReqSetLiked(next.Id));
    }

    /// <summary>Pip shows people around: each day somebody who has never seen a player's town comes and likes it.</summary>
    [Habit]
    static void ShowAround(Account person)
    {
        if (!Is(person, Townspeople.PIP)) return;
        var world = person.World;
        var admirersAt = person.Get<Manners>().admirersAt;
        foreach (var player in Players(person).Where(player => person.Now >= admirersAt.GetValueOrDefault(player.Id)))
        {
            admirersAt[player.Id] = world.NextMidnight;
            var next = Enumerable.Range(0, Townspeople.Count).Select(number => Townspeople.Of(world, number))
                .FirstOrDefault(guest => Likes.PraiseOf(guest, player.Id) == QMConfig.FRIEND_PRAISE_TYPE_NOPRAISE);
            if (next is not null) next.Ask(new ReqSetLiked(player.Id));
            else Likes.Add(player); // from somebody who is only passing through
        }
    }

    /// <summary>Fern's merchant ship and her freighter always lack one thing. Whoever brings it gets a letter of thanks,
    /// and for an hour she needs nothing.</summary>
    [Habit]
    static void LackSomething(Account person)
    {
        if (!Is(person, Townspeople.FERN)) return;
        Households.Build(person);
        var manners = person.Get<Manners>();
        if (OrderShip.ThankAll(person) | Freighters.ThankAll(person)) manners.needsAt = person.Now + A_WHILE;
        if (person.Now < manners.needsAt) return;
        OrderShip.FillAllButOne(person);
        Freighters.FillAllButOne(person);
    }
}
