using static Town.RespCommon;

namespace Town.Server;

/// <summary>The guild contest (Tuesday Regatta), as one guild takes part in it:
/// the season, its rounds, and the members who compete.</summary>
static class GuildAct
{
    /// <summary>The season that a guild is in, its rules, the round (from 0; -1 before the first) and its stage.</summary>
    public sealed record Moment(OperationScheduleData Run, TplGuildActivity Season, int Round, int Stage)
    {
        public bool IsActive => Round >= 0 && Stage == GuildContest.STAGE_ACTIVE;
    }

    /// <summary>What is saved of a guild's season.</summary>
    [Kept("Town.Server.Regatta+Crew")]
    public sealed class Crew
    {
        public string scheduleId = "";
        public List<Heat> heats = [];
        public List<RespGuildActWaitTask> board = [];
        public List<RespGuildActTaskLog> log = [];
        public int logged;

        /// <summary>The season before, with its rounds and its total.</summary>
        public string lastId = "";
        public List<Heat> lastHeats = [];
        public long before;

        /// <summary>The total of this season: its two best rounds count.</summary>
        public long Total =>
            heats.Where(static heat => heat.isOver)
                .Select(static (heat, round) => Report(heat, round).resTotalScore)
                .OrderDescending().Take(GuildContest.COUNTED_ROUNDS).Sum();
    }

    /// <summary>A round of the season.</summary>
    public sealed class Heat
    {
        public int level;
        public bool isOver;
        public Dictionary<string, Rower> rowers = [];

        /// <summary>The score after each day that is over.</summary>
        public List<int> days = [];

        /// <summary>The guild's place at the end, and its league in the next round.</summary>
        public int rank, nextLevel;

        /// <summary>Who has claimed which prizes.</summary>
        public HashSet<string> placePaid = [], chestsPaid = [], seasonPaid = [];

        /// <summary>How many take part, without players who came late. Rivals and chests are measured by that.</summary>
        public int Players => rowers.Values.Count(static rower => rower is { IsIn: true, isLate: false });

        public int Score => rowers.Values.Sum(static rower => rower.work.score);
    }

    /// <summary>A member in a round.</summary>
    public sealed class Rower
    {
        /// <summary>The member's record, as the client knows it.</summary>
        public RespGuildActData work = new();
        public int delTaskTimes, lastScoreTime;

        /// <summary>Whether this is a player who came after the others had begun.</summary>
        public bool isLate;

        /// <summary>When the member may reserve the task of a place again, by place.</summary>
        public Dictionary<int, int> retains = [];

        /// <summary>Whether the member has taken part in the round, even if they have left the guild since.</summary>
        public bool IsIn => work.status != QMConfig.GUILD_ACT_JOIN_STATUS_NOTJOIN;

        /// <summary>Whether the member takes part now. Only then are there tasks and prizes: nobody is paid in two guilds.</summary>
        public bool IsAboard => IsIn && work.status != QMConfig.GUILD_ACT_JOIN_STATUS_EXIT;

        public void ClearTask()
        {
            work.taskId = work.logicTaskId = "";
            work.time = work.curr = 0;
        }
    }

    public static Moment? At(Guild guild) => guild.Timekeeper is { } member ? At(member) : null;

    public static Moment? At(Account account)
    {
        foreach (var row in account.Tables.Sorted<TplAct>())
        {
            if (row.act?.logic != QMConfig.LOGIC_ACTIVITY_GUILDACT || ScheduleRequests.FindRun(account, row) is not { } run
                    || account.Tables.Row<TplGuildActivity>(run.actTpl?.seasonId) is not { } season)
                continue;
            int progress = GuildContest.At(run, season, account.Now).Progress;
            if (progress > 0) return new(run, season, progress / 10 - 1, progress % 10);
        }
        return null;
    }

    /// <summary>Returns the records of a player's guild, brought up to the current round. Null while there is none.</summary>
    public static (Guild Guild, Crew Crew, Heat Heat, Moment Now)? Of(Account account)
    {
        if (account.Guild is not { } guild || At(guild) is not { Round: >= 0 } now) return null;
        var crew = guild.Get<Crew>();
        if (crew.scheduleId != now.Run.scheduleId)
        {
            Close(guild, crew, now, isLast: true);
            crew.before = crew.Total;
            crew.lastId = crew.scheduleId;
            crew.lastHeats = crew.heats;
            crew.scheduleId = now.Run.scheduleId;
            crew.heats = [];
            crew.board = [];
            crew.log = [];
            crew.logged = 0;
        }
        while (crew.heats.Count <= now.Round)
        {
            Close(guild, crew, now, isLast: false);
            crew.heats.Add(new() { level = Math.Max(1, guild.Sign.level) });
            crew.board = [];
            crew.log = [];
            guild.TellSign(); // not all members have seen the new league
        }
        var heat = crew.heats[now.Round];
        GuildActRace.Note(heat, now, account.Now);
        bool hasBegun = heat.Players > 0;
        if (!now.IsActive) Settle(guild, crew, now.Season);
        else
            foreach (var member in guild.Members)
                if (heat.rowers.GetValueOrDefault(member.Id) is not { } rower)
                {
                    if (!Townspeople.IsQuiet(member))
                        heat.rowers[member.Id] = Join(member, isLate: hasBegun && !Townspeople.IsOne(member));
                }
                else if (rower is { IsIn: true, IsAboard: false }) rower.work.status = QMConfig.GUILD_ACT_JOIN_STATUS_JOINED; // is back
        return (guild, crew, heat, now);
    }

    static Rower Join(Account member, bool isLate)
    {
        member.Membership.currActSign = member.Membership.actSign;
        return new()
        {
            isLate = isLate,
            work = new()
            {
                guildStatus = 1,
                status = member.Membership.actSign == 1 ? QMConfig.GUILD_ACT_JOIN_STATUS_JOINED : QMConfig.GUILD_ACT_JOIN_STATUS_NOTJOIN
            }
        };
    }

    /// <summary>Returns the records for a request about the contest. Refuses players who don't take part.</summary>
    public static (Guild Guild, Crew Crew, Rower Rower, Moment Now) Need(Account account) =>
        Of(account) is { Now.IsActive: true } found && found.Heat.rowers.GetValueOrDefault(account.Id) is { IsAboard: true } rower
            ? (found.Guild, found.Crew, rower, found.Now)
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Closes the last round before the next one begins. Prizes that nobody has claimed are sent by post.</summary>
    static void Close(Guild guild, Crew crew, Moment now, bool isLast)
    {
        if (crew.heats is not [.., var heat]) return;
        Settle(guild, crew, now.Season);
        foreach (var (id, rower) in heat.rowers)
            if (rower.IsAboard && guild.World.Find(id) is { } member) GuildActPrizes.SendUnclaimed(member, guild, crew, heat, now, isLast);
    }

    /// <summary>Takes a player who leaves the guild during a round out of the contest, and off their task.
    /// If the round is over, their prizes are sent after them.</summary>
    [Hears]
    static void StepOut(Account account, Deed deed)
    {
        if (deed.What != Deeds.LeaveGuild || account.World.FindGuild(deed.Id) is not { } guild) return;
        if (guild.Get<Crew>() is not { heats: [.., var heat] } crew) return;
        if (heat.rowers.GetValueOrDefault(account.Id) is not { IsAboard: true } rower) return;
        // Those who stay know the season, unless it was that of the one who leaves.
        if (new[] { At(guild), At(account) }.FirstOrDefault(season => season?.Run.scheduleId == crew.scheduleId) is not { } now) return;
        if (heat.isOver) GuildActPrizes.SendUnclaimed(account, guild, crew, heat, now, crew.heats.Count == now.Season.times);
        else
        {
            GuildActBoard.Leave(guild, crew, account, rower);
            rower.work.status = QMConfig.GUILD_ACT_JOIN_STATUS_EXIT;
        }
    }

    /// <summary>Ends the current round, if it hasn't ended yet.</summary>
    static void Settle(Guild guild, Crew crew, TplGuildActivity season)
    {
        var heat = crew.heats[^1];
        if (heat.isOver) return;
        heat.isOver = true;
        foreach (var (id, rower) in heat.rowers)
        {
            if (guild.World.Find(id) is { } member) PayUnreported(member, rower);
            rower.ClearTask();
        }
        GuildActRace.End(guild, crew, season);
    }

    /// <summary>Pays for a task that is done but wasn't reported. Returns false if there is none.</summary>
    public static bool PayUnreported(Account member, Rower rower)
    {
        if (GuildActBoard.Work(member, rower) is not { } work || rower.work.curr < work.targetNum) return false;
        Pay(member, rower, work);
        return true;
    }

    /// <summary>Pays for a task: points for the guild, and as many tokens as the player has room for.</summary>
    public static RewardsInfo Pay(Account member, Rower rower, TplGuildActivityTask work)
    {
        rower.work.score += work.score;
        rower.lastScoreTime = member.Now;
        string token = member.Settings.GuildGoodsItemId;
        int room = member.Need<TplItem>(token).maxStack - member.Count(token),
            coins = Math.Min(GuildContest.CoinsOf(work, At(member)?.Season), room);
        return coins > 0 ? member.Give([token], [coins], [QMConfig.MAPITEM_TYPE_ITEM], Causes.GuildFinishTask) : new();
    }

    // ---- what the client asks

    [Request<ReqGuildGetActivityData>]
    static RespGuildActData GetRecord(Account account) =>
        Of(account)?.Heat.rowers.GetValueOrDefault(account.Id)?.work ?? new() { guildStatus = account.Guild is null ? 0 : 1 };

    [Request<ReqGuildSetActivitySign>]
    static void Sign(Account account, int actSign)
    {
        if (actSign is not (0 or 1)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (At(account) is { } now
                && GuildContest.IsGrouping(now.Run.startTime, now.Season, account.Settings.GuildActivityGroupTime, account.Now))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        account.Membership.actSign = actSign;
        account.Guild?.Renew(account);
    }

    [Request<ReqGuildGetTaskStatistics>]
    static RespCommonGetData<RespGuildActTaskStastic> GetStatistics(Account account) => new()
    {
        data = Of(account) is not { } found ? [] : [.. found.Heat.rowers.Where(static entry => entry.Value.IsIn).Select(entry =>
        {
            var member = account.World.Find(entry.Key);
            var rower = entry.Value;
            return new RespGuildActTaskStastic
            {
                playerId = entry.Key, name = member?.Record.name ?? "", level = member?.Record.level ?? 0, score = rower.work.score,
                getTaskNum = rower.work.getTaskNum, buyTaskNum = rower.work.buyTaskNum,
                delTaskTimes = rower.delTaskTimes, lastScoreTime = rower.lastScoreTime,
                status = member?.Guild == found.Guild ? rower.work.status : QMConfig.GUILD_ACT_JOIN_STATUS_EXIT
            };
        })]
    };

    [Request<ReqGuildGetAllActivityData>]
    static RespCommonGetData<RespGuildActHistory> GetRounds(Account account) =>
        new() { data = [.. Of(account)?.Crew.heats.Select(Report) ?? []] };

    const int PER_ROWER = 20, PER_DELETED = 10, PER_PLACE = 20, LAST_PLACE = 15, SHOWN = 10000;

    static int WorthOfPlace(int rank) => rank > 0 ? (LAST_PLACE - rank) * PER_PLACE : 0;

    /// <summary>What a round is worth as a whole:
    /// points, something for the place and for each participant, and less for every task that was deleted.</summary>
    public static long Worth(int score, int rank, int players, int deleted = 0) =>
        Math.Max(0, score + WorthOfPlace(rank) + players * PER_ROWER - deleted * PER_DELETED) * (long)SHOWN;

    static RespGuildActHistory Report(Heat heat, int round)
    {
        int deleted = heat.rowers.Values.Sum(static rower => rower.delTaskTimes);
        return new()
        {
            times = round, level = heat.level, playerNum = heat.Players, score = heat.Score, scoreRewardNum = -1, delTaskTimes = deleted,
            rank = heat.rank, resScore = heat.Score, resRankReward = WorthOfPlace(heat.rank), resPlayer = heat.Players * PER_ROWER,
            resDelTask = deleted * PER_DELETED, resTotalScore = Worth(heat.Score, heat.rank, heat.Players, deleted)
        };
    }
}
