using static Town.RespCommon;

namespace Town.Server;

/// <summary>The guild's altar, a pillow: points for items that members bring home, and rewards for all of them.
/// After the season there are also prizes for the guild's rank.</summary>
static class GuildMineAltar
{
    const int NEIGHBOURS = 14, SHOWN = 50, LUMP = 10, WAITS = 1;

    /// <summary>What is saved of a guild's season.</summary>
    [Kept("Town.Server.Pillow+Stuffing")]
    public sealed class Altar
    {
        public string scheduleId = "", actId = "";

        /// <summary>The member whose calendar applies until the season ends, even if they leave: others may have another one.</summary>
        public string timekeeper = "";

        /// <summary>When it is too late to claim anything.</summary>
        public int until;

        /// <summary>What each member has given, in points.</summary>
        public Dictionary<string, int> given = [];

        /// <summary>Who was first at each milestone.</summary>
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

    /// <summary>Returns the altar of a player's guild. Null without a guild, or if no season runs or still has prizes.
    /// The first call in a season starts a new altar, and sends by post what was won with the last one and not claimed.</summary>
    public static (Guild Guild, Altar Altar, OperationScheduleData Run)? Find(Account account)
    {
        if (account.Guild is not { } guild) return null;
        var altar = guild.Get<Altar>();
        var run = account.World.Find(altar.timekeeper) is { } last ? GuildMine.Schedule(last) : null;
        if (run is null || run.scheduleId != altar.scheduleId) run = GuildMine.Schedule(guild.Timekeeper!);
        if (run is not { status: ActivityState.RUNNING or ActivityState.ENDED }) return null;
        if (altar.scheduleId != run.scheduleId)
        {
            Close(guild, altar);
            altar.scheduleId = run.scheduleId;
            altar.actId = run.actTpl!.id;
            altar.until = run.showEndTime;
            altar.timekeeper = guild.Timekeeper!.Id;
        }
        foreach (var member in guild.Members)
            if (Townspeople.IsOne(member))
                altar.given[member.Id] = Math.Max(altar.given.GetValueOrDefault(member.Id), GivenBy(member, run));
        ShareOf(account, altar);
        return (guild, altar, run);
    }

    public static (Guild Guild, Altar Altar, OperationScheduleData Run) Need(Account account) =>
        Find(account) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>How much a neighbour has brought so far. They bring something each day, some more than others.</summary>
    static int GivenBy(Account person, OperationScheduleData run)
    {
        const int LEAST = 50, MORE = 110;
        double days = Math.Clamp(person.Now - run.startTime, 0, run.endTime - run.startTime) / (double)DAY;
        return (int)(days * (LEAST + FarGuilds.Hash($"{run.scheduleId}/{person.Id}") % MORE)) / LUMP * LUMP;
    }

    /// <summary>Returns what a player has claimed in this season. The first call forgets what they claimed in the last one.</summary>
    static Share ShareOf(Account account, Altar altar)
    {
        var share = account.Get<Share>();
        if (share.scheduleId != altar.scheduleId)
        {
            share.scheduleId = altar.scheduleId;
            share.until = altar.until;
            share.steps = 0;
            share.hasStreet = false;
            share.hasTown = false;
        }
        return share;
    }

    // ---- giving

    /// <param name="itemId">Empty, with a count of 0: everything that the altar takes.</param>
    [Request<ReqGuildMineUpgradeScoreBuilding>]
    static RespGuildMineScoeData Stuff(Account account, string itemId, int count)
    {
        var (_, altar, _) = Need(account);
        if (GuildMine.Season(account) is not { } season) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (itemId == "" ? count != 0 : count < 1 || !season.scoreItemList.Contains(itemId))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        long points = 0;
        foreach (string id in itemId == "" ? season.scoreItemList : [itemId])
        {
            int pieces = itemId == "" ? account.Count(id) : count;
            if (pieces == 0) continue;
            account.Pay(id, pieces, Causes.GuildMineAltar);
            points += (long)pieces * GuildMineAltarRules.Softness(account.Need<TplItem>(id));
        }
        if (points == 0) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        int added = (int)Math.Min(points, int.MaxValue / 2);
        altar.given[account.Id] = (int)Math.Min((long)altar.given.GetValueOrDefault(account.Id) + added, int.MaxValue / 4);
        account.Did(Deeds.StuffPillow, "", itemId, added);
        return new() { totalScore = altar.Score, score = altar.Score };
    }

    // ---- steps

    static RewardTargetList[] Steps(Account account, Altar altar) => account.Tables.Row<TplAct>(altar.actId)?.scores?.targetList ?? [];

    [Request<ReqGuildGetMineRewardData>]
    static RespGuildMineScoeData GetState(Account account)
    {
        if (Find(account) is not var (guild, altar, run)) return new();
        var share = ShareOf(account, altar);
        bool isOver = run.status == ActivityState.ENDED;
        return new()
        {
            totalScore = altar.Score, score = altar.Score, rewardIdxs = share.steps,
            rankStatus = isOver && !share.hasStreet && StreetPrize(account, guild, altar) is not null ? WAITS : 0,
            globalStatus = isOver && !share.hasTown && TownPrize(account, guild, altar) is not null ? WAITS : 0
        };
    }

    static RespScoreRewardData Answer(Share share, RewardsInfo rewards) => new() { rewards = rewards, rewardIdxs = share.steps };

    [Request<ReqGuildMineGetScoreReward>]
    static RespScoreRewardData Unpack(Account account, int rewardIdx)
    {
        var (_, altar, _) = Need(account);
        var share = ShareOf(account, altar);
        var step = Steps(account, altar).ElementAtOrDefault(rewardIdx) ?? throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Claiming.RefuseUnless((share.steps & (1 << rewardIdx)) == 0, altar.Score >= step.score);
        share.steps |= 1 << rewardIdx;
        return Answer(share, account.Give(step, Causes.GuildMineAltar));
    }

    /// <summary>Claims all steps that are reached and left, and returns them.</summary>
    static RewardTargetList[] TakeSteps(Account account, Altar altar)
    {
        var share = ShareOf(account, altar);
        var steps = Steps(account, altar);
        var left = steps.Where((step, i) => altar.Score >= step.score && (share.steps & (1 << i)) == 0).ToArray();
        for (int i = 0; i < steps.Length; i++)
            if (altar.Score >= steps[i].score) share.steps |= 1 << i;
        return left;
    }

    [Request<ReqGuildMineGetAllScoreReward>]
    static RespScoreRewardData UnpackAll(Account account)
    {
        var (_, altar, _) = Need(account);
        return Answer(ShareOf(account, altar), account.Give(TakeSteps(account, altar), Causes.GuildMineAltar));
    }

    [Request<ReqGuildMineGetPlayerScoreList>]
    static RespGuildMinePlayerScoreList GetMembers(Account account) => new()
    {
        list = Find(account) is not var (guild, altar, _) ? [] :
        [
            .. guild.Members.Select(member => new GuildMinePlayerScoreData
            {
                accountId = member.Id, level = member.Record.level, name = member.Record.name, icon = member.Record.icon.Split('|')[0],
                score = altar.given.GetValueOrDefault(member.Id)
            })
        ]
    };

    // ---- other guilds

    /// <summary>The score of a far guild's altar. It follows from the guild's number, the season and the time.</summary>
    static int ScoreOf(int number, string season, double share)
    {
        const int LEAST = 1500, MORE = 17000;
        uint chance = FarGuilds.Hash($"{season}/pillow/{number}");
        double zeal = (chance & 0xFFFF) / 65535.0, habit = 0.7 + (chance >> 16) / 65535.0 * 0.6;
        return (int)((LEAST + MORE * zeal * zeal) * Math.Pow(share, habit)) / LUMP * LUMP;
    }

    static RespGuildMineRankData[] Rank(Guild guild, Altar altar, OperationScheduleData? run, IEnumerable<int> others)
    {
        double share = run is null
            ? 1
            : Math.Clamp((guild.World.Now - run.startTime) / (double)Math.Max(1, run.endTime - run.startTime), 0, 1);
        var far = others.Select(number => new RespGuildMineRankData
        {
            guildId = FarGuilds.IdOf(number), name = FarGuilds.NameOf(guild.World, number), badge = FarGuilds.BadgeOf(number),
            guildLevel = FarGuilds.LevelOf(number), score = ScoreOf(number, altar.scheduleId, share)
        });
        var own = new RespGuildMineRankData
        {
            guildId = guild.Id, name = guild.Sign.name, badge = guild.Sign.badge, guildLevel = guild.Sign.level, score = altar.Score
        };
        // Among equals the player's guild comes first.
        RespGuildMineRankData[] rows = [.. far.Prepend(own).OrderByDescending(static row => row.score)];
        for (int i = 0; i < rows.Length; i++) rows[i].rank = i + 1;
        return rows;
    }

    static RespGuildMineRankData[] Street(Guild guild, Altar altar, OperationScheduleData? run)
    {
        int first = (int)(FarGuilds.Hash($"{altar.scheduleId}/{guild.Id}") % FarGuilds.COUNT);
        return Rank(guild, altar, run,
            Enumerable.Range(0, NEIGHBOURS).Select(i => (first + i * NEIGHBOURS) % FarGuilds.COUNT).Distinct());
    }

    static RespGuildMineRankData[] Town(Guild guild, Altar altar, OperationScheduleData? run) =>
        Rank(guild, altar, run, Enumerable.Range(0, FarGuilds.COUNT));

    [Request<ReqGuildMineGetGroupRankData>]
    static RespCommonGetData<RespGuildMineRankData> GetStreet(Account account) =>
        new() { data = Find(account) is var (guild, altar, run) ? Street(guild, altar, run) : [] };

    /// <summary>The best, and the player's own guild wherever it stands.</summary>
    [Request<ReqGuildMineGetGlobalRankData>]
    static RespCommonGetData<RespGuildMineRankData> GetTown(Account account) => new()
    {
        data = Find(account) is var (guild, altar, run)
            ? [.. Town(guild, altar, run).Where(row => row.rank <= SHOWN || row.guildId == guild.Id)]
            : []
    };

    // ---- prizes for places, only for those who have helped

    static int PlaceIn(RespGuildMineRankData[] rows, Guild guild) => Array.Find(rows, row => row.guildId == guild.Id)!.rank;

    static bool HasHelped(Account account, Altar altar) => altar.given.GetValueOrDefault(account.Id) > 0;

    static TplGuildActivityRankReward? StreetPrize(Account account, Guild guild, Altar altar)
    {
        if (!HasHelped(account, altar)
                || account.Tables.Row<TplGuildMine>(account.Tables.Row<TplAct>(altar.actId)?.act.seasonId) is not { } season)
            return null;
        int rank = PlaceIn(Street(guild, altar, null), guild), level = GuildMineAltarRules.PrizeLevel(guild.Sign.level);
        return account.Tables.Sorted<TplGuildActivityRankReward>()
            .FirstOrDefault(row => row.rewardId == season.rankRewardId && row.level == level && row.start <= rank && rank <= row.end);
    }

    static ActRankRewardList? TownPrize(Account account, Guild guild, Altar altar)
    {
        if (!HasHelped(account, altar)) return null;
        int rank = PlaceIn(Town(guild, altar, null), guild);
        return account.Tables.Row<TplAct>(altar.actId)?.ranks?.list.FirstOrDefault(band => band.start <= rank && rank <= band.end);
    }

    static (Guild Guild, Altar Altar, Share Share) NeedEnd(Account account) =>
        Need(account) is { Run.status: ActivityState.ENDED } found
            ? (found.Guild, found.Altar, ShareOf(account, found.Altar))
            : throw new RefusedException(ErrorCodes.TOO_EARLY);

    [Request<ReqGuildMineGetGroupRankReward>]
    static RespScoreRewardData TakeStreet(Account account)
    {
        var (guild, altar, share) = NeedEnd(account);
        var prize = StreetPrize(account, guild, altar);
        Claiming.RefuseUnless(!share.hasStreet, prize is not null);
        share.hasStreet = true;
        return Answer(share, account.Give(prize!, Causes.GuildMineAltar));
    }

    [Request<ReqGuildMineGetGlobalRankReward>]
    static RespScoreRewardData TakeTown(Account account)
    {
        var (guild, altar, share) = NeedEnd(account);
        var prize = TownPrize(account, guild, altar);
        Claiming.RefuseUnless(!share.hasTown, prize is not null);
        share.hasTown = true;
        return Answer(share, account.Give(prize!, Causes.GuildMineAltar));
    }

    // ---- what nobody has fetched

    [EverySecond]
    static void Watch(Account account)
    {
        if (account.Guild is { } guild && guild.Get<Altar>() is { scheduleId: not "" } altar && account.Now >= altar.until)
            Close(guild, altar);
    }

    /// <summary>Sends a player who leaves the guild what they have won there by now: only their own goals if they have never helped.</summary>
    [Hears]
    static void SendAfter(Account account, Deed deed)
    {
        if (deed.What != Deeds.LeaveGuild || account.World.FindGuild(deed.Id) is not { } guild
                || guild.Get<Altar>() is not { scheduleId: not "" } altar || account.World.Find(altar.timekeeper) is not { } timekeeper)
            return;
        if (!HasHelped(account, altar))
        {
            account.SendUnclaimed(GuildMineGoals.TakeUnclaimedGoals(account));
            return;
        }
        bool isRunning = GuildMine.Schedule(timekeeper) is { status: ActivityState.RUNNING } run && run.scheduleId == altar.scheduleId;
        SendUnclaimed(account, guild, altar, isOver: !isRunning);
    }

    /// <summary>Ends a season for good, and sends by post what was won and not claimed.</summary>
    static void Close(Guild guild, Altar altar)
    {
        if (altar.scheduleId != "")
            foreach (var member in guild.Members) SendUnclaimed(member, guild, altar, isOver: true);
        altar.scheduleId = altar.actId = "";
        altar.given = [];
        altar.mileposts = [];
    }

    /// <summary>Sends a player what they have won and not claimed. Those who came from a guild with a later season have had their prizes
    /// there.</summary>
    /// <param name="isOver">Whether the season has ended, so that there are prizes for places, too.</param>
    static void SendUnclaimed(Account member, Guild guild, Altar altar, bool isOver)
    {
        if (Townspeople.IsOne(member) || member.Get<Share>().until > altar.until) return;
        var share = ShareOf(member, altar);
        List<WithRewards> left = [.. TakeSteps(member, altar)];
        if (isOver)
        {
            if (!share.hasStreet && StreetPrize(member, guild, altar) is { } street) left.Add(street);
            if (!share.hasTown && TownPrize(member, guild, altar) is { } town) left.Add(town);
            share.hasStreet = share.hasTown = true;
        }
        member.SendUnclaimed([.. left, .. GuildMineGoals.TakeUnclaimed(member, altar)]);
    }
}
