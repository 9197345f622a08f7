using static Town.RespCommon;

namespace Town.Server;

/// <summary>The guild's board of tasks in the contest.
/// Members take one at a time and can reserve the next. Tasks that nobody wants can be deleted.</summary>
static class GuildActBoard
{
    /// <summary>Seconds for which a place stays empty.</summary>
    const int REFILL = 1200;
    const int KEPT_LOGS = 30;

    /// <summary>The task that a member works on. For a random task, that is the real one behind it.</summary>
    public static TplGuildActivityTask? Work(Account account, GuildAct.Rower rower)
    {
        if (account.Tables.Row<TplGuildActivityTask>(rower.work.taskId) is not { } task) return null;
        if (!task.IsRandomTask()) return task;
        return account.Tables.Row<TplGuildActivityTask>(rower.work.logicTaskId)?.InPlaceOf(task) ?? task;
    }

    static bool CanDo(Account account, TplGuildActivityTask task) =>
        account.Record.level >= task.unlockLevel && (task.unlockBuildId == "" || PlayerMap.Home(account).Has(task.unlockBuildId));

    static TplGuildActivityTask Draw(Account account, Func<TplGuildActivityTask, bool> fits)
    {
        TplGuildActivityTask[] fitting = [.. account.Tables.Sorted<TplGuildActivityTask>().Where(fits)];
        return Drops.One(fitting, static task => task.weight, account.World.Dice())
            ?? throw new InvalidDataException("GuildActivityTaskTemplate has too few tasks for a board");
    }

    static void Write(Account account, GuildAct.Crew crew, RespGuildActWaitTask place)
    {
        var next = Draw(account, task => task.weight > 0 && !crew.board.Exists(other => other.taskId == task.id));
        place.taskId = next.id;
        place.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
        place.time = 0;
        place.retainPlayerId = "";
    }

    static void Empty(Account account, RespGuildActWaitTask place)
    {
        place.taskId = "";
        place.status = QMConfig.GUILD_ACT_TASK_STATUS_DELETE;
        place.time = account.Now + REFILL;
        place.retainPlayerId = "";
    }

    // ---- telling

    static RespGuildActTasking RowOf(string id, GuildAct.Rower rower) =>
        new() { playerId = id, taskId = rower.work.taskId, logicTaskId = rower.work.logicTaskId, time = rower.work.time };

    static void Tell(Guild guild, params RespGuildActWaitTask[] places) =>
        guild.Show(new RespGuildGetActivityTaskData { taskList = places });

    static void Tell(Guild guild, Account account, GuildAct.Rower rower) =>
        guild.Show(new RespGuildGetActivityTaskData { taskings = [RowOf(account.Id, rower)] });

    static void Note(Guild guild, GuildAct.Crew crew, RespGuildActData work, int type)
    {
        var entry = new RespGuildActTaskLog { index = ++crew.logged, taskId = work.taskId, logicTaskId = work.logicTaskId, type = type };
        crew.log.Add(entry);
        if (crew.log.Count > KEPT_LOGS) crew.log.RemoveAt(0);
        guild.Show(new RespGuildGetActivityTaskData { taskLogs = [entry] });
    }

    [Request<ReqGuildGetActivityTaskData>]
    static RespGuildGetActivityTaskData GetBoard(Account account)
    {
        if (GuildAct.Of(account) is not { } found) return new();
        Fill(account, found.Crew, found.Now);
        return new()
        {
            taskList = [.. found.Crew.board], taskLogs = [.. found.Crew.log],
            taskings = [.. found.Heat.rowers.Where(static entry => entry.Value.work.taskId != "")
                .Select(static entry => RowOf(entry.Key, entry.Value))],
            retainList = [.. found.Heat.rowers.GetValueOrDefault(account.Id)
                ?.retains.Select(static entry => new RespGuildActRetain { index = entry.Key, time = entry.Value }) ?? []]
        };
    }

    static void Fill(Account account, GuildAct.Crew crew, GuildAct.Moment now)
    {
        while (now.IsActive && crew.board.Count < now.Season.taskNum)
        {
            var place = new RespGuildActWaitTask { index = crew.board.Count };
            Write(account, crew, place);
            crew.board.Add(place);
        }
    }

    // ---- the board

    static RespGuildActWaitTask Place(Account account, GuildAct.Crew crew, GuildAct.Moment now, int index, string? taskId = null)
    {
        Fill(account, crew, now);
        return crew.board.Find(place => place.index == index && (taskId is null || (taskId != "" && place.taskId == taskId)))
            ?? throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    static bool HasTask(Account account, GuildAct.Rower rower) =>
        rower.work.taskId != ""
            && (account.Now < rower.work.time || (Work(account, rower) is { } work && rower.work.curr >= work.targetNum));

    static int MostTasks(Account account, GuildAct.Rower rower) =>
        (account.Tables.Row<TplGuildActivityLevel>(account.Guild?.Sign.level)?.getTaskNum ?? 0) + rower.work.buyTaskNum;

    /// <summary>Ends a member's reservation. They can't reserve the same place again at once.</summary>
    static (string Index, int Time) Release(Account account, GuildAct.Crew crew, GuildAct.Rower rower, GuildAct.Moment now, int except)
    {
        if (crew.board.Find(place => place.retainPlayerId == account.Id && place.index != except) is not { } kept) return ("", 0);
        kept.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
        kept.time = 0;
        kept.retainPlayerId = "";
        rower.retains[kept.index] = account.Now + now.Season.cancelRetainCd;
        Tell(account.Guild!, kept);
        return ($"{kept.index}", rower.retains[kept.index]);
    }

    [Request<ReqGuildStartTask>]
    static RespGuildStartTask Start(Account account, int index, string taskId)
    {
        var (guild, crew, rower, now) = GuildAct.Need(account);
        var place = Place(account, crew, now, index, taskId);
        var task = account.Need<TplGuildActivityTask>(taskId);
        if (HasTask(account, rower) || !CanDo(account, task)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        if (rower.work.getTaskNum >= MostTasks(account, rower)) throw new RefusedException(ErrorCodes.NOT_TODAY);
        string keeper = place.retainPlayerId;
        var logic = task.IsRandomTask()
            ? Draw(account, other => !other.IsRandomTask() && !other.IsSeasonTask() && other.weight > 0 && CanDo(account, other))
            : task;
        rower.work.taskId = task.id;
        rower.work.logicTaskId = logic.id;
        rower.work.curr = 0;
        rower.work.time = account.Now + logic.time;
        rower.work.getTaskNum++;
        Empty(account, place);
        var (released, until) = Release(account, crew, rower, now, index);
        Tell(guild, place);
        Tell(guild, account, rower);
        if (keeper != "" && keeper != account.Id)
            account.World.Find(keeper)?.Write(QMConfig.GUILD_CHAT_TYPE_TASK_START, account.Signed<GuildChatDataTaskStart>());
        return new()
        {
            taskId = task.id, logicTaskId = logic.id, time = rower.work.time, getTaskNum = rower.work.getTaskNum,
            lastRetainIndex = released, lastRetainTime = until
        };
    }

    [Request<ReqGuildRetainTask>]
    static RespGuildRetainTask Keep(Account account, int index, string taskId)
    {
        var (guild, crew, rower, now) = GuildAct.Need(account);
        var place = Place(account, crew, now, index, taskId);
        if (account.Membership.role < guild.Sign.retainRole || !HasTask(account, rower) || place.retainPlayerId == account.Id)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (rower.work.getTaskNum >= MostTasks(account, rower)) throw new RefusedException(ErrorCodes.NOT_TODAY);
        if (account.Now < rower.retains.GetValueOrDefault(index)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        string keeper = place.retainPlayerId;
        var (released, until) = Release(account, crew, rower, now, index);
        place.status = QMConfig.GUILD_ACT_TASK_STATUS_RETAIN;
        place.time = account.Now + now.Season.retainCd;
        place.retainPlayerId = account.Id;
        Tell(guild, place);
        if (keeper != "")
            account.World.Find(keeper)?.Write(QMConfig.GUILD_CHAT_TYPE_TASK_RETAIN, account.Signed<GuildChatDataTaskRetain>());
        return new() { lastRetainIndex = released, lastRetainTime = until };
    }

    [Request<ReqGuildCancelRetainTask>]
    static RespGuildCancelRetainTask LetGo(Account account, int index)
    {
        var (_, crew, rower, now) = GuildAct.Need(account);
        if (Place(account, crew, now, index).retainPlayerId != account.Id) throw new RefusedException(ErrorCodes.NOT_THERE);
        return new() { time = Release(account, crew, rower, now, except: -1).Time };
    }

    [Request<ReqGuildDeleteTask>]
    static void Delete(Account account, int index, string taskId)
    {
        var (guild, crew, rower, now) = GuildAct.Need(account);
        var place = Place(account, crew, now, index, taskId);
        if (!GuildRoles.MayManage(account.Membership.role) || (place.retainPlayerId != "" && place.retainPlayerId != account.Id))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        rower.delTaskTimes++;
        Note(guild, crew, new() { taskId = place.taskId, logicTaskId = place.taskId }, QMConfig.GUILD_ACT_LOG_TYPE_DELETE);
        Empty(account, place);
        Tell(guild, place);
    }

    /// <param name="cost">The price that the client has shown. The real one is worked out here.</param>
    [Request<ReqGuildSpeedTask>]
    static void Hurry(Account account, int index, int cost)
    {
        var (guild, crew, _, now) = GuildAct.Need(account);
        var place = Place(account, crew, now, index);
        if (place.taskId != "") throw new RefusedException(ErrorCodes.TOO_LATE);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, GuildContest.HurryPrice(now.Season, place.time - account.Now),
            Causes.GuildSpeedTask);
        Write(account, crew, place);
        Tell(guild, place);
    }

    [Request<ReqGuildBuyTaskTimes>]
    static RespGuildBuyTaskTimes BuyTask(Account account)
    {
        var (_, _, rower, now) = GuildAct.Need(account);
        if (rower.work.buyTaskNum >= now.Season.buyTaskNum) throw new RefusedException(ErrorCodes.NOT_TODAY);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, now.Season.buyTaskCost, Causes.GuildBuyTaskTimes);
        rower.work.buyTaskNum++;
        return new() { buyTaskNum = rower.work.buyTaskNum };
    }

    // ---- the player's own task

    [Hears]
    static void Count(Account account, Deed deed)
    {
        if (account.Guild?.Get<GuildAct.Crew>().heats is not [.., { isOver: false } heat]) return;
        if (heat.rowers.GetValueOrDefault(account.Id) is not { work: var work } rower || account.Now >= work.time) return;
        if (Work(account, rower) is not { } task || work.curr >= task.targetNum) return;
        var goal = new Goal(task.logic, task.targetNum, task.targetId == "" ? [] : [task.targetId], []);
        if (!goal.Asks(account, deed.What, deed.MapId, deed.Id)) return;
        work.curr = (int)Math.Min((long)work.curr + deed.Count, task.targetNum);
        account.Push(new RespGuildUpdateActivityData { curr = work.curr });
    }

    [Request<ReqGuildFinishTask>]
    static RespGuildFinishTask Finish(Account account)
    {
        var (guild, crew, rower, _) = GuildAct.Need(account);
        if (Work(account, rower) is not { } work || rower.work.curr < work.targetNum) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var rewards = GuildAct.Pay(account, rower, work);
        Note(guild, crew, rower.work, QMConfig.GUILD_ACT_LOG_TYPE_DONE);
        rower.ClearTask();
        Tell(guild, account, rower);
        return new() { rewards = rewards, score = rower.work.score };
    }

    [Request<ReqGuildCancelTask>]
    static void GiveUp(Account account)
    {
        var (guild, crew, rower, _) = GuildAct.Need(account);
        if (rower.work.taskId == "") throw new RefusedException(ErrorCodes.NOT_THERE);
        Drop(account, guild, crew, rower, QMConfig.GUILD_ACT_LOG_TYPE_DELETE);
    }

    static void Drop(Account account, Guild guild, GuildAct.Crew crew, GuildAct.Rower rower, int type)
    {
        Note(guild, crew, rower.work, type);
        rower.ClearTask();
        Tell(guild, account, rower);
        if (account.Guild != guild) return;
        account.Push(new RespGuildUpdateActivityData
        {
            taskId = rower.work.taskId, logicTaskId = rower.work.logicTaskId, time = rower.work.time, curr = rower.work.curr
        });
    }

    /// <summary>Frees the task and the reservation of a member who leaves the contest.</summary>
    public static void Leave(Guild guild, GuildAct.Crew crew, Account account, GuildAct.Rower rower)
    {
        int end = GuildAct.PayUnreported(account, rower) ? QMConfig.GUILD_ACT_LOG_TYPE_DONE : QMConfig.GUILD_ACT_LOG_TYPE_DELETE;
        if (rower.work.taskId != "") Drop(account, guild, crew, rower, end);
        foreach (var kept in crew.board.Where(place => place.retainPlayerId == account.Id))
        {
            kept.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
            kept.time = 0;
            kept.retainPlayerId = "";
            Tell(guild, kept);
        }
    }

    // ---- time

    /// <summary>Brings new tasks, ends old reservations, and takes away tasks that weren't done in time. Neighbours always manage theirs,
    /// and report it when somebody is there.</summary>
    [EverySecond]
    static void Turn(Account account)
    {
        if (GuildAct.Of(account) is not { Now.IsActive: true } found) return;
        foreach (var place in found.Crew.board.Where(place => place.time > 0 && place.time <= account.Now))
        {
            if (place.taskId == "") Write(account, found.Crew, place);
            else
            {
                place.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
                place.time = 0;
                place.retainPlayerId = "";
            }
            Tell(found.Guild, place);
        }
        foreach (var (id, rower) in found.Heat.rowers)
            if (rower.work.taskId != "" && rower.work.time <= account.Now && account.World.Find(id) is { } member
                    && !Townspeople.IsOne(member) && !HasTask(member, rower))
                Drop(member, found.Guild, found.Crew, rower, QMConfig.GUILD_ACT_LOG_TYPE_EXPIRED);
    }
}
