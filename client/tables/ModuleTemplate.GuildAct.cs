/*
 * Finds guild activities with their levels and tasks by key, and their rewards and goods as groups
 * that share a rewardId or libId. Groups come without a sort key and are null when nothing has
 * that id.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplGuildActivity? GetGuildActivityTpl(object? key) => Row<TplGuildActivity>(key);
    public TplGuildActivityLevel? GetGuildActivityLevelTpl(object? key) => Row<TplGuildActivityLevel>(key);
    public TplGuildActivityTask? GetGuildActivityTaskTpl(object? key) => Row<TplGuildActivityTask>(key);

    /// <summary>
    /// Returns all the score rewards under one rewardId, not a single row.
    /// </summary>
    public TplGuildActivityScoreReward[]? GetGuildActivityScoreRewardTpl(object? rewardId) =>
        Group<TplGuildActivityScoreReward>(static row => row.rewardId)[rewardId];

    public TplGuildActivityRankReward[]? GetGuildActivityRankRewardListByRewardId(object? key) =>
        Group<TplGuildActivityRankReward>(static row => row.rewardId)[key];

    public TplGuildGoods[]? GetGuildGoodsByLibId(object? libId) => Group<TplGuildGoods>(static row => row.libId)[libId];
}
