using static Town.RespCommon;

namespace Town.Server;

/// <summary>The guild contest (Tuesday Regatta), as one guild takes part in it:
/// the season, its rounds, and the members who compete.</summary>
static class GuildAct
{
    /// <summary>The season that a guild is in, its rules, the round (from 0; -1 before the first) and its stage.</summary>
    public sealed record Moment(OperationScheduleData Run, TplGuildActivity Season, int RoundIndex, int Stage)
    {
        public bool IsActive => RoundIndex >= 0 && Stage == GuildContest.STAGE_ACTIVE;
    }

    /// <summary>What is saved of a guild's season.</summary>
    [Kept("Town.Server.Regatta+Crew")]
    public sealed class Record
    {
        public string scheduleId = "";
        public List<Round> heats = [];
        public List<RespGuildActWaitTask> board = [];
        public List<RespGuildActTaskLog> log = [];
        public int logged;

        /// <summary>The season before, with its rounds and its total.</summary>
        public string lastId = "";
        public List<Round> lastHeats = [];
        public long before;

        /// <summary>The total of this season: its two best rounds count.</summary>
        public long Total =>
            heats.Where(static round => round.isOver)
                .Select(static (round, index) => Report(round, index).resTotalScore)
                .OrderDescending().Take(GuildContest.COUNTED_ROUNDS).Sum();
    }

    /// <summary>A round of the season.</summary>
    public sealed class Round
    {
        public int level;
        public bool isOver;
        public Dictionary<string, Participant> rowers = [];

        /// <summary>The score after each day that is over.</summary>
        public List<int> days = [];

        /// <summary>The guild's place at the end, and its league in the next round.</summary>
        public int rank, nextLevel;

        /// <summary>Who has claimed which prizes.</summary>
        public HashSet<string> placePaid = [], chestsPaid = [], seasonPaid = [];

        /// <summary>How many take part, without players who came late. Rivals and chests are measured by that.</summary>
        public int Players => rowers.Values.Count(static participant => participant is { IsIn: true, isLate: false });

        public int Score => rowers.Values.Sum(static participant => participant.work.score);
    }

    /// <summary>A member in a round.</summary>
    public sealed class Participant
    {
        /// <summary>What the client knows about the member.</summary>
        public RespGuildActData work = new();
        public int delTaskTimes, lastScoreTime;

        /// <summary>Whether this is a player who came after the others had begun.</summary>
        public bool isLate;

        /// <summary>When the member may reserve the task of a place again, by place.</summary>
        public Dictionary<int, int> retains = [];

        /// <summary>Whether the member has taken part in the round, even if they have left the guild since.</summary>
        public bool IsIn => work.status != QMConfig.GUILD_ACT_JOIN_STATUS_NOTJOIN;

        /// <summary>Whether the member takes part now. Only then are there tasks and prizes: nobody is paid in two guilds.</summary>
        public bool TakesPart => IsIn && work.status != QMConfig.GUILD_ACT_JOIN_STATUS_EXIT;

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
    public static (Guild Guild, Record Record, Round Round, Moment Now)? Of(Account account)
    {
        if (account.Guild is not { } guild || At(guild) is not { RoundIndex: >= 0 } now) return null;
        var record = guild.Get<Record>();
        if (record.scheduleId != now.Run.scheduleId)
        {
            Close(guild, record, now, isLast: true);
            record.before = record.Total;
            record.lastId = record.scheduleId;
            record.lastHeats = record.heats;
            record.scheduleId = now.Run.scheduleId;
            record.heats = [];
            record.board = [];
            record.log = [];
            record.logged = 0;
        }
        while (record.heats.Count <= now.RoundIndex)
        {
            Close(guild, record, now, isLast: false);
            record.heats.Add(new() { level = Math.Max(1, guild.Sign.level) });
            record.board = [];
            record.log = [];
            guild.TellSign(); // not all members have seen the new league
        }
        var round = record.heats[now.RoundIndex];
        GuildActRace.Note(round, now, account.Now);
        bool hasBegun = round.Players > 0;
        if (!now.IsActive) Settle(guild, record, now.Season);
        else
            foreach (var member in guild.Members)
                if (round.rowers.GetValueOrDefault(member.Id) is not { } participant)
                {
                    if (!Townspeople.IsQuiet(member))
                        round.rowers[member.Id] = Join(member, isLate: hasBegun && !Townspeople.IsOne(member));
                }
                else if (participant is { IsIn: true, TakesPart: false })
                    participant.work.status = QMConfig.GUILD_ACT_JOIN_STATUS_JOINED; // is back
        return (guild, record, round, now);
    }

    static Participant Join(Account member, bool isLate)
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
    public static (Guild Guild, Record Record, Participant Participant, Moment Now) Need(Account account) =>
        Of(account) is { Now.IsActive: true } found && found.Round.rowers.GetValueOrDefault(account.Id) is { TakesPart: true } participant
            ? (found.Guild, found.Record, participant, found.Now)
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Closes the last round before the next one begins. Prizes that nobody has claimed are sent by post.</summary>
    static void Close(Guild guild, Record record, Moment now, bool isLast)
    {
        if (record.heats is not [.., var round]) return;
        Settle(guild, record, now.Season);
        foreach (var (id, participant) in round.rowers)
            if (participant.TakesPart && guild.World.Find(id) is { } member)
                GuildActPrizes.SendUnclaimed(member, guild, record, round, now, isLast);
    }

    /// <summary>Takes a player who leaves the guild during a round out of the contest, and off their task.
    /// If the round is over, their prizes are sent after them.</summary>
    [Hears]
    static void StepOut(Account account, Deed deed)
    {
        if (deed.What != Deeds.LeaveGuild || account.World.FindGuild(deed.Id) is not { } guild) return;
        if (guild.Get<Record>() is not { heats: [.., var round] } record) return;
        if (round.rowers.GetValueOrDefault(account.Id) is not { TakesPart: true } participant) return;
        // Those who stay know the season, unless it was that of the one who leaves.
        if (new[] { At(guild), At(account) }.FirstOrDefault(season => season?.Run.scheduleId == record.scheduleId) is not { } now) return;
        if (round.isOver) GuildActPrizes.SendUnclaimed(account, guild, record, round, now, record.heats.Count == now.Season.times);
        else
        {
            GuildActBoard.Leave(guild, record, account, participant);
            participant.work.status = QMConfig.GUILD_ACT_JOIN_STATUS_EXIT;
        }
    }

    /// <summary>Ends the current round, if it hasn't ended yet.</summary>
    static void Settle(Guild guild, Record record, TplGuildActivity season)
    {
        var round = record.heats[^1];
        if (round.isOver) return;
        round.isOver = true;
        foreach (var (id, participant) in round.rowers)
        {
            if (guild.World.Find(id) is { } member) PayUnreported(member, participant);
            participant.ClearTask();
        }
        GuildActRace.End(guild, record, season);
    }

    /// <summary>Pays for a task that is done but wasn't reported. Returns false if there is none.</summary>
    public static bool PayUnreported(Account member, Participant participant)
    {
        if (GuildActBoard.Work(member, participant) is not { } work || participant.work.curr < work.targetNum) return false;
        Pay(member, participant, work);
        return true;
    }

    /// <summary>Pays for a task: points for the guild, and as many tokens as the player has room for.</summary>
    public static RewardsInfo Pay(Account member, Participant participant, TplGuildActivityTask work)
    {
        participant.work.score += work.score;
        participant.lastScoreTime = member.Now;
        string token = member.Settings.GuildGoodsItemId;
        int room = member.Need<TplItem>(token).maxStack - member.Count(token),
            coins = Math.Min(GuildContest.CoinsOf(work, At(member)?.Season), room);
        return coins > 0 ? member.Give([token], [coins], [QMConfig.MAPITEM_TYPE_ITEM], Causes.GuildFinishTask) : new();
    }

    // ---- what the client asks

    [Request<ReqGuildGetActivityData>]
    static RespGuildActData GetData(Account account) =>
        Of(account)?.Round.rowers.GetValueOrDefault(account.Id)?.work ?? new() { guildStatus = account.Guild is null ? 0 : 1 };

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
        data = Of(account) is not { } found ? [] : [.. found.Round.rowers.Where(static entry => entry.Value.IsIn).Select(entry =>
        {
            var member = account.World.Find(entry.Key);
            var participant = entry.Value;
            return new RespGuildActTaskStastic
            {
                playerId = entry.Key, name = member?.Record.name ?? "", level = member?.Record.level ?? 0, score = participant.work.score,
                getTaskNum = participant.work.getTaskNum, buyTaskNum = participant.work.buyTaskNum,
                delTaskTimes = participant.delTaskTimes, lastScoreTime = participant.lastScoreTime,
                status = member?.Guild == found.Guild ? participant.work.status : QMConfig.GUILD_ACT_JOIN_STATUS_EXIT
            };
        })]
    };

    [Request<ReqGuildGetAllActivityData>]
    static RespCommonGetData<RespGuildActHistory> GetRounds(Account account) =>
        new() { data = [.. Of(account)?.Record.heats.Select(Report) ?? []] };

    const int PER_PLAYER = 20, PER_DELETED = 10, PER_PLACE = 20, LAST_PLACE = 15, SHOWN = 10000;

    static int WorthOfPlace(int rank) => rank > 0 ? (LAST_PLACE - rank) * PER_PLACE : 0;

    /// <summary>What a round is worth as a whole:
    /// points, something for the place and for each participant, and less for every task that was deleted.</summary>
    public static long Worth(int score, int rank, int players, int deleted = 0) =>
        Math.Max(0, score + WorthOfPlace(rank) + players * PER_PLAYER - deleted * PER_DELETED) * (long)SHOWN;

    static RespGuildActHistory Report(Round round, int index)
    {
        int deleted = round.rowers.Values.Sum(static participant => participant.delTaskTimes);
        return new()
        {
            times = index, level = round.level, playerNum = round.Players, score = round.Score, scoreRewardNum = -1, delTaskTimes = deleted,
            rank = round.rank, resScore = round.Score, resRankReward = WorthOfPlace(round.rank), resPlayer = round.Players * PER_PLAYER,
            resDelTask = deleted * PER_DELETED, resTotalScore = Worth(round.Score, round.rank, round.Players, deleted)
        };
    }
}
