/*
 * Takes items for a wish, gives a drop in return and counts the wishes made at each well. Wish and
 * Open both start with Find, which checks the building and brings its rule, its parameters and its
 * kept record. Wish raises wishCount there, and Open compares that count with the rule's
 * thresholds to hand out each chest once.
 */
namespace Town.Server;

/// <summary>The wishing well: the player throws in items, which decide what comes up. Players who wish often get chests as well.</summary>
static class WishingPools
{
    [Kept("Town.Server.WishingWell+Wells")]
    sealed class Pools
    {
        public List<WishingRewardData> list = [];
    }

    [Request<ReqGetWishingData>]
    static RespGetWishingData Get(Account account) => new() { list = [.. account.Get<Pools>().list] };

    static (TplWishingPoolRules Rule, TplMapBuildingParam Params, WishingRewardData Record) Find(Account account,
        string mapId, string itemId)
    {
        var (_, _, row) = PlayerMap.Finished(account, mapId, itemId, QMConfig.LOGIC_TYPE_WISHINGPOOL);
        var param = account.Need<TplMapBuildingParam>(row.id);
        var list = account.Get<Pools>().list;
        // A well is known by map and item together. Its record is made at first use, so callers
        // needn't handle a missing one.
        if (list.Find(record => record.mapId == mapId && record.itemId == itemId) is not { } record)
            list.Add(record = new() { mapId = mapId, itemId = itemId });
        return (account.Need<TplWishingPoolRules>(param.ruleId), param, record);
    }

    [Request<ReqWish>]
    static RespWishingPoolData Wish(Account account, string mapId, string buildingId, RespCommon.ItemInfo[] items)
    {
        var (rule, param, record) = Find(account, mapId, buildingId);
        // The amounts must add up to needItemNum exactly: if it is 5, 2 and 3 pass, 2 and 2 don't.
        // An item named twice is refused, as ToDictionary below would throw on it after the
        // payment.
        if (items.Any(item => item.count < 1 || !rule.itemList.Contains(item.itemId))
                || items.DistinctBy(static item => item.itemId).Count() < items.Length
                || items.Sum(static item => (long)item.count) != rule.needItemNum)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.PayAll([.. items.Select(static item => item.itemId)], [.. items.Select(static item => item.count)], Causes.Wish);
        record.wishCount++;

        string gift = WishingRules.GiftFor(rule, items.ToDictionary(static item => item.itemId, static item => item.count),
            account.Tables.Sorted<TplWishingPoolBonusReward>().Where(bonus => bonus.rewardId == rule.bonusRewardId)
                .OrderBy(static bonus => bonus.order),
            account.Tables.Row<TplNumber>(rule.pointsRewardDictId));
        // Each gift has a drop list of its own. Their numbers follow that of the rule.
        int index = Array.IndexOf(param.gifts, gift);
        if (index < 0) throw new InvalidDataException($"the well's parameter \"gifts\" doesn't list {gift}");
        // For a rule with id 100, the gift at index 2 of gifts draws from list 103, so the order
        // of gifts has to match the numbering of the drop lists.
        var drops = account.Drop($"{rule.id.ToInt() + 1 + index}", Causes.Wish);
        return new()
        {
            rewardItemId = gift,
            itemDrop = [.. drops.Select(static drop => new WishingItemData { itemId = drop.itemId, count = drop.count })],
            wishCount = record.wishCount
        };
    }

    /// <param name="convertRewards">Buildings that the player wants to exchange for something else.</param>
    [Request<ReqGetWishingCountReward>]
    static RespGetWishingCountReward Open(Account account, string mapId, string itemId, int index, Dictionary<string, int> convertRewards)
    {
        var (rule, _, record) = Find(account, mapId, itemId);
        if (index < 0 || index >= rule.rewardWishCount.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Each bit of rewardProcess marks a claimed chest: with 5, binary 101, chests 0 and 2 are
        // taken, and opening chest 1 makes it 7. Opening uses up no wishes, so wishCount is a
        // running total for all thresholds.
        Claiming.RefuseUnless((record.rewardProcess >> index & 1) == 0, record.wishCount >= rule.rewardWishCount[index]);
        record.rewardProcess |= 1 << index;
        return new()
        {
            rewardProcess = record.rewardProcess,
            rewards = account.GiveConverted(account.Need<TplRewardLib>(rule.rewardIds[index]), [mapId], convertRewards, Causes.Wish)
        };
    }
}
