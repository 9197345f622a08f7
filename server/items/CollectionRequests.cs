/*
 * Sets of items earn rewards here in two ways. Ordinary sets are handed in, which costs one of
 * each item. Special items aren't paid: AddToCabinet adds up in the kept Cabinet how many were
 * found, and Claim compares those amounts with how often the set was already rewarded. Collected
 * gives the count for either kind, and Drops uses it to favour what the player has fewest of.
 */
namespace Town.Server;

/// <summary>Special things that a player found, and how often each shelf was rewarded.</summary>
[Kept("Town.Server.Cabinet")]
sealed class Cabinet
{
    public Dictionary<string, RespCommon.SpecialItemData> items = [];
    /// <summary>
    /// Keyed by the id of the set, while items is keyed by the id of the item. A set without an
    /// entry counts as not rewarded yet.
    /// </summary>
    public Dictionary<string, int> claims = [];
}

/// <summary>Sets that are handed in, and the cabinet of special things.</summary>
public static class CollectionRequests
{
    extension(Account account)
    {
        public bool IsSpecial(string itemId) =>
            account.Tables.Owner<TplSpecialCollection>(itemId, static set => set.castItemIds) is not null;

        /// <summary>How many of something for a shelf or a set the player has found; null for everything else.</summary>
        public int? Collected(string itemId) =>
            account.IsSpecial(itemId) ? account.Get<Cabinet>().items.GetValueOrDefault(itemId)?.amount ?? 0
            : account.Tables.Row<TplItem>(itemId)?.category == QMConfig.ITEM_CATEGORY_COLLECTION ? account.Count(itemId) : null;

        /// <summary>Puts a special thing into the cabinet. Returns false for everything else.</summary>
        public bool AddToCabinet(string itemId, int count)
        {
            if (account.Tables.Owner<TplSpecialCollection>(itemId, static set => set.castItemIds) is not { } set) return false;
            var items = account.Get<Cabinet>().items;
            // firstTime is set only when the item is new to the cabinet; later finds just raise
            // the amount.
            var item = items.GetOrAdd(itemId, id => new() { itemId = id, firstTime = account.Now });
            item.amount += count;
            // The sum of the amounts, not the number of different items: 2 of one and 3 of another
            // make 5.
            account.Figures.specialCollection = items.Values.Sum(static found => found.amount);
            account.Push(new RespSpecialCollectionUpdate
            {
                data = new() { itemId = itemId, tplId = set.id, firstTime = item.firstTime, amount = item.amount }
            });
            return true;
        }
    }

    [Request<ReqCollectionItem>]
    static RespCollectionItem HandIn(Account account, string id)
    {
        // A set without items is refused, since the check below would pass for it and its reward
        // would cost nothing.
        if (account.Tables.Row<TplCollection>(id) is not { castItemIds.Length: > 0 } set) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (set.castItemIds.Any(item => account.Count(item) < 1)) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        foreach (string item in set.castItemIds) account.Pay(item, 1, Causes.CollectionItem);
        return new() { rewards = account.Give(set, Causes.CollectionItem) };
    }

    [Request<ReqGetSpecialCollectionData>]
    static RespSpecialCollectionData GetCabinet(Account account)
    {
        var cabinet = account.Get<Cabinet>();
        // Sets of which nothing was found are left out. In the others, items not found yet come
        // back as null, and OfType drops them.
        return new()
        {
            data = [.. account.Tables.Sorted<TplSpecialCollection>().Where(set => set.castItemIds.Any(cabinet.items.ContainsKey))
                .Select(set => new RespCommon.SpecialCollectionData
                {
                    tplId = set.id,
                    rewardTimes = cabinet.claims.GetValueOrDefault(set.id),
                    items = [.. set.castItemIds.Select(cabinet.items.GetValueOrDefault).OfType<RespCommon.SpecialItemData>()]
                })]
        };
    }

    [Request<ReqGetSpecialCollectionReward>]
    static RespSpecialCollectionReward Claim(Account account, string tplId)
    {
        var cabinet = account.Get<Cabinet>();
        int claims = cabinet.claims.GetValueOrDefault(tplId);
        if (account.Tables.Row<TplSpecialCollection>(tplId) is not { } set || claims >= account.Settings.SpecialCollectionItemNum)
            throw new RefusedException(ErrorCodes.NO_MORE);
        // Nothing is used up, so each further reward needs one more of every item: after 2 claims,
        // all amounts must be at least 3.
        if (set.castItemIds.Any(item => (cabinet.items.GetValueOrDefault(item)?.amount ?? 0) <= claims))
            throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        cabinet.claims[tplId] = claims + 1;
        return new() { rewardTimes = claims + 1, rewards = account.Give(set, QMConfig.CHANGE_TYPE_SPECIALCOLLECTION_REWARD) };
    }
}
