/*
 * Runs the list of tasks that a guild's members share during an active round, and the one task
 * each member has in hand. Requests first go through GuildAct.Need or GuildAct.Of, which bring the
 * records up to the current round; those about one place go on to Place, which fills the board and
 * finds it. Starting a task empties its place, Count adds progress from the player's deeds, and
 * Finish, GiveUp, Leave or Turn ends the work. State is kept in the guild's Record and its
 * Participants, and Tell and Note show changes to the guild.
 */
using static Town.RespCommon;

namespace Town.Server;

/// <summary>The guild's board of tasks in the contest.
/// Members take one at a time and can reserve the next. Tasks that nobody wants can be deleted.</summary>
static class GuildActBoard
{
    /// <summary>Seconds for which a place stays empty.</summary>
    const int REFILL = 1200;
    /// <summary>
    /// The log keeps this many entries; the 31st pushes out the oldest.
    /// </summary>
    const int KEPT_LOGS = 30;

    /// <summary>The task that a member works on. For a random task, that is the real one behind it.</summary>
    public static TplGuildActivityTask? Work(Account account, GuildAct.Participant participant)
    {
        // An idle member has an empty taskId, and an id that is missing from the table ends here
        // too, so callers read null as no work.
        if (account.Tables.Row<TplGuildActivityTask>(participant.work.taskId) is not { } task) return null;
        if (!task.IsRandomTask()) return task;
        // The drawn task takes the place of the random one through InPlaceOf. If its row is gone,
        // the random task itself is used, so the member still has a target and a score.
        return account.Tables.Row<TplGuildActivityTask>(participant.work.logicTaskId)?.InPlaceOf(task) ?? task;
    }

    /// <summary>
    /// An empty unlockBuildId means that no building is needed; otherwise it must stand on the
    /// player's home map.
    /// </summary>
    static bool CanDo(Account account, TplGuildActivityTask task) =>
        account.Record.level >= task.unlockLevel && (task.unlockBuildId == "" || PlayerMap.Home(account).Has(task.unlockBuildId));

    /// <summary>
    /// Draws by weight among the rows that fit. With nothing to draw it throws instead of returning
    /// null, so callers should draw before they change any record.
    /// </summary>
    static TplGuildActivityTask Draw(Account account, Func<TplGuildActivityTask, bool> fits)
    {
        TplGuildActivityTask[] fitting = [.. account.Tables.Sorted<TplGuildActivityTask>().Where(fits)];
        return Drops.One(fitting, static task => task.weight, account.World.Dice())
            ?? throw new InvalidDataException("GuildActivityTaskTemplate has too few tasks for a board");
    }

    static void Write(Account account, GuildAct.Record record, RespGuildActWaitTask place)
    {
        // No two places offer the same task, so the table needs at least as many weighted tasks as
        // the board has places. The place being written is new or empty and doesn't get in its own
        // way.
        var next = Draw(account, task => task.weight > 0 && !record.board.Exists(other => other.taskId == task.id));
        place.taskId = next.id;
        place.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
        place.time = 0;
        place.retainPlayerId = "";
    }

    /// <summary>
    /// Leaves the place without a task until time, when Turn writes a new one: emptied at 5000, it
    /// is due at 6200. Read taskId and retainPlayerId before calling this, because both are wiped.
    /// </summary>
    static void Empty(Account account, RespGuildActWaitTask place)
    {
        place.taskId = "";
        place.status = QMConfig.GUILD_ACT_TASK_STATUS_DELETE;
        place.time = account.Now + REFILL;
        place.retainPlayerId = "";
    }

    // ---- telling

    static RespGuildActTasking RowOf(string id, GuildAct.Participant participant) =>
        new() { playerId = id, taskId = participant.work.taskId, logicTaskId = participant.work.logicTaskId, time = participant.work.time };

    static void Tell(Guild guild, params RespGuildActWaitTask[] places) =>
        guild.Show(new RespGuildGetActivityTaskData { taskList = places });

    static void Tell(Guild guild, Account account, GuildAct.Participant participant) =>
        guild.Show(new RespGuildGetActivityTaskData { taskings = [RowOf(account.Id, participant)] });

    /// <summary>
    /// Takes the ids from work as they are now, so it has to run before ClearTask or Empty.
    /// </summary>
    static void Note(Guild guild, GuildAct.Record record, RespGuildActData work, int type)
    {
        // The index starts at 1 and goes on rising when old entries are dropped. A new round
        // clears the log but not this counter; only a new season resets it.
        var entry = new RespGuildActTaskLog { index = ++record.logged, taskId = work.taskId, logicTaskId = work.logicTaskId, type = type };
        record.log.Add(entry);
        if (record.log.Count > KEPT_LOGS) record.log.RemoveAt(0);
        guild.Show(new RespGuildGetActivityTaskData { taskLogs = [entry] });
    }

    [Request<ReqGuildGetActivityTaskData>]
    static RespGuildGetActivityTaskData GetBoard(Account account)
    {
        // Without a guild or a running season the client gets an empty answer, not a refusal.
        if (GuildAct.Of(account) is not { } found) return new();
        Fill(account, found.Record, found.Now);
        return new()
        {
            taskList = [.. found.Record.board], taskLogs = [.. found.Record.log],
            taskings = [.. found.Round.rowers.Where(static entry => entry.Value.work.taskId != "")
                .Select(static entry => RowOf(entry.Key, entry.Value))],
            retainList = [.. found.Round.rowers.GetValueOrDefault(account.Id)
                ?.retains.Select(static entry => new RespGuildActRetain { index = entry.Key, time = entry.Value }) ?? []]
        };
    }

    /// <summary>
    /// Adds the places that are missing and leaves the others alone. A new round starts with an
    /// empty board, so the first request that needs it fills it here.
    /// </summary>
    static void Fill(Account account, GuildAct.Record record, GuildAct.Moment now)
    {
        while (now.IsActive && record.board.Count < now.Season.taskNum)
        {
            // Places are numbered from 0 in the order they are added, and none is removed later,
            // so the index stays valid all round.
            var place = new RespGuildActWaitTask { index = record.board.Count };
            Write(account, record, place);
            record.board.Add(place);
        }
    }

    // ---- the board

    static RespGuildActWaitTask Place(Account account, GuildAct.Record record, GuildAct.Moment now, int index, string? taskId = null)
    {
        Fill(account, record, now);
        // With a taskId, the place must still offer the task that the client saw, so a request
        // that comes after a change is refused. An empty taskId never matches, which keeps Start,
        // Keep and Delete off empty places. Null accepts whatever is there, as LetGo and Hurry
        // need.
        return record.board.Find(place => place.index == index && (taskId is null || (taskId != "" && place.taskId == taskId)))
            ?? throw new RefusedException(ErrorCodes.NOT_THERE);
    }

    /// <summary>
    /// A task counts as held until its time is up, and after that only if it is done and waits to
    /// be reported. One that ran out undone doesn't stop the member from starting another, even
    /// before Turn has removed it.
    /// </summary>
    static bool HasTask(Account account, GuildAct.Participant participant) =>
        participant.work.taskId != ""
            && (account.Now < participant.work.time || (Work(account, participant) is { } work && participant.work.curr >= work.targetNum));

    /// <summary>
    /// The limit for the round: what the guild's league allows, or 0 if the level has no row, plus
    /// the extra tasks bought.
    /// </summary>
    static int MostTasks(Account account, GuildAct.Participant participant) =>
        (account.Tables.Row<TplGuildActivityLevel>(account.Guild?.Sign.level)?.getTaskNum ?? 0) + participant.work.buyTaskNum;

    /// <summary>Ends a member's reservation. They can't reserve the same place again at once.</summary>
    static (string Index, int Time) Release(Account account, GuildAct.Record record, GuildAct.Participant participant, GuildAct.Moment now,
            int except)
    {
        // Nothing to release is a normal case, told to the client as an empty index and time 0.
        if (record.board.Find(place => place.retainPlayerId == account.Id && place.index != except) is not { } kept) return ("", 0);
        kept.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
        kept.time = 0;
        kept.retainPlayerId = "";
        // With a cancelRetainCd of 600, a place released at 1000 is refused by Keep up to 1599 and
        // open again at 1600.
        participant.retains[kept.index] = account.Now + now.Season.cancelRetainCd;
        Tell(account.Guild!, kept);
        return ($"{kept.index}", participant.retains[kept.index]);
    }

    [Request<ReqGuildStartTask>]
    static RespGuildStartTask Start(Account account, int index, string taskId)
    {
        var (guild, record, participant, now) = GuildAct.Need(account);
        var place = Place(account, record, now, index, taskId);
        var task = account.Need<TplGuildActivityTask>(taskId);
        if (HasTask(account, participant) || !CanDo(account, task)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // getTaskNum counts tasks taken, not tasks done. Giving one up or running out of time
        // doesn't hand it back.
        if (participant.work.getTaskNum >= MostTasks(account, participant)) throw new RefusedException(ErrorCodes.NOT_TODAY);
        // Somebody else's reservation doesn't block the start. The keeper is remembered here,
        // since Empty wipes the name, and gets a message below.
        string keeper = place.retainPlayerId;
        // A random task becomes a real one now: neither random nor a season task, and one this
        // player can do. The draw may throw, so it comes before the first change to the records.
        var logic = task.IsRandomTask()
            ? Draw(account, other => !other.IsRandomTask() && !other.IsSeasonTask() && other.weight > 0 && CanDo(account, other))
            : task;
        participant.work.taskId = task.id;
        participant.work.logicTaskId = logic.id;
        participant.work.curr = 0;
        // The deadline follows the real task's duration, not that of the random task on the board.
        participant.work.time = account.Now + logic.time;
        participant.work.getTaskNum++;
        Empty(account, place);
        // Taking a task also ends a reservation the member has elsewhere. One on this very place
        // went with Empty, so it brings no waiting time.
        var (released, until) = Release(account, record, participant, now, index);
        Tell(guild, place);
        Tell(guild, account, participant);
        if (keeper != "" && keeper != account.Id)
            account.World.Find(keeper)?.Write(QMConfig.GUILD_CHAT_TYPE_TASK_START, account.Signed<GuildChatDataTaskStart>());
        return new()
        {
            taskId = task.id, logicTaskId = logic.id, time = participant.work.time, getTaskNum = participant.work.getTaskNum,
            lastRetainIndex = released, lastRetainTime = until
        };
    }

    [Request<ReqGuildRetainTask>]
    static RespGuildRetainTask Keep(Account account, int index, string taskId)
    {
        var (guild, record, participant, now) = GuildAct.Need(account);
        var place = Place(account, record, now, index, taskId);
        // A reservation is for the next task, so the member must have one in hand, as well as the
        // role the guild asks for. Another member's reservation can be taken over.
        if (account.Membership.role < guild.Sign.retainRole || !HasTask(account, participant) || place.retainPlayerId == account.Id)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (participant.work.getTaskNum >= MostTasks(account, participant)) throw new RefusedException(ErrorCodes.NOT_TODAY);
        if (account.Now < participant.retains.GetValueOrDefault(index)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        string keeper = place.retainPlayerId;
        // Releasing the old place before marking the new one keeps each member to one reservation.
        var (released, until) = Release(account, record, participant, now, index);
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
        var (_, record, participant, now) = GuildAct.Need(account);
        if (Place(account, record, now, index).retainPlayerId != account.Id) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Indexes start at 0, so -1 spares no place. The member has one reservation at most, so
        // the one released is the one just checked.
        return new() { time = Release(account, record, participant, now, except: -1).Time };
    }

    [Request<ReqGuildDeleteTask>]
    static void Delete(Account account, int index, string taskId)
    {
        var (guild, record, participant, now) = GuildAct.Need(account);
        var place = Place(account, record, now, index, taskId);
        if (!GuildRoles.MayManage(account.Membership.role)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Unlike Start and Keep, deleting respects another member's reservation.
        if (place.retainPlayerId != "" && place.retainPlayerId != account.Id) throw new RefusedException(ErrorCodes.TOO_LATE);
        // Each deletion takes PER_DELETED points off the round's worth in GuildAct.Worth, before
        // that is scaled up for display.
        participant.delTaskTimes++;
        // Nothing has been drawn for a task still on the board, so both ids are the same. This has
        // to come before Empty clears the place.
        Note(guild, record, new() { taskId = place.taskId, logicTaskId = place.taskId }, QMConfig.GUILD_ACT_LOG_TYPE_DELETE);
        Empty(account, place);
        Tell(guild, place);
    }

    /// <param name="cost">The price that the client has shown. The real one is worked out here.</param>
    [Request<ReqGuildSpeedTask>]
    static void Hurry(Account account, int index, int cost)
    {
        var (guild, record, _, now) = GuildAct.Need(account);
        var place = Place(account, record, now, index);
        if (place.taskId != "") throw new RefusedException(ErrorCodes.TOO_LATE);
        // The price depends on the seconds left until the refill. Payment comes before Write, so
        // if it throws, the place stays empty.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, GuildContest.HurryPrice(now.Season, place.time - account.Now),
            Causes.GuildSpeedTask);
        Write(account, record, place);
        Tell(guild, place);
    }

    [Request<ReqGuildBuyTaskTimes>]
    static RespGuildBuyTaskTimes BuyTask(Account account)
    {
        var (_, _, participant, now) = GuildAct.Need(account);
        // Purchases are counted in the Participant, which belongs to one round, so the allowance
        // starts afresh with the next.
        if (participant.work.buyTaskNum >= now.Season.buyTaskNum) throw new RefusedException(ErrorCodes.NOT_TODAY);
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, now.Season.buyTaskCost, Causes.GuildBuyTaskTimes);
        participant.work.buyTaskNum++;
        return new() { buyTaskNum = participant.work.buyTaskNum };
    }

    // ---- the player's own task

    [Hears]
    static void Count(Account account, Deed deed)
    {
        // Reads the record as it stands, without GuildAct.Of, and stops if the last round is over.
        if (account.Guild?.Get<GuildAct.Record>().heats is not [.., { isOver: false } round]) return;
        // ClearTask sets time to 0, so this check turns away members without a task as well as
        // those past their deadline.
        if (round.rowers.GetValueOrDefault(account.Id) is not { work: var work } participant || account.Now >= work.time) return;
        if (Work(account, participant) is not { } task || work.curr >= task.targetNum) return;
        var goal = new Goal(task.logic, task.targetNum, task.targetId == "" ? [] : [task.targetId], []);
        if (!goal.Asks(account, deed.What, deed.MapId, deed.Id)) return;
        // Progress stops at the target: 45 of 50 plus 10 gives 50. Adding as long keeps a large
        // count from overflowing before the cap.
        work.curr = (int)Math.Min((long)work.curr + deed.Count, task.targetNum);
        account.Push(new RespGuildUpdateActivityData { curr = work.curr });
    }

    [Request<ReqGuildFinishTask>]
    static RespGuildFinishTask Finish(Account account)
    {
        var (guild, record, participant, _) = GuildAct.Need(account);
        // The deadline isn't checked, because work that was done in time may be reported late;
        // Turn leaves such tasks alone.
        if (Work(account, participant) is not { } work || participant.work.curr < work.targetNum)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        var rewards = GuildAct.Pay(account, participant, work);
        // The log entry needs the task's ids, so it is written before ClearTask. The score isn't
        // cleared and can still be returned.
        Note(guild, record, participant.work, QMConfig.GUILD_ACT_LOG_TYPE_DONE);
        participant.ClearTask();
        Tell(guild, account, participant);
        return new() { rewards = rewards, score = participant.work.score };
    }

    [Request<ReqGuildCancelTask>]
    static void GiveUp(Account account)
    {
        var (guild, record, participant, _) = GuildAct.Need(account);
        if (participant.work.taskId == "") throw new RefusedException(ErrorCodes.NOT_THERE);
        Drop(account, guild, record, participant, QMConfig.GUILD_ACT_LOG_TYPE_DELETE);
    }

    static void Drop(Account account, Guild guild, GuildAct.Record record, GuildAct.Participant participant, int type)
    {
        Note(guild, record, participant.work, type);
        participant.ClearTask();
        Tell(guild, account, participant);
        // Someone who has already left the guild needs no update of their task; the guild has been
        // told above.
        if (account.Guild != guild) return;
        account.Push(new RespGuildUpdateActivityData
        {
            taskId = participant.work.taskId, logicTaskId = participant.work.logicTaskId, time = participant.work.time,
            curr = participant.work.curr
        });
    }

    /// <summary>Frees the task and the reservation of a member who leaves the contest.</summary>
    public static void Leave(Guild guild, GuildAct.Record record, Account account, GuildAct.Participant participant)
    {
        // Work that is done gets paid before Drop clears it, and is logged as done instead of
        // deleted. Without a task the result goes unused.
        int end = GuildAct.PayUnreported(account, participant) ? QMConfig.GUILD_ACT_LOG_TYPE_DONE : QMConfig.GUILD_ACT_LOG_TYPE_DELETE;
        if (participant.work.taskId != "") Drop(account, guild, record, participant, end);
        // Release isn't used here: it tells account.Guild, which may no longer be this guild, and
        // it sets a waiting time.
        foreach (var kept in record.board.Where(place => place.retainPlayerId == account.Id))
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
        // A time of 0 means that the task is simply on offer. Otherwise it is the refill moment of
        // an empty place or the end of a reservation. Each member's turn handles the whole board,
        // and whoever comes first resets the time, so the others find nothing to do.
        foreach (var place in found.Record.board.Where(place => place.time > 0 && place.time <= account.Now))
        {
            if (place.taskId == "") Write(account, found.Record, place);
            else
            {
                place.status = QMConfig.GUILD_ACT_TASK_STATUS_WAIT;
                place.time = 0;
                place.retainPlayerId = "";
            }
            Tell(found.Guild, place);
        }
        // HasTask spares work that is done but not reported. Drop changes the participant and not
        // the dictionary, so the loop can go on.
        foreach (var (id, participant) in found.Round.rowers)
            if (participant.work.taskId != "" && participant.work.time <= account.Now && account.World.Find(id) is { } member
                    && !Townspeople.IsOne(member) && !HasTask(member, participant))
                Drop(member, found.Guild, found.Record, participant, QMConfig.GUILD_ACT_LOG_TYPE_EXPIRED);
    }
}
