using static Town.RespCommon;

namespace Town.Server;

/// <summary>The Hill's pillow. A Circle stuffs into it what its members bring home from dreams: the softer it gets, the more there is for
/// all of them. After the season there are also prizes for a Circle's place among all others.</summary>
static class GuildMineAltar
{
    const string CAUSE = "GuildMineAltar";
    const int NEIGHBOURS = 14, SHOWN = 50, LUMP = 10, WAITS = 1;

    /// <summary>What is saved of a Circle's season.</summary>
    [Kept("Town.Server.Pillow+Stuffing")]
    public sealed class Stuffing
    {
        public string scheduleId = "", actId = "";

        /// <summary>The member whose calendar applies until the season ends, even if they leave: others may dream at other times.</summary>
        public string timekeeper = "";

        /// <summary>When it is too late to claim anything.</summary>
        public int until;

        /// <summary>What each member has given, in points.</summary>
        public Dictionary<string, int> given = [];

        /// <summary>Who was first at each milepost.</summary>
        public Dictionary<string, string> mileposts = [];

        public int Score => given.Values.Sum();
    }

    /// <summary>What a player has claimed.</summary>
    [Kept("Town.Server.Pillow+Share")]
    sealed class Share
    {
        public string scheduleId = "";

        /// <summary>When it is too late to claim more.</summary>
        public int until;

        /// <summary>The steps that were claimed, a bit for each.</summary>
        public int steps;
        public bool hasStreet, hasTown;
    }

    // ---- the season

    /// <summary>Returns the pillow of a player's Circle. Null without a Circle, or if no season runs or still has prizes. The first call
    /// in a season begins a new pillow, and sends by post what was won with the last one and not claimed.</summary>
    public static (Guild Guild, Stuffing Pillow, OperationScheduleData Run)? Find(Account account)
    {
        if (account.Guild is not { } guild) return null;
        var pillow = guild.Get<Stuffing>();
        var run = account.World.Find(pillow.timekeeper) is { } last ? GuildMine.Schedule(last) : null;
        if (run is null || run.scheduleId != pillow.scheduleId) run = GuildMine.Schedule(guild.Timekeeper!);
        if (run is not { status: ActivityState.RUNNING or ActivityState.ENDED }) return null;
        if (pillow.scheduleId != run.scheduleId)
        {
            Close(guild, pillow);
            pillow.scheduleId = run.scheduleId;
            pillow.actId = run.actTpl!.id;
            pillow.until = run.showEndTime;
            pillow.timekeeper = guild.Timekeeper!.Id;
        }
        foreach (var member in guild.Members)
            if (Townspeople.IsOne(member))
                pillow.given[member.Id] = Math.Max(pillow.given.GetValueOrDefault(member.Id), GivenBy(member, run));
        ShareOf(account, pillow);
        return (guild, pillow, run);
    }

    public static (Guild Guild, Stuffing Pillow, OperationScheduleData Run) Need(Account account) =>
        Find(account) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>How much a neighbour has brought so far. They bring something each day, some more than others.</summary>
    static int GivenBy(Account person, OperationScheduleData run)
    {
        const int LEAST = 50, MORE = 110;
        double days = Math.Clamp(person.Now - run.startTime, 0, run.endTime - run.startTime) / (double)DAY;
        return (int)(days * (LEAST + FarGuilds.Hash($"{run.scheduleId}/{person.Id}") % MORE)) / LUMP * LUMP;
    }

    /// <summary>Returns what a player has claimed in this season. The first call forgets what they claimed in the last one.</summary>
    static Share ShareOf(Account account, Stuffing pillow)
    {
        var share = account.Get<Share>();
        if (share.scheduleId != pillow.scheduleId)
        {
            share.scheduleId = pillow.scheduleId;
            share.until = pillow.until;
            share.steps = 0;
            share.hasStreet = false;
            share.hasTown = false;
        }
        return share;
    }

    // ---- giving

    /// <param name="itemId">Empty, with a count of 0: everything that belongs in a pillow.</param>
    [Request("guildMineUpgradeScoreBuilding")]
    static RespGuildMineScoeData Stuff(Account account, string itemId, int count)
    {
        var (_, pillow, _) = Need(account);
        if (GuildMine.Season(account) is not { } season) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (itemId == "" ? count != 0 : count < 1 || !season.scoreItemList.Contains(itemId))
            throw new RefusedException(ErrorCodes.NOT_THERE);
        long points = 0;
        foreach (string id in itemId == "" ? season.scoreItemList : [itemId])
        {
            int pieces = itemId == "" ? account.Count(id) : count;
            if (pieces == 0) continue;
            account.Pay(id, pieces, CAUSE);
            points += (long)pieces * PillowRules.Softness(account.Need<TplItem>(id));
        }
        if (points == 0) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        int added = (int)Math.Min(points, int.MaxValue / 2);
        pillow.given[account.Id] = (int)Math.Min((long)pillow.given.GetValueOrDefault(account.Id) + added, int.MaxValue / 4);
        account.Did(Deeds.StuffPillow, "", itemId, added);
        return new() { totalScore = pillow.Score, score = pillow.Score };
    }

    // ---- steps

    static RewardTargetList[] Steps(Account account, Stuffing pillow) => account.Tables.Row<TplAct>(pillow.actId)?.scores?.targetList ?? [];

    [Request("guildGetMineRewardData")]
    static RespGuildMineScoeData GetState(Account account)
    {
        if (Find(account) is not var (guild, pillow, run)) return new();
        var share = ShareOf(account, pillow);
        bool isOver = run.status == ActivityState.ENDED;
        return new()
        {
            totalScore = pillow.Score, score = pillow.Score, rewardIdxs = share.steps,
            rankStatus = isOver && !share.hasStreet && StreetPrize(account, guild, pillow) is not null ? WAITS : 0,
            globalStatus = isOver && !share.hasTown && TownPrize(account, guild, pillow) is not null ? WAITS : 0
        };
    }

    static RespScoreRewardData Answer(Share share, RewardsInfo rewards) => new() { rewards = rewards, rewardIdxs = share.steps };

    [Request("guildMineGetScoreReward")]
    static RespScoreRewardData Unpack(Account account, int rewardIdx)
    {
        var (_, pillow, _) = Need(account);
        var share = ShareOf(account, pillow);
        var step = Steps(account, pillow).ElementAtOrDefault(rewardIdx) ?? throw new RefusedException(ErrorCodes.NOT_THERE);
        Claiming.RefuseUnless((share.steps & (1 << rewardIdx)) == 0, pillow.Score >= step.score);
        share.steps |= 1 << rewardIdx;
        return Answer(share, account.Give(step, CAUSE));
    }

    /// <summary>Claims all steps that are reached and left, and returns them.</summary>
    static RewardTargetList[] TakeSteps(Account account, Stuffing pillow)
    {
        var share = ShareOf(account, pillow);
        var steps = Steps(account, pillow);
        var left = steps.Where((step, i) => pillow.Score >= step.score && (share.steps & (1 << i)) == 0).ToArray();
        for (int i = 0; i < steps.Length; i++)
            if (pillow.Score >= steps[i].score) share.steps |= 1 << i;
        return left;
    }

    [Request("guildMineGetAllScoreReward")]
    static RespScoreRewardData UnpackAll(Account account)
    {
        var (_, pillow, _) = Need(account);
        return Answer(ShareOf(account, pillow), account.Give(TakeSteps(account, pillow), CAUSE));
    }

    [Request("guildMineGetPlayerScoreList")]
    static RespGuildMinePlayerScoreList GetMembers(Account account) => new()
    {
        list = Find(account) is not var (guild, pillow, _) ? [] :
        [
            .. guild.Members.Select(member => new GuildMinePlayerScoreData
            {
                accountId = member.Id, level = member.Record.level, name = member.Record.name, icon = member.Record.icon.Split('|')[0],
                score = pillow.given.GetValueOrDefault(member.Id)
            })
        ]
    };

    // ---- other Circles

    /// <summary>The score of a far Circle's pillow. It follows from the Circle's number, the season and the time.</summary>
    static int ScoreOf(int number, string season, double share)
    {
        const int LEAST = 1500, MORE = 17000;
        uint chance = FarGuilds.Hash($"{season}/pillow/{number}");
        double zeal = (chance & 0xFFFF) / 65535.0, habit = 0.7 + (chance >> 16) / 65535.0 * 0.6;
        return (int)((LEAST + MORE * zeal * zeal) * Math.Pow(share, habit)) / LUMP * LUMP;
    }

    static RespGuildMineRankData[] Rank(Guild guild, Stuffing pillow, OperationScheduleData? run, IEnumerable<int> others)
    {
        double share = run is null
            ? 1
            : Math.Clamp((guild.World.Now - run.startTime) / (double)Math.Max(1, run.endTime - run.startTime), 0, 1);
        var far = others.Select(number => new RespGuildMineRankData
        {
            guildId = FarGuilds.IdOf(number), name = FarGuilds.NameOf(guild.World, number), badge = FarGuilds.BadgeOf(number),
            guildLevel = FarGuilds.LevelOf(number), score = ScoreOf(number, pillow.scheduleId, share)
        });
        var own = new RespGuildMineRankData
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge, guildLevel = guild.Sign.level, score = pillow.Score
        };
        // Among equals the player's Circle comes first.
        RespGuildMineRankData[] rows = [.. far.Prepend(own).OrderByDescending(static row => row.score)];
        for (int i = 0; i < rows.Length; i++) rows[i].rank = i + 1;
        return rows;
    }

    static RespGuildMineRankData[] Street(Guild guild, Stuffing pillow, OperationScheduleData? run)
    {
        int first = (int)(FarGuilds.Hash($"{pillow.scheduleId}/{guild.Id}") % FarGuilds.COUNT);
        return Rank(guild, pillow, run,
            Enumerable.Range(0, NEIGHBOURS).Select(i => (first + i * NEIGHBOURS) % FarGuilds.COUNT).Distinct());
    }

    static RespGuildMineRankData[] Town(Guild guild, Stuffing pillow, OperationScheduleData? run) =>
        Rank(guild, pillow, run, Enumerable.Range(0, FarGuilds.COUNT));

    [Request("guildMineGetGroupRankData")]
    static RespCommonGetData<RespGuildMineRankData> GetStreet(Account account) =>
        new() { data = Find(account) is var (guild, pillow, run) ? Street(guild, pillow, run) : [] };

    /// <summary>The best, and the player's own Circle wherever it stands.</summary>
    [Request("guildMineGetGlobalRankData")]
    static RespCommonGetData<RespGuildMineRankData> GetTown(Account account) => new()
    {
        data = Find(account) is var (guild, pillow, run)
            ? [.. Town(guild, pillow, run).Where(row => row.rank <= SHOWN || row.guildId == guild.Id)]
            : []
    };

    // ---- prizes for places, only for those who have helped

    static int PlaceIn(RespGuildMineRankData[] rows, Guild guild) => Array.Find(rows, row => row.guildId == guild.Id)!.rank;

    static bool HasHelped(Account account, Stuffing pillow) => pillow.given.GetValueOrDefault(account.Id) > 0;

    static TplGuildActivityRankReward? StreetPrize(Account account, Guild guild, Stuffing pillow)
    {
        if (!HasHelped(account, pillow)
                || account.Tables.Row<TplGuildMine>(account.Tables.Row<TplAct>(pillow.actId)?.act.GetParam("seasonId")) is not { } season)
            return null;
        int rank = PlaceIn(Street(guild, pillow, null), guild), level = PillowRules.PrizeLevel(guild.Sign.level);
        return account.Tables.Sorted<TplGuildActivityRankReward>()
            .FirstOrDefault(row => row.rewardId == season.rankRewardId && row.level == level && row.start <= rank && rank <= row.end);
    }

    static ActRankRewardList? TownPrize(Account account, Guild guild, Stuffing pillow)
    {
        if (!HasHelped(account, pillow)) return null;
        int rank = PlaceIn(Town(guild, pillow, null), guild);
        return account.Tables.Row<TplAct>(pillow.actId)?.ranks?.list.FirstOrDefault(band => band.start <= rank && rank <= band.end);
    }

    static (Guild Guild, Stuffing Pillow, Share Share) NeedEnd(Account account) =>
        Need(account) is { Run.status: ActivityState.ENDED } found
            ? (found.Guild, found.Pillow, ShareOf(account, found.Pillow))
            : throw new RefusedException(ErrorCodes.TOO_EARLY);

    [Request("guildMineGetGroupRankReward")]
    static RespScoreRewardData TakeStreet(Account account)
    {
        var (guild, pillow, share) = NeedEnd(account);
        var prize = StreetPrize(account, guild, pillow);
        Claiming.RefuseUnless(!share.hasStreet, prize is not null);
        share.hasStreet = true;
        return Answer(share, account.Give(prize!, CAUSE));
    }

    [Request("guildMineGetGlobalRankReward")]
    static RespScoreRewardData TakeTown(Account account)
    {
        var (guild, pillow, share) = NeedEnd(account);
        var prize = TownPrize(account, guild, pillow);
        Claiming.RefuseUnless(!share.hasTown, prize is not null);
        share.hasTown = true;
        return Answer(share, account.Give(prize!, CAUSE));
    }

    // ---- what nobody has fetched

    [EverySecond]
    static void Watch(Account account)
    {
        if (account.Guild is { } guild && guild.Get<Stuffing>() is { scheduleId: not "" } pillow && account.Now >= pillow.until)
            Close(guild, pillow);
    }

    /// <summary>Ends a season for good, and sends by post what was won and not claimed. Members who came from a Circle with a later season
    /// have had their prizes there.</summary>
    static void Close(Guild guild, Stuffing pillow)
    {
        if (pillow.scheduleId != "")
            foreach (var member in guild.Members)
                if (!Townspeople.IsOne(member) && member.Get<Share>().until <= pillow.until) SendUnclaimed(member, guild, pillow);
        pillow.scheduleId = pillow.actId = "";
        pillow.given = [];
        pillow.mileposts = [];
    }

    static void SendUnclaimed(Account member, Guild guild, Stuffing pillow)
    {
        var share = ShareOf(member, pillow);
        List<WithRewards> left = [.. TakeSteps(member, pillow)];
        if (!share.hasStreet && StreetPrize(member, guild, pillow) is { } street) left.Add(street);
        if (!share.hasTown && TownPrize(member, guild, pillow) is { } town) left.Add(town);
        share.hasStreet = share.hasTown = true;
        member.SendUnclaimed([.. left, .. GuildMineGoals.TakeUnclaimed(member, pillow)]);
    }
}
