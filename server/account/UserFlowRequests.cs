/*
 * Tells the client how the invitation to the other game stands, and pays its gift and task
 * rewards. No stage is stored: DataOf works it out from the clock and the kept Invitation whenever
 * it is asked. TakeGift and TakeReward check that fresh answer, then write the claim into the
 * Invitation, where the next DataOf finds it. The gift has to be claimed before the task rewards.
 */
namespace Town.Server;

/// <summary>Invitations to another game of the same makers, which this server only pretends to know: a minute after the invitation
/// the player counts as having been there and done every task.</summary>
static class UserFlowRequests
{
    const string OTHER_GAME = QMConfig.FLOW_GAMEID_THIRD;
    const int AWAY = 60, LASTS = 7 * DAY;

    [Kept("Town.Server.UserFlowRequests+Invitation")]
    sealed class Invitation
    {
        /// <summary>
        /// Without an invitation all three are 0, so DataOf takes it for one that has ended and
        /// returns an empty answer.
        /// </summary>
        public int told, ends, gift;
        public Dictionary<string, int> tasks = [];
    }

    static RespInputUserGetData DataOf(Account account)
    {
        var invitation = account.Get<Invitation>();
        if (account.Now >= invitation.ends) return new();
        bool hasVisited = account.Now >= invitation.told + AWAY;
        // The new player id needs a dash in the account's id and keeps what follows the first one:
        // "a-12-3" becomes "B12-3". Only claimed tasks are in the invitation's own list, so the
        // status of the others follows from hasVisited.
        return new()
        {
            status = hasVisited ? QMConfig.FLOW_STATUS_BEGIN : QMConfig.FLOW_STATUS_WAIT, newGameId = OTHER_GAME,
            giftStatus = invitation.gift, finishTime = invitation.ends,
            newPlayerId = hasVisited ? $"B{account.Id.Split('-', 2)[1]}" : "",
            taskList = [.. account.Tables.Sorted<TplInputUserTaskShow>().Where(static task => task.gameId == OTHER_GAME).Select(task =>
                new RespInputUserGetData.TaskData
                {
                    taskId = task.taskId, status = invitation.tasks.GetValueOrDefault(task.taskId,
                        hasVisited ? QMConfig.FLOW_TASK_STATUS_CANGET : QMConfig.FLOW_TASK_STATUS_NONE)
                })]
        };
    }

    [Request<ReqInputUserGetData>]
    static RespCommonUpdate<RespInputUserGetData> GetInvitation(Account account) => new() { data = DataOf(account) };

    [Request<ReqInputUserGetGift>]
    static RespInputUserRewardStatus TakeGift(Account account)
    {
        if (!DataOf(account).CanGetGift) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var invitation = account.Get<Invitation>();
        invitation.gift = QMConfig.FLOW_GIFT_STATUS_HASGOT;
        return new()
        {
            status = invitation.gift,
            rewards = account.Give(account.Need<TplRewardLib>(account.Settings.InputUserGiftId), Causes.InputUser)
        };
    }

    [Request<ReqInputUserGetTaskReward>]
    static RespInputUserRewardStatus TakeReward(Account account, string taskId)
    {
        if (DataOf(account) is not { HasGotGift: true, taskList: { } tasks }
                || !tasks.Any(task => task.taskId == taskId && task.CanGetReward))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        // This finds a row for sure, since DataOf made its task list from the same rows with the
        // same filter.
        var row = account.Tables.Sorted<TplInputUserTaskShow>().First(task => task.gameId == OTHER_GAME && task.taskId == taskId);
        return new()
        {
            status = account.Get<Invitation>().tasks[taskId] = QMConfig.FLOW_TASK_STATUS_HASGOT,
            rewards = account.Give(row, Causes.InputUser)
        };
    }

    [Prepared("gallery")]
    [Prepared("invited")]
    static void Invite(Account account) =>
        (account.Get<Invitation>().told, account.Get<Invitation>().ends) = (account.Now, account.Now + LASTS);
}
