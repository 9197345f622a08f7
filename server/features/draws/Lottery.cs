/*
 * Runs a game of two steps that the kept status holds apart: Start takes the price and lays out up
 * to five reward libraries, then Open draws one of them and gives its content. Start needs an
 * empty stage and Open a laid-out one, so each payment buys one draw.
 */
namespace Town.Server;

/// <summary>A lottery, paid in clovers: the player opens one of five chests, and the dice decide what is in it, not the choice.</summary>
static class Lottery
{
    const int CHESTS = 5, EMPTY = QMConfig.FRIEND_LOTTERY_TYPE_CLOSE, LAID_OUT = QMConfig.FRIEND_LOTTERY_TYPE_OPEN;

    [Kept("Town.Server.CloverBooth+Stage")]
    sealed class Stage
    {
        public int status;

        /// <summary>What lies in the chests.</summary>
        public string[] chests = [];
    }

    [Request<ReqGetFriendLotteryData>]
    static RespFriendLotteryStatus Get(Account account) => new() { status = account.Get<Stage>().status };

    /// <param name="autoBuy">Whether gems pay for missing clovers.</param>
    [Request<ReqStartFriendLottery>]
    static RespFriendLotteryStatus Start(Account account, bool autoBuy)
    {
        var stage = account.Get<Stage>();
        if (stage.status != EMPTY || !PlayerMap.HasBuilt(account, QMConfig.LOGIC_TYPE_LOTTERY))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.PayAll([account.Settings.FriendLotteryCostItemId], [account.Settings.FriendLotteryCostNum], Causes.FriendLottery, autoBuy);
        string[] kinds = [.. account.Settings.FriendLotteryRewardIds];
        // Shuffling a copy leaves the settings in their order. It also picks which kinds get a
        // chest when there are more than five.
        account.World.Dice().Shuffle(kinds);
        stage.status = LAID_OUT;
        stage.chests = [.. kinds.Take(CHESTS)];
        return Get(account);
    }

    [Request<ReqGetFriendLotteryReward>]
    static RespFriendLotteryReward Open(Account account)
    {
        var stage = account.Get<Stage>();
        if (stage.status == EMPTY) throw new RefusedException(ErrorCodes.NOT_THERE);
        string drawn = stage.chests[account.World.Dice().Next(stage.chests.Length)];
        // Clearing the status before the gift makes a second Open fail. The chests stay, so
        // remainList shows them all, the drawn one included.
        stage.status = EMPTY;
        return new()
        {
            rewardId = drawn, remainList = stage.chests, status = EMPTY,
            rewards = account.Give(account.Need<TplRewardLib>(drawn), Causes.FriendLottery)
        };
    }
}
