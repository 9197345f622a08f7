namespace Town.Server;

/// <summary>The marathon, a contest that lasts a day (Long Tuesday): a board of jobs, one of which the player works on.
/// Each has its own time limit and is worth points.</summary>
static class MarathonRequests
{
    const int PLACES = 9;

    [Kept("Town.Server.MarathonRequests+Boards")]
    sealed class Boards
    {
        public Dictionary<string, MarathonData> runs = [];
    }

    /// <summary>Sends the board, before the client hears that the marathon has begun.</summary>
    public static void Begin(Account account, RespCommon.OperationScheduleData run)
    {
        if (run.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_MARATHON)
            Tell(account, BoardOf(account, run.scheduleId), QMConfig.MARATHON_UPDATE_TYPE_CREATE);
    }

    [Request<ReqGetMarathonData>]
    static RespMarathonData GetBoard(Account account, string scheduleId) =>
        Find(account, scheduleId) is not null
            ? new() { data = BoardOf(account, scheduleId) }
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    static RespCommon.OperationScheduleData? Find(Account account, string scheduleId) =>
        ScheduleRequests.Running(account)
            .FirstOrDefault(run => run.scheduleId == scheduleId && run.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_MARATHON);

    /// <summary>Returns the board of the day. Refuses if the day is over or the player's level too low.</summary>
    static MarathonData Open(Account account, string scheduleId) =>
        Find(account, scheduleId) is { status: ActivityState.RUNNING, actTpl: { } row }
            ? row.minLevel <= account.Record.level ? BoardOf(account, scheduleId) : throw new RefusedException(ErrorCodes.TOO_EARLY)
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Returns the board of a run. The first call fills it.</summary>
    static MarathonData BoardOf(Account account, string scheduleId)
    {
        var runs = account.Get<Boards>().runs;
        if (runs.TryGetValue(scheduleId, out var board)) return board;
        board = runs[scheduleId] = new() { scheduleId = scheduleId, orderList = [] };
        for (int i = 1; i <= PLACES; i++)
        {
            var place = new MarathonOrder { index = $"{i}" };
            board.orderList = [.. board.orderList, place];
            Write(account, board, place);
        }
        return board;
    }

    static MarathonOrder Place(MarathonData board, string index) =>
        board.orderList.FirstOrDefault(place => place.index == index) ?? throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    /// <summary>Puts up a job that isn't on the board yet and that the player can do. The very first one is always the same.</summary>
    static void Write(Account account, MarathonData board, MarathonOrder place)
    {
        var larder = new Larder(account);
        string first = account.Settings.MarathonContractInitId;
        string[] taken = [.. board.orderList.Select(static other => other.orderId)];
        TplMarathonOrder[] fitting =
            [.. account.Tables.Sorted<TplMarathonOrder>().Where(row => IsForLevel(row) && !taken.Contains(row.id) && CanBeDone(row))];
        var drawn = Drops.One(fitting, static row => row.weight, account.World.Dice());
        bool isNew = board.orderStartTime == 0 && board.orderIndex == "" && taken.All(static id => id == "");
        var opening = isNew && place.index == "1" ? Array.Find(fitting, row => row.id == first) : null;
        place.orderId = (opening ?? drawn)?.id ?? "";
        place.time = 0;

        bool IsForLevel(TplMarathonOrder row) =>
            row.minLevel <= account.Record.level && (row.maxLevel == 0 || account.Record.level <= row.maxLevel);

        bool CanBeDone(TplMarathonOrder row) =>
            row.logic is not (Deeds.Produce or Deeds.Pick) || row.targetId == "" || larder.CanGet(row.targetId);
    }

    static void Tell(Account account, MarathonData board, int type, params MarathonOrder[] places) =>
        account.Push(new RespUpdateMarathonOrderList
        {
            data = new() { scheduleId = board.scheduleId, type = type, list = places is [] ? board.orderList : places }
        });

    static void TellWork(Account account, MarathonData board, int type) => account.Push(new RespUpdateMarathonOrder
    {
        scheduleId = board.scheduleId, orderIndex = board.orderIndex, current = board.current, type = type
    });

    /// <summary>Ends the player's work on the current job.</summary>
    static void StopJob(Account account, MarathonData board, int type)
    {
        board.orderIndex = "";
        board.orderStartTime = board.orderEndTime = board.current = 0;
        TellWork(account, board, type);
    }

    static TplMarathonOrder? Work(Account account, MarathonData board) =>
        board.orderIndex == "" ? null : account.Tables.Row<TplMarathonOrder>(Place(board, board.orderIndex).orderId);

    [Request<ReqStartMarathonOrder>]
    static RespStartMarathonOrder Start(Account account, string scheduleId, string orderIndex)
    {
        var board = Open(account, scheduleId);
        var place = Place(board, orderIndex);
        if (place.orderId == "") throw new RefusedException(ErrorCodes.NOT_THERE);
        if (board.orderIndex != "") throw new RefusedException(ErrorCodes.TOO_EARLY); // one job after the other
        board.orderIndex = orderIndex;
        board.current = 0;
        board.orderStartTime = account.Now;
        board.orderEndTime = account.Now + account.Need<TplMarathonOrder>(place.orderId).time;
        TellWork(account, board, QMConfig.MARATHON_UPDATE_TYPE_ADDCURRENT);
        return new() { orderStartTime = board.orderStartTime, orderEndTime = board.orderEndTime };
    }

    [Hears]
    static void Count(Account account, Deed deed)
    {
        foreach (var board in account.Get<Boards>().runs.Values)
        {
            if (Work(account, board) is not { } work || board.current >= work.targetNum || account.Now >= board.orderEndTime
                    || Find(account, board.scheduleId) is not { status: ActivityState.RUNNING })
                continue;
            if (!new Goal(work.logic, work.targetNum, work.targetId == "" ? [] : [work.targetId], [])
                    .Asks(account, deed.What, deed.MapId, deed.Id))
                continue;
            board.current = (int)Math.Min((long)board.current + deed.Count, work.targetNum);
            TellWork(account, board, QMConfig.MARATHON_UPDATE_TYPE_ADDCURRENT);
        }
    }

    [Request<ReqFinishMarathonOrder>]
    static void Finish(Account account, string scheduleId)
    {
        var board = Open(account, scheduleId);
        if (Work(account, board) is not { } work || board.current < work.targetNum) throw new RefusedException(ErrorCodes.TOO_EARLY);
        Pay(account, board, work);
        BringNext(account, board, QMConfig.MARATHON_UPDATE_TYPE_CREATE);
    }

    static void Pay(Account account, MarathonData board, TplMarathonOrder work)
    {
        account.AddScore(board.scheduleId, work.score);
    }

    /// <summary>Replaces the current job with another one.</summary>
    static void BringNext(Account account, MarathonData board, int type)
    {
        var place = Place(board, board.orderIndex);
        StopJob(account, board, type); // first, or the client would take its count for that of the new job
        Write(account, board, place);
        Tell(account, board, type, place);
    }

    /// <summary>Tears a job off the board. It takes a while until another one comes.</summary>
    [Request<ReqDeleteMarathonOrder>]
    static void Delete(Account account, string scheduleId, string orderIndex)
    {
        var board = Open(account, scheduleId);
        var place = Place(board, orderIndex);
        if (place.orderId == "") throw new RefusedException(ErrorCodes.NOT_THERE);
        if (board.orderIndex == orderIndex) StopJob(account, board, QMConfig.MARATHON_UPDATE_TYPE_DELETE);
        place.orderId = "";
        place.time = account.Now + account.Settings.MarathonDelOrderCD;
        Tell(account, board, QMConfig.MARATHON_UPDATE_TYPE_DELETE, place);
    }

    [Request<ReqSpeedMarathonOrder>]
    static void Hurry(Account account, string scheduleId, int orderIndex)
    {
        int left = Place(Open(account, scheduleId), $"{orderIndex}").time - account.Now;
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY,
            Prices.HurryPrice(left, account.Settings.MarathonDelOrderCD, account.Settings.MarathonSpeedOrderCost),
            Causes.SpeedMarathonOrder);
        BringNext(account, scheduleId, $"{orderIndex}");
    }

    /// <summary>Ends the wait for a new job: the player has paid for it, or watched an advert.</summary>
    public static void BringNext(Account account, string scheduleId, string orderIndex)
    {
        var board = Open(account, scheduleId);
        var place = Place(board, orderIndex);
        if (place.time == 0) return; // the job has come by itself
        Write(account, board, place);
        Tell(account, board, QMConfig.MARATHON_UPDATE_TYPE_SPEED, place);
    }

    /// <summary>Brings new jobs and ends those that are out of time.</summary>
    [EverySecond]
    static void Turn(Account account)
    {
        foreach (var (id, board) in account.Get<Boards>().runs)
            if (Find(account, id) is { status: ActivityState.RUNNING }) Turn(account, board);
    }

    /// <summary>Closes the boards of days that are over. A finished job counts unreported, however long the player was away.</summary>
    public static void CloseBoards(Account account, List<RespCommon.OperationScheduleData> running)
    {
        var runs = account.Get<Boards>().runs;
        foreach (var (id, board) in runs.ToArray())
        {
            var run = running.Find(run => run.scheduleId == id);
            if (run is { status: ActivityState.RUNNING }) continue;
            if (Work(account, board) is { } work && board.current >= work.targetNum) Pay(account, board, work);
            if (run is null) runs.Remove(id);
            else if (board.orderIndex != "") StopJob(account, board, QMConfig.MARATHON_UPDATE_TYPE_OVERTIME);
        }
    }

    static void Turn(Account account, MarathonData board)
    {
        foreach (var place in board.orderList.Where(place => place.time != 0 && place.time <= account.Now))
        {
            Write(account, board, place);
            Tell(account, board, QMConfig.MARATHON_UPDATE_TYPE_REFRESH, place);
        }
        if (Work(account, board) is { } work && board.current < work.targetNum && board.orderEndTime <= account.Now)
            BringNext(account, board, QMConfig.MARATHON_UPDATE_TYPE_OVERTIME);
    }
}
