/*
 * Sends what the player does in the contest and writes the answers into the caches that the loads
 * and pushes also fill. A typical method asks, returns false or null if no reply came, copies the
 * reply into the state, and then raises the events that make listeners read it again. Rewards are
 * marked as done here as well, so their signs go out without a new load. GuildGetAllActivityData
 * differs, as callers at the same time share one request and the result replaces the whole
 * history.
 */
using static Town.RespCommon;

namespace Town;

// What the player does in the contest. A second tap does nothing while the first has no answer.
public partial class ModuleGuildAct
{
    /// <summary>The request for the past rounds that is under way. Windows that ask at the same time share its answer.</summary>
    Task<RespCommonGetData<RespGuildActHistory>?>? _taskGetAllAct;

    static string Self => moduleUser.userId;

    static Task<bool> Send(Request request) => moduleNet.SendOnceAsync(request);

    static Task<T?> Ask<T>(Request<T> request) where T : class => moduleNet.SendOnceAsync(request);

    /// <summary>
    /// Goes through SendAsync, so the rule about second taps in Send and Ask doesn't cover lists.
    /// Null stands for a missing reply as well as a reply without data.
    /// </summary>
    static async Task<T[]?> AskList<T>(Request<RespCommonGetData<T>> request) => (await moduleNet.SendAsync(request))?.data;

    static void Show(RespGetCommonReward reply) =>
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);

    // ---- tasks

    public async Task<bool> GuildStartTask(int index, string taskId)
    {
        if (await Ask(new ReqGuildStartTask(index, taskId)) is not { } reply)
        {
            // A failed start also drops lastWaitTask, and listeners are told only if there was one
            // to drop.
            if (lastWaitTask is null) return false;
            lastWaitTask = null;
            DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
            return false;
        }
        if (_actData is { } record)
        {
            record.taskId = reply.taskId;
            record.logicTaskId = reply.logicTaskId;
            record.time = reply.time;
            record.curr = reply.curr;
            record.getTaskNum = reply.getTaskNum;
        }
        // The player's own entry is written from the reply, so GetRecvTasks and GetTaskLogs can
        // show the task without waiting for a push.
        _dictTasking[Self] = new() { playerId = Self, taskId = reply.taskId, logicTaskId = reply.logicTaskId, time = reply.time };
        // The index comes as text: "3" sets the time of place 3, while an empty text doesn't parse
        // and leaves the places alone.
        if (int.TryParse(reply.lastRetainIndex, out int kept)) _dictRetain[kept] = reply.lastRetainTime;
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        return true;
    }

    /// <summary>Reserves a task of the board for the player.</summary>
    public async Task<bool> GuildRetainTask(int index, string taskId)
    {
        // The reservation itself, which GetReservedTaskId looks for in _dictWaitTask, is not
        // written here; it comes with the news of the board.
        if (await Ask(new ReqGuildRetainTask(index, taskId)) is not { } reply) return false;
        if (int.TryParse(reply.lastRetainIndex, out int kept)) _dictRetain[kept] = reply.lastRetainTime;
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        return true;
    }

    public async Task<bool> GuildCancelRetainTask(int index)
    {
        if (await Ask(new ReqGuildCancelRetainTask(index)) is not { } reply) return false;
        _dictRetain[index] = reply.time;
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        return true;
    }

    /// <summary>
    /// Changes nothing locally; the board follows when its news is merged.
    /// </summary>
    public Task<bool> GuildDeleteTask(int index, string taskId) => Send(new ReqGuildDeleteTask(index, taskId));

    /// <summary>Brings the next task to an empty place at once, for gems.</summary>
    public Task<bool> GuildSpeedTask(int index, int cost) => Send(new ReqGuildSpeedTask(index, cost));

    public async Task<bool> GuildFinishTask()
    {
        if (await Ask(new ReqGuildFinishTask()) is not { } reply) return false;
        if (_actData is { } record)
        {
            record.taskId = reply.taskId;
            record.logicTaskId = reply.logicTaskId;
            record.time = reply.time;
            record.curr = reply.curr;
            record.score = reply.score;
        }
        _dictTasking[Self] = new() { playerId = Self, taskId = reply.taskId, logicTaskId = reply.logicTaskId, time = reply.time };
        // Has to be cleared before the events, or GetActDataForHUD could still fall back on the
        // finished task.
        _lastTaskInfo = null; // it is paid
        Show(reply);
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        DispatchEvent(EVENT_GUILD_ACT_SCORE_CHANGE);
        // Not awaited, so the method returns before the history is in; its arrival raises the
        // score event once more.
        GuildGetAllActivityData().Forget(); // for the guild's new score
        return true;
    }

    public async Task<bool> GuildCancelTask()
    {
        if (!await Send(new ReqGuildCancelTask())) return false;
        if (_actData is { } record)
        {
            /// <summary>
            /// An empty logicTaskId makes HasReceivedTask false. getTaskNum stays as it is, so a
            /// player with 3 of 5 tasks taken still has 3 of 5 after cancelling.
            /// </summary>
            record.taskId = record.logicTaskId = "";
            record.time = record.curr = 0;
        }
        _dictTasking.Remove(Self);
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        return true;
    }

    public async Task<bool> GuildBuyTaskTimes()
    {
        if (await Ask(new ReqGuildBuyTaskTimes()) is not { } reply) return false;
        // The purchase went through even if no record is loaded, so this is a success with nothing
        // to update.
        if (_actData is not { } record) return true;
        record.buyTaskNum = reply.buyTaskNum ?? record.buyTaskNum;
        DispatchEvent(EVENT_GUILD_ACT_TASK_CHANGE);
        return true;
    }

    // ---- rankings

    public async Task<RespGuildActGroupRankData[]?> GuildGetActivityGroupRankData()
    {
        if (await AskList(new ReqGuildGetActivityGroupRankData()) is not { } rows) return null;
        Array.Sort(rows, static (a, b) => a.rank.CompareTo(b.rank));
        // Only the first ranking is kept, together with its stage, which GetGuildScore checks
        // before it uses the rows. Later answers are returned but don't replace it. The caller
        // gets the same array, so changing it changes the kept one.
        if (lastShowGroupRank is null)
        {
            lastShowGroupRank = rows;
            stageWhenGroupRank = GetCurrentStageInfo();
        }
        return rows;
    }

    /// <param name="type">0: the best; else all of them, with a last row of rank -1.</param>
    public async Task<RespGuildActGlobalRankData[]?> GuildGetActivityGlobalRankData(int type)
    {
        if (await AskList(new ReqGuildGetActivityGlobalRankData(type)) is not { } rows) return null;
        var sorted = rows.OrderBy(static row => row.rank);
        // The extra row is added after sorting, since its rank of -1 would otherwise put it first.
        return type == QMConfig.GUILD_ACT_GLOBAL_RANK_TOP3 ? [.. sorted] : [.. sorted, new() { rank = -1 }];
    }

    /// <summary>
    /// At equal scores the earlier lastScoreTime comes first: 50 at time 90 stands before 50 at
    /// time 100. The player id settles what is still equal.
    /// </summary>
    public async Task<RespGuildActTaskStastic[]?> GuildGetTaskStatistics() =>
        await AskList(new ReqGuildGetTaskStatistics()) is { } rows
            ? [.. rows.OrderByDescending(static row => row.score).ThenBy(static row => row.lastScoreTime)
                .ThenBy(static row => row.playerId, StringComparer.Ordinal)]
            : null;

    /// <summary>Loads the rounds of the season, by number from 0.</summary>
    public async Task<Dictionary<int, RespGuildActHistory>?> GuildGetAllActivityData()
    {
        var asked = _taskGetAllAct ??= moduleNet.SendAsync(new ReqGuildGetAllActivityData());
        var reply = await asked;
        // Several callers may wait for one request. If the first has cleared the field and a new
        // request has begun, the others must not clear that one, hence the comparison.
        if (_taskGetAllAct == asked) _taskGetAllAct = null;
        if (reply?.data is not { } rounds) return null;
        Dictionary<int, RespGuildActHistory> history = [];
        foreach (var round in rounds)
        {
            // A negative number means the reply has no count, so it is worked out from the round's
            // score, members and league.
            if (round.scoreRewardNum < 0) round.scoreRewardNum = GetScoreRewardCount(round.score, round.playerNum, round.level);
            history[round.times] = round;
        }
        // Cache and stage are set together, as GetRounds judges the one by the other. A failed
        // load has returned before this and leaves both as they were.
        _historyCache = history;
        _stageWhenCache = GetCurrentStageInfo();
        DispatchEvent(EVENT_GUILD_ACT_SCORE_CHANGE);
        return history;
    }

    /// <summary>Returns the trophies of a guild, by the league in which it won them.</summary>
    public async Task<Dictionary<int, RespGuildActAchieve>?> GuildGetAchievement(string guildId)
    {
        if (await AskList(new ReqGuildGetAchievement(guildId)) is not { } rows) return null;
        Dictionary<int, RespGuildActAchieve> deeds = [];
        foreach (var row in rows) deeds[row.level] = row;
        return deeds;
    }

    // ---- rewards

    public async Task<RespGuildActScoreReward[]?> GuildGetActivityScoreReward()
    {
        if ((await Ask(new ReqGuildGetActivityScoreReward()))?.data is not { } prizes) return null;
        // Marking the round makes HasScoreReward false at once. If the round isn't known or is
        // already done, no event is raised, but the prizes are still returned.
        if (RoundRewards is { status: not QMConfig.GUILD_ACT_REWARD_STATUS_DONE } round)
        {
            round.status = QMConfig.GUILD_ACT_REWARD_STATUS_DONE;
            DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
        }
        return [.. prizes.OrderBy(static prize => prize.index)];
    }

    public async Task<RespGuildGetActivityGroupRankReward?> GuildGetActivityGroupRankReward()
    {
        if (await Ask(new ReqGuildGetActivityGroupRankReward()) is not { } reply) return null;
        // The new league goes to the guild before the event. RoundLevel keeps giving the league
        // stored with the round, if its history is loaded.
        if (reply.oldLevel != reply.level) moduleGuild.SetGuildLevel(reply.level);
        if (RoundRewards is { rankStatus: not QMConfig.GUILD_ACT_REWARD_STATUS_DONE } round)
        {
            round.rankStatus = QMConfig.GUILD_ACT_REWARD_STATUS_DONE;
            DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
        }
        return reply;
    }

    public async Task<bool> GuildGetActivityGlobalRankReward()
    {
        if (await Ask(new ReqGuildGetActivityGlobalRankReward()) is not { } reply) return false;
        Show(reply);
        if (_globalRankInfo is { globalRankStatus: not QMConfig.GUILD_ACT_REWARD_STATUS_DONE } own)
        {
            own.globalRankStatus = QMConfig.GUILD_ACT_REWARD_STATUS_DONE;
            DispatchEvent(EVENT_GUILD_ACT_REWARD_CHANGE);
        }
        return true;
    }

    // ---- shop and sign-up

    public async Task<bool> GuildBuyShopItem(string goodsId)
    {
        // buyTimes replaces the count and isn't added to it: with a limit of 5 and a reply of 3,
        // GetRemainCount gives 2.
        if (await Ask(new ReqGuildBuyShopItem(goodsId)) is not { } reply) return false;
        (_dictGoods ??= [])[goodsId] = reply.buyTimes;
        Show(reply);
        DispatchEvent(EVENT_GUILD_ACT_SHOP_CHANGE);
        return true;
    }

    /// <returns>True once the server knows it.</returns>
    public async Task<bool> SetJoinAct(bool joins)
    {
        // If the sign-up already stands as wanted, nothing is sent and the result is true. The
        // steps below run even when the request fails.
        bool isKnown = IsJoinAct() == joins || await _GuildSetActivitySign(joins ? 1 : 0);
        if (joins) SetCheckedJoinAct();
        ModuleSDK.SetTagsToJPush();
        return isKnown;
    }

    async Task<bool> _GuildSetActivitySign(int actSign)
    {
        if (!await Send(new ReqGuildSetActivitySign(actSign))) return false;
        moduleGuild.SetActSign(actSign);
        return true;
    }

    /// <summary>Loads the board, which the server keeps up to date from then on.</summary>
    public async Task RequestActTaskData()
    {
        // The flags are read after the wait for CheckPush, with no further wait before
        // _isRequestTask is set, so of two callers that waited together one loads.
        if (!await moduleGuild.CheckPush() || _isPushingTask || _isRequestTask) return;
        // A failed load leaves _isPushingTask false, so the next call tries again.
        using (Meanwhile.On(on => _isRequestTask = on)) _isPushingTask = await _GuildGetActivityTaskData();
    }
}
