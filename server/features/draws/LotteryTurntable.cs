namespace Town.Server;

/// <summary>A wheel of fortune in each player's town (the cheese wheel).
/// What players do at home saves up turns; friends may turn it, too, a few times a day.</summary>
static class LotteryTurntable
{
    const int PER_STAMINA = 1, PER_HARVEST = 1, PER_ORDER = 8; // points at a rate of 100 percent

    /// <summary>How many friends' wheels a player may turn a day.</summary>
    const int VISITS = 5;

    const int FROM_LEVEL = 12, STRANGER = 4;

    /// <summary>Neighbours take one chance in this many to turn a friend's wheel, which is about once an hour.</summary>
    const int SELDOM = 600;

    [Kept("Town.Server.CheeseWheel+Notes")]
    sealed class Notes
    {
        /// <summary>What has been saved up towards the next point, in hundredths.</summary>
        public int rest;

        /// <summary>Which friends have turned the wheel, the latest first.</summary>
        public List<RespLotteryTurntable.Log> log = [];
        public int lastLog;

        /// <summary>Whose wheels the player has turned today.</summary>
        public HashSet<string> visited = [];
        public int day;
    }

    /// <summary>Returns the player's wheel and its row, or null until it is built. The first call then gives it its first turns.</summary>
    static (RespLotteryTurntable.Base Turntable, TplLotteryTurntable Row)? Find(Account account)
    {
        var turntable = account.Get<RespLotteryTurntable.Base>();
        if (turntable.level == 0)
        {
            if (account.Tables.Row<TplLotteryTurntable>(1) is not { } first
                    || (!PlayerMap.HasBuilt(account, QMConfig.LOGIC_TYPE_LOTTERY_TURNTABLE) && !IsOldNeighbour(account)))
                return null;
            (turntable.level, turntable.charges, turntable.friendCharges) = (1, 1, first.friendCharges); // the first turn is Tilda's treat
        }
        // There may be fewer levels by now.
        return account.Tables.Sorted<TplLotteryTurntable>().LastOrDefault(row => row.level <= turntable.level) is { } highest
            ? (turntable, highest)
            : null;
    }

    /// <summary>Whether this is a townsperson who has a wheel: from this level on all do, even if nobody has visited them yet.</summary>
    static bool IsOldNeighbour(Account account) => Townspeople.IsOne(account) && account.Record.level >= FROM_LEVEL;

    static (RespLotteryTurntable.Base Turntable, TplLotteryTurntable Row) Need(Account account) =>
        Find(account) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    static void Tell(Account account) => account.Push(account.Get<RespLotteryTurntable.Base>());

    [Request<ReqGetLotteryTurntableData>]
    static RespCommonUpdate<RespLotteryTurntable.Base> Get(Account account) => new() { data = Find(account)?.Turntable };

    /// <summary>For prepared accounts: saves up all turns that the wheel can hold, but one.</summary>
    internal static void SaveUp(Account account)
    {
        var (turntable, row) = Need(account);
        turntable.charges = row.maxCharges - 1;
        turntable.progress = row.chargeThreshold / TplLotteryTurntable.POINT / 2;
    }

    // ---- what fills it

    [Hears]
    static void Count(Account account, Deed deed)
    {
        int points = deed.What switch
        {
            Deeds.UseStamina => PER_STAMINA,
            Deeds.Pick => PER_HARVEST,
            Deeds.SubmitOrderBoard => PER_ORDER,
            _ => 0
        };
        if (points > 0) Fill(account, (long)points * deed.Count);
        else if (deed.What == Deeds.NewDay) Today(account);
        else if (deed.What == Deeds.BuildingFinish
                && account.Tables.Row<TplMapBuilding>(deed.Id)?.logic == QMConfig.LOGIC_TYPE_LOTTERY_TURNTABLE && Find(account) is not null)
            Tell(account);
    }

    /// <summary>Saves up points for turns, until the wheel is full.</summary>
    static void Fill(Account account, long points)
    {
        if (Find(account) is not var (turntable, row) || turntable.charges >= row.maxCharges) return;
        var notes = account.Get<Notes>();
        long saved = (long)TplLotteryTurntable.POINT * turntable.progress + notes.rest + points * row.conversionRates[0];
        long gained = Math.Min(saved / row.chargeThreshold, row.maxCharges - turntable.charges);
        var before = (turntable.charges, turntable.progress);
        turntable.charges += (int)gained;
        saved = turntable.charges == row.maxCharges ? 0 : saved - gained * row.chargeThreshold;
        turntable.progress = (int)(saved / TplLotteryTurntable.POINT);
        notes.rest = (int)(saved % TplLotteryTurntable.POINT);
        if ((turntable.charges, turntable.progress) != before) Tell(account);
    }

    /// <summary>Returns the notes of today. The first call begins the day, as people who are offline don't notice midnight.</summary>
    static Notes Today(Account account)
    {
        var notes = account.Get<Notes>();
        if (!account.World.IsNewDay(ref notes.day)) return notes;
        notes.visited.Clear();
        if (Find(account) is not var (turntable, row) || turntable.friendCharges == row.friendCharges) return notes;
        turntable.friendCharges = row.friendCharges;
        Tell(account);
        return notes;
    }

    // ---- turning it

    [Request<ReqSpinLotteryTurntable>]
    static RespSpinLotteryTurntable Turn(Account account)
    {
        var (turntable, row) = Need(account);
        if (turntable.charges < 1) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        turntable.charges--;
        Tell(account);
        return Draw(account, account.World.Dice().Next(100) < row.chance ? row.rewardLib1 : row.rewardLib2);
    }

    static RespSpinLotteryTurntable Draw(Account account, string library)
    {
        TplLotteryTurntableReward[] fields = [.. account.Tables.Sorted<TplLotteryTurntableReward>().Where(field => field.libId == library)];
        var drawn = Drops.One(fields, static field => field.weight, account.World.Dice())
            ?? throw new InvalidDataException($"the library {library} of the cheese wheel is empty");
        return new()
        {
            rewardId = drawn.id,
            rewards = account.Give([drawn.rewardId], [drawn.rewardNum], [drawn.rewardType], Causes.SpinLotteryTurntable)
        };
    }

    [Request<ReqUpgradeLotteryTurntable>]
    static void Ripen(Account account)
    {
        var (turntable, row) = Need(account);
        if (row.costIds.Length == 0 || account.Tables.Row<TplLotteryTurntable>(turntable.level + 1) is not { } next)
            throw new RefusedException(ErrorCodes.NO_MORE);
        account.PayAll(row.costIds, row.costNums, Causes.UpgradeLotteryTurntable);
        turntable.level++;
        turntable.friendCharges += next.friendCharges - row.friendCharges;
        Tell(account);
    }

    // ---- friends

    [Request<ReqGetLotteryTurntableLog>]
    static RespCommonGetData<RespLotteryTurntable.Log> GetLog(Account account) => new() { data = [.. account.Get<Notes>().log] };

    /// <summary>The status of a player's wheel for a visitor, for which the client has texts: it can be turned, or why not.</summary>
    static int StatusFor(Account visitor, Account host)
    {
        var visited = Today(visitor).visited;
        Today(host);
        return !visitor.IsFriendOf(host) ? STRANGER
            : visited.Contains(host.Id) ? QMConfig.LOTTERY_TURNTABLE_STATUS_SPINNED
            : visited.Count >= VISITS ? QMConfig.LOTTERY_TURNTABLE_STATUS_LIMIT
            : Find(host) is { Turntable.friendCharges: > 0 } ? QMConfig.LOTTERY_TURNTABLE_STATUS_AVAILABLE
            : QMConfig.LOTTERY_TURNTABLE_STATUS_NOCHARGE;
    }

    static Account Host(Account account, string accountId) =>
        account.World.Find(accountId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    [Request<ReqGetFriendLotteryTurntableData>]
    static RespLotteryTurntable.Friend GetFriend(Account account, string accountId)
    {
        var host = Host(account, accountId);
        return new() { level = Find(host)?.Turntable.level ?? 1, reason = StatusFor(account, host) };
    }

    /// <summary>Marks in lists of friends whose wheel can be turned.</summary>
    [OnRow]
    static void Show(Account person, FriendData row)
    {
        Today(person);
        row.lotteryTurntableOpen = Find(person) is { Turntable.friendCharges: > 0 }
            ? QMConfig.COMMON_FUNC_STATUS_UNLOCK
            : QMConfig.COMMON_FUNC_STATUS_LOCKED;
    }

    [Habit]
    static void LookIn(Account person)
    {
        if (person.World.Dice().Next(SELDOM) > 0) return;
        var hosts = person.Friends.Select(person.World.Find).OfType<Account>()
            .Where(host => !Townspeople.IsOne(host) && StatusFor(person, host) == QMConfig.LOTTERY_TURNTABLE_STATUS_AVAILABLE).ToList();
        if (hosts.Count > 0) person.Ask(new ReqSpinFriendLotteryTurntable(hosts[person.World.Dice().Next(hosts.Count)].Id));
    }

    [Request<ReqSpinFriendLotteryTurntable>]
    static RespSpinLotteryTurntable TurnFor(Account account, string accountId)
    {
        var host = Host(account, accountId);
        if (StatusFor(account, host) != QMConfig.LOTTERY_TURNTABLE_STATUS_AVAILABLE) throw new RefusedException(ErrorCodes.NOT_TODAY);
        account.Get<Notes>().visited.Add(host.Id);
        Need(host).Turntable.friendCharges--;
        Tell(host);
        Note(host, account);
        return Draw(account, account.Settings.LotteryTurntableFriendRewardLibId);
    }

    static void Note(Account host, Account visitor)
    {
        var notes = host.Get<Notes>();
        var line = new RespLotteryTurntable.Log
        {
            idx = ++notes.lastLog, playerId = visitor.Id, time = host.Now, icon = visitor.Record.icon, name = visitor.Record.name
        };
        notes.log.Insert(0, line);
        if (notes.log.Count > host.Settings.LotteryTurntableLogCount) notes.log.RemoveAt(notes.log.Count - 1);
        host.Push(line);
    }
}
