/*
 * Lets scripts call AsPlayerDropOut on further replies, each of which hands its rewards to Rewards
 * without a type, so the result gets IN_A_WINDOW and missing rewards give an empty list. The last
 * two methods turn bag contents and item changes into a package and an order board reward, row by
 * row.
 */
namespace Town;

// For scripts: replies that the game itself reads in other ways.
public static partial class RewardReplies
{
    /// <summary>
    /// The overload is chosen by the static type of the reply, so a new kind of reply needs a line
    /// of its own, even if its rewards look the same.
    /// </summary>
    public static Player.DropOut AsPlayerDropOut(this RespAchievementReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespActivityIllustrationReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespBuyComeBackGift reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespBuyMazeGoods reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespBuyPlanting reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespCmoeBackTaskRewards reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespCollectionItem reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespComeBackFreeGift reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespComeBackGiftSign reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespComeBackScoreRewards reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespFreighterReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGetPlantingTradingRewards reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGetSeasonPassReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGetWishingCountReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespScoreRewardData reply) => Rewards(reply.rewards);

    /// <summary>
    /// Missing data gives an empty package. Rows keep their order, and equal items aren't merged.
    /// </summary>
    public static Player.Package AsPlayerPackage(this RespGetItemData reply) =>
        new() { PackageItemLists = [.. (reply.data ?? []).Select(AsPlayerPackageItem)] };

    /// <summary>
    /// The element type of change decides which AsPlayerStructIDNum runs; only the one for DropInfo
    /// swaps items for money.
    /// </summary>
    public static Player.OrderBoardReward AsPlayerOrderBoardReward(this RespItemUpdate push) =>
        new() { ItemRewards = [.. (push.change ?? []).Select(AsPlayerStructIDNum)] };
}
