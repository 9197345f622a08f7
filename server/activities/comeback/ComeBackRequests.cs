/*
 * Runs a returning player's week from its start to the letter that closes it. Welcome is the
 * hinge: each second, and when the client asks, it closes a week that is over, begins a new one
 * after a long absence and notes the player as seen. Between those points Hear counts deeds
 * towards the tasks, and the claims pay for days, tasks, scores and the chest. Finished tasks add
 * to a score when claimed, and the score opens further rewards. The claims all go through Need,
 * which refuses them outside a running week.
 */
namespace Town.Server;

/// <summary>A week of gifts and tasks for players who return after a long absence ("We kept your chair").</summary>
static class ComeBackRequests
{
    [Kept("Town.Server.ComeBackRequests+Chair")]
    sealed class ComeBack
    {
        /// <summary>When the player was last online.</summary>
        public int seen;

        /// <summary>When the next day's gift can be had.</summary>
        public int nextDay;
        /// <summary>
        /// An empty id means that no week is kept. SendUnclaimed relies on this to close a week
        /// only once.
        /// </summary>
        public RespComeBackData record = new() { comeBackId = "" };
    }

    [Request<ReqGetComeBackData>]
    static RespComeBackData Greet(Account account) => Welcome(account).record;

    /// <summary>Begins the week if the player was away for long. On a slow day the clock comes before the client's request.</summary>
    static ComeBack Welcome(Account account)
    {
        var comeBack = account.Get<ComeBack>();
        // The old week must be closed first, because Begin replaces the record and its unclaimed
        // rewards with it.
        if (!IsRunning(account, comeBack.record)) SendUnclaimed(account, comeBack.record);
        // A player never seen before has 0 here and doesn't count as returning. If several rows
        // suit the level and the absence, the last in table order wins.
        if (comeBack.seen > 0 && !IsRunning(account, comeBack.record) && account.Tables.Sorted<TplComeBackBase>()
                .LastOrDefault(row => account.Record.level >= row.level
                    && account.Now - comeBack.seen >= row.lastLoginDay * DAY) is { } row)
            Begin(account, comeBack, row);
        // This has to come after Begin, which still needs the old time as the last logout. As it
        // is renewed every second, it stands still only while the player is away.
        comeBack.seen = account.Now;
        return comeBack;
    }

    static void Begin(Account account, ComeBack comeBack, TplComeBackBase row)
    {
        // The first day lasts only until midnight, however late the player returns.
        comeBack.nextDay = account.World.NextMidnight;
        comeBack.record = new()
        {
            comeBackId = row.id, startTime = account.Now, lastLogoutTime = comeBack.seen, chestStatus = 0, score = 0, scoreRewardsIdx = 0,
            giftSignDay = 1, giftSignStatus = 0, giftList = [],
            taskList = [.. account.Tables.Sorted<TplComeBackTask>().Where(task => task.comeBackId == row.id)
                .Select(static task => new RespCommon.TaskSubData { taskSubId = task.id, status = TaskState.DOING })]
        };
    }

    /// <summary>
    /// The week is counted from the moment of return, not from midnight. If its row is gone from
    /// the table, the duration is 0 and the week is over.
    /// </summary>
    static bool IsRunning(Account account, RespComeBackData record) =>
        record.comeBackId != ""
        && account.Now < record.startTime + (account.Tables.Row<TplComeBackBase>(record.comeBackId)?.durationDay ?? 0) * DAY;

    static RespComeBackData Need(Account account) =>
        account.Get<ComeBack>().record is var record && IsRunning(account, record)
            ? record
            : throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Each midnight brings the next day's gift. It comes only after the last one was claimed, at once if its day has begun,
    /// so none is lost.</summary>
    [EverySecond]
    static void Stay(Account account)
    {
        var comeBack = Welcome(account);
        var record = comeBack.record;
        if (!IsRunning(account, record)) return;
        // Once the welcome chest is opened, an unfinished task to receive a chest has one brought,
        // so that it can be done.
        if (record.chestStatus == 1
                && record.taskList?.Any(task => task.status == TaskState.DOING
                    && account.Tables.Row<TplComeBackTask>(task.taskSubId)?.logic == Deeds.ReceiveChest) == true)
            HomeEvents.BringChest(account);
        // The day moves on only if its gift is claimed, the next day has begun and the table has a
        // row for it. After the last row it stays claimed.
        if (record.giftSignStatus == 0 || account.Now < comeBack.nextDay
                || !DaysOf(account, record).Any(day => day.id == $"{record.giftSignDay + 1}"))
            return;
        record.giftSignDay++;
        record.giftSignStatus = 0;
        // Adds a day to the due time instead of taking the next midnight, so late claims catch up.
        // Someone who returns on Monday and claims day 1 only on Wednesday gets day 2 within a
        // second, due since Tuesday, and after claiming that, day 3 as well.
        comeBack.nextDay += DAY;
        account.Push(new RespComeBackData { giftSignDay = record.giftSignDay, giftSignStatus = record.giftSignStatus });
    }

    /// <summary>Ends the week. What was earned in it and never claimed comes by letter.</summary>
    static void SendUnclaimed(Account account, RespComeBackData record)
    {
        if (account.Tables.Row<TplComeBackBase>(record.comeBackId) is not { } row) return;
        // Cleared before anything is sent, so that the next second doesn't send the letter again.
        record.comeBackId = "";
        TplComeBackTask[] done = [.. (record.taskList ?? []).Where(static task => task.status == TaskState.DONE)
            .Select(task => account.Tables.Row<TplComeBackTask>(task.taskSubId)).OfType<TplComeBackTask>()];
        // Finished tasks count as if they had been claimed: a score of 30 and an unclaimed task
        // worth 20 reach a reward at 50. Each bit of scoreRewardsIdx stands for a claimed reward:
        // 5 means that those at 0 and 2 are taken, and the one at 1 may still be sent.
        int score = record.score + done.Sum(static task => task.score);
        account.SendPrizes(Mail.UNCLAIMED,
        [
            .. done.SelectMany(static task => task.Rewards),
            .. row.Rewards.Where((_, index) => (record.scoreRewardsIdx & (1 << index)) == 0 && score >= row.rewardScores[index])
        ]);
    }

    static IEnumerable<TplComeBackGiftSign> DaysOf(Account account, RespComeBackData record) =>
        account.Tables.Sorted<TplComeBackGiftSign>().Where(day => day.comeBackId == record.comeBackId);

    [Hears]
    static void Hear(Account account, Deed deed)
    {
        // Checks the time itself, since a deed may be heard after the week's end but before
        // Welcome has closed it.
        if (account.Get<ComeBack>().record is not { comeBackId: not "" } record || !IsRunning(account, record)) return;
        foreach (var task in record.taskList ?? [])
        {
            if (task.status != TaskState.DOING || account.Tables.Row<TplComeBackTask>(task.taskSubId) is not { } row
                    || row.logic != deed.What || (row.targetIds.Length > 0 && !row.targetIds.Contains(deed.Id)))
                continue;
            // Stops at the target: with 4 of 5 done, a deed that counts 3 gives 5. The equality
            // below depends on this.
            task.current = Math.Min(row.count, task.current + deed.Count);
            if (task.current == row.count) task.status = TaskState.DONE;
            account.Push(new UpdateTaskList { data = task });
        }
    }

    [Request<ReqGetComeBackFreeGift>]
    static RespComeBackFreeGift OpenChest(Account account)
    {
        var record = Need(account);
        Claiming.RefuseUnless(isLeft: record.chestStatus == 0, isDue: true);
        record.chestStatus = 1;
        var row = account.Need<TplComeBackBase>(record.comeBackId);
        return new()
        {
            chestStatus = 1,
            rewards = account.Give(account.Need<TplRewardLib>(account.Need<TplItem>(row.chestItemId).rewardLibId), Causes.ComeBack)
        };
    }

    [Request<ReqGetComeBackGiftSign>]
    static RespComeBackGiftSign ClaimDay(Account account)
    {
        var record = Need(account);
        if (record.giftSignStatus != 0) throw new RefusedException(ErrorCodes.NOT_TODAY);
        record.giftSignStatus = 1;
        // Stay only moves to days that have a row, but day 1 is set without a look at the table,
        // so each week needs a row with the id "1".
        return new()
        {
            giftSignStatus = 1,
            rewards = account.Give(DaysOf(account, record).First(day => day.id == $"{record.giftSignDay}"), Causes.ComeBack)
        };
    }

    [Request<ReqGetComeBackTaskRewards>]
    static RespCmoeBackTaskRewards ClaimTask(Account account, string taskSubId)
    {
        var record = Need(account);
        if (Array.Find(record.taskList ?? [], task => task.taskSubId == taskSubId) is not { status: TaskState.DONE } task)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        var row = account.Need<TplComeBackTask>(taskSubId);
        // DONE becomes OVER, so the task can't be claimed again, and SendUnclaimed leaves it out
        // of the letter and doesn't add its score twice.
        task.status = TaskState.OVER;
        record.score += row.score;
        return new() { taskSubId = taskSubId, status = TaskState.OVER, score = record.score, rewards = account.Give(row, Causes.ComeBack) };
    }

    [Request<ReqGetComeBackScoreRewards>]
    static RespComeBackScoreRewards ClaimScore(Account account, int index)
    {
        var record = Need(account);
        var row = account.Need<TplComeBackBase>(record.comeBackId);
        // Must come before the shift and the array access. A shift by 32 would wrap round to bit
        // 0, so there is room for 32 score rewards at most.
        if (index < 0 || index >= row.rewardScores.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        Claiming.RefuseUnless(isLeft: (record.scoreRewardsIdx & (1 << index)) == 0, isDue: record.score >= row.rewardScores[index]);
        record.scoreRewardsIdx |= 1 << index;
        return new()
        {
            scoreRewardsIdx = record.scoreRewardsIdx,
            rewards = account.Give([row.rewardIds[index]], [row.rewardNums[index]], [row.rewardTypes[index]], Causes.ComeBack)
        };
    }

    [Request<ReqBuyComeBackGift>]
    static RespBuyComeBackGift BuyPack(Account account, string giftId)
    {
        var record = Need(account);
        var row = account.Need<TplComeBackGift>(giftId);
        var bought = Array.Find(record.giftList ?? [], gift => gift.giftId == giftId);
        // The pack must belong to the running week. For a pack not bought yet the comparison with
        // null is false, so the first purchase passes.
        if (row.comeBackId != record.comeBackId || bought?.buyTimes >= row.times) throw new RefusedException(ErrorCodes.NOT_TODAY);
        // Payment comes before the count, so a payment that throws uses up none of the allowed
        // purchases.
        account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, row.price, Causes.ComeBackGift);
        if (bought is null) record.giftList = [.. record.giftList ?? [], bought = new() { giftId = giftId }];
        bought.buyTimes++;
        return new() { buyTimes = bought.buyTimes, rewards = account.Give(row, Causes.ComeBackGift) };
    }

    /// <summary>A player who was away for twelve days.</summary>
    [Prepared("gallery"), Prepared("away")]
    static void WithComeBack(Account account)
    {
        account.GrowTo(12);
        // Ten minutes short of twelve full days: a row that asks for 11 days is met, one that asks
        // for 12 isn't. The week itself begins with the next Welcome.
        account.Get<ComeBack>().seen = account.Now - 12 * DAY + 600;
        account.Give(QMConfig.ITEM_SUPERMONEY, 100);
    }
}
