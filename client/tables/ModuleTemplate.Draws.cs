/*
 * Holds the lookups for games of chance and limited shops: wishing pools, turntables, the gambling
 * table, the piggy bank and their prizes. A rule or turntable row is found by its key; its prizes
 * or goods are then fetched as a group through the libId they share. These groups are null for an
 * unknown library, whereas the bonus rewards of a wishing pool come as an empty list.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplWishingPoolBonusReward[] wishingPoolBonusReward => Sorted<TplWishingPoolBonusReward>();

    public TplWishingPoolRules? GetWishingPoolRules(object? key) => Row<TplWishingPoolRules>(key);
    public TplLimitStore? GetLimitStoreTpl(object? key) => Row<TplLimitStore>(key);
    public TplLimitStoreGoods? GetLimitStoreGoodsTpl(object? key) => Row<TplLimitStoreGoods>(key);
    public TplLotteryTurntable? GetLotteryTurntableTpl(object? key) => Row<TplLotteryTurntable>(key);
    public TplRewardTurntable? GetRewardTurntableTpl(object? key) => Row<TplRewardTurntable>(key);
    public TplRewardTurntableLib? GetRewardTurntableLibTpl(object? key) => Row<TplRewardTurntableLib>(key);
    public TplGamblingTableTurntable? GetGamblingTableTurntableTpl(object? key) => Row<TplGamblingTableTurntable>(key);
    public TplGamblingTableTurntableLib? GetGamblingTableTurntableLibTpl(object? key) => Row<TplGamblingTableTurntableLib>(key);
    public TplPiggyBank? GetPiggyBankTpl(object? key) => Row<TplPiggyBank>(key);

    /// <summary>
    /// Picks from the sorted table, so the rewards keep its order; the list is new on each call.
    /// </summary>
    public List<TplWishingPoolBonusReward> GetWishingPoolBonusRewardList(string bonusRewardId) =>
        [.. wishingPoolBonusReward.Where(bonus => bonus.rewardId == bonusRewardId)];

    /// <summary>
    /// No sort key is given to Group here or for the turntables below, so callers that need a
    /// certain order have to sort for themselves.
    /// </summary>
    public TplLimitStoreGoods[]? GetLimitStoreGoodsByLibId(string libId) => Group<TplLimitStoreGoods>(static row => row.libId)[libId];

    /// <summary>
    /// The highest level among all turntables. The appended 0 answers for an empty table, where Max
    /// would throw.
    /// </summary>
    public int GetLotteryTurntableMaxLevel() => Rows<TplLotteryTurntable>().Values.Select(static row => row.level).Append(0).Max();

    public TplLotteryTurntableReward[]? GetLotteryTurntableRewardTplByLibId(string libId) =>
        Group<TplLotteryTurntableReward>(static row => row.libId)[libId];

    public TplRewardTurntableLib[]? GetRewardTurntableLibTplByLibId(string libId) =>
        Group<TplRewardTurntableLib>(static row => row.libId)[libId];

    public TplRewardTurntableTargetLib[]? GetRewardTurntableLibTargetTplByLibId(string libId) =>
        Group<TplRewardTurntableTargetLib>(static row => row.libId)[libId];

    public TplGamblingTableTurntableLib[]? GetGamblingTableTurntableLibTplByLibId(string libId) =>
        Group<TplGamblingTableTurntableLib>(static row => row.libId)[libId];
}
