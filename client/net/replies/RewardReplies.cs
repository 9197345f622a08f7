/*
 * Converts rewards and drops from server replies into rows for Player.DropOut or cells for reward
 * lists. Rewards flattens a RewardsInfo kind by kind, while Drops converts DropInfo rows one at a
 * time; the public overloads mainly choose the field to read and the type to pass on. Missing
 * lists count as empty. An advert chest, where a reply can bring one, is added by AddAdChest after
 * the other rows. The replies themselves are only read, so converting one twice does no harm to
 * it.
 */
namespace Town;

/// <summary>Turns what the server gives into what flies out on the screen and what reward cells show.</summary>
public static partial class RewardReplies
{
    // ---- the parts

    public static List<Player.StructIDNum> AsPlayerDropOutList(this RespCommon.RewardsInfo rewards) =>
    [
        .. (rewards.builds ?? []).Select(static row => Row(QMConfig.MAPITEM_TYPE_BUILD, row.id, row.amount)),
        .. (rewards.items ?? []).Select(static row => Row(QMConfig.MAPITEM_TYPE_ITEM, row.itemId, row.count, row.gMineBuffId)),
        .. (rewards.finances ?? []).Select(static row => Row(QMConfig.MAPITEM_TYPE_FINANCE, row.type, row.amount)),
        .. rewards.stamina > 0 ? [Row(QMConfig.MAPITEM_TYPE_STAMINA, "", rewards.stamina)] : Array.Empty<Player.StructIDNum>(),
        .. rewards.exp > 0 ? [Row(QMConfig.MAPITEM_TYPE_EXP, "", rewards.exp)] : Array.Empty<Player.StructIDNum>(),
        .. (rewards.seeds ?? []).Select(static row => Row(QMConfig.MAPITEM_TYPE_SEED, row.seedId, row.amount)),
        .. (rewards.plants ?? []).Select(static row => Row(QMConfig.MAPITEM_TYPE_PLANT, row.plantId, row.amount))
    ];

    /// <summary>
    /// Goes through the same kinds in the same order as AsPlayerDropOutList, so a new kind of
    /// reward has to be added to both. Cells keep the server's text id and leave out the buff id of
    /// items. Stamina and exp arrive as bare numbers, so they get a fixed id here, and no cell at
    /// all when they are 0.
    /// </summary>
    public static List<RewardItemData> AsPlayerRewardList(this RespCommon.RewardsInfo rewards) =>
    [
        .. (rewards.builds ?? []).Select(static row => Cell(row.id, QMConfig.MAPITEM_TYPE_BUILD, row.amount)),
        .. (rewards.items ?? []).Select(static row => Cell(row.itemId, QMConfig.MAPITEM_TYPE_ITEM, row.count)),
        .. (rewards.finances ?? []).Select(static row => Cell(row.type, QMConfig.MAPITEM_TYPE_FINANCE, row.amount)),
        .. rewards.stamina > 0 ? [Cell("stamina", QMConfig.MAPITEM_TYPE_STAMINA, rewards.stamina)] : Array.Empty<RewardItemData>(),
        .. rewards.exp > 0 ? [Cell("exp", QMConfig.MAPITEM_TYPE_EXP, rewards.exp)] : Array.Empty<RewardItemData>(),
        .. (rewards.seeds ?? []).Select(static row => Cell(row.seedId, QMConfig.MAPITEM_TYPE_SEED, row.amount)),
        .. (rewards.plants ?? []).Select(static row => Cell(row.plantId, QMConfig.MAPITEM_TYPE_PLANT, row.amount))
    ];

    /// <summary>An item that turns into money as soon as it is found is shown as money.</summary>
    public static Player.StructIDNum AsPlayerStructIDNum(this RespCommon.DropInfo drop)
    {
        // Only the id is swapped, never the count: three auto-used items that add PRICE_TYPE_MONEY
        // become id 2 with ItemNum 3. An item without a template, or one that adds another
        // currency, falls through to its own id, which must be a number or int.Parse throws.
        int id = moduleTpl.GetItemTpl(drop.itemId) switch
        {
            { autoUse: 1, logic: QMConfig.ITEM_LOGIC_ADDFINANCE, financeId: QMConfig.PRICE_TYPE_MONEY } => 2,
            { autoUse: 1, logic: QMConfig.ITEM_LOGIC_ADDFINANCE, financeId: QMConfig.PRICE_TYPE_SUPERMONEY } => 1,
            _ => int.Parse(drop.itemId)
        };
        return new() { ItemId = id, ItemNum = drop.count, GMineBuffId = drop.gMineBuffId };
    }

    /// <summary>
    /// Unlike the overload for DropInfo, this and the one for bag items keep the item's own id,
    /// even if the item would turn into money.
    /// </summary>
    public static Player.StructIDNum AsPlayerStructIDNum(this RespCommon.CollectionItemInfo item) =>
        new() { ItemId = int.Parse(item.itemId), ItemNum = item.count };

    public static Player.StructIDNum AsPlayerStructIDNum(this RespCommon.BagItemInfo item) =>
        new() { ItemId = int.Parse(item.tplId), ItemNum = item.stack };

    public static Player.PackageItem AsPlayerPackageItem(this RespCommon.BagItemInfo item) =>
        new() { ItemId = int.Parse(item.tplId), Count = item.stack };

    // ---- replies that bring rewards

    public static Player.DropOut AsPlayerDropOut(this RespCommon.RewardsInfo rewards) => Rewards(rewards);
    /// <summary>
    /// Without a second argument Rewards uses IN_A_WINDOW. Where the caller has to decide, the
    /// overload takes a type, as for RespMeltItem below.
    /// </summary>
    public static Player.DropOut AsPlayerDropOut(this RespGetCommonReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespCommon.RespReceiveStoryItem reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespCommon.RespPayContinuityReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespCommon.RespFlyingCakeReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespActivityGiftSignReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespFriendLotteryReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGetMsgBoardReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGetUnionBuildRankReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGetUnionBuildScoreReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespGuildMineTargetReward reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespLimitStore.LimitStoreGoods reply) => Rewards(reply.rewards);
    public static Player.DropOut AsPlayerDropOut(this RespSpecialCollectionReward reply) => Rewards(reply.rewards);
    /// <summary>
    /// The type is fixed to MINED here, in place of the default, so callers can't choose it.
    /// </summary>
    public static Player.DropOut AsPlayerDropOut(this RespStarStoneRewardData reply) => Rewards(reply.rewards, BagDataManager.MINED);
    public static Player.DropOut AsPlayerDropOut(this RespMeltItem reply, int type) => Rewards(reply.rewards, type);
    public static Player.DropOut AsPlayerDropOut(this RespSyncRewardsData reply, int type) => Rewards(reply.rewards, type);

    /// <summary>Only the reward cells, which have a window of their own.</summary>
    public static List<RewardItemData> AsPlayerDropOut(this RespGetFriendReward reply) => reply.rewards?.AsPlayerRewardList() ?? [];

    // ---- replies that bring drops

    public static Player.DropOut AsPlayerDropOut(this RespBuyMarketGoods reply, int type) => Drops(reply.itemDrop, type);
    public static Player.DropOut AsPlayerDropOut(this RespGraduateMine reply, int type) => Drops(reply.resItems, type);

    /// <summary>What is in several chests together.</summary>
    public static Player.DropOut AsPlayerDropOut(this IEnumerable<RespCommon.RespGuildActScoreReward> chests) =>
        Drops(chests.SelectMany(static chest => chest.itemDrop).GroupBy(static drop => drop.itemId)
            .Select(static same => new RespCommon.DropInfo { itemId = same.Key, count = same.Sum(static drop => drop.count) }),
            BagDataManager.IN_A_WINDOW);

    /// <summary>Without pieces of a picture: those fly to their picture.</summary>
    public static Player.DropOut AsPlayerDropOut(this RespPutFragmentIn reply) =>
        Drops(reply.dropItems?.Where(static drop => ItemConfig.GetRow(drop.itemId.ToInt()) is { logic: not QMConfig.ITEM_LOGIC_PICTURE }),
            BagDataManager.IN_A_WINDOW);

    /// <summary>
    /// The chest can be the only row: a reply without dropOut still gives a list that AddAdChest
    /// can add to.
    /// </summary>
    public static Player.DropOut AsPlayerDropOut(this RespCommonDropOut reply, int type)
    {
        var drops = Rewards(reply.dropOut, type);
        AddAdChest(drops, reply.adChestEndTime);
        return drops;
    }

    /// <summary>
    /// For callers that want the chest alone. It is empty if the chest isn't on offer, and it
    /// relies on a new DropOut having a list in ItemDrops already.
    /// </summary>
    public static Player.DropOut AsAdChestDropOut(this RespCommonDropOut reply, int type)
    {
        var drops = new Player.DropOut { Type = type };
        AddAdChest(drops, reply.adChestEndTime);
        return drops;
    }

    /// <summary>
    /// Rows come in a fixed order: ordinary drops, then those of the mine buff, then the advert
    /// chest. The collectionItems of the reply are left out; AsPlayerSpecialDropOut gives those.
    /// </summary>
    public static Player.DropOut AsPlayerDropOut(this RespCommonItemDrop reply, int type)
    {
        var drops = Drops(reply.itemDrop, type);
        foreach (var drop in reply.gMineDropItems ?? [])
        {
            var row = drop.AsPlayerStructIDNum();
            // The shared conversion doesn't set this mark, and without it these rows would look
            // like ordinary drops.
            row.GMineBuffDrop = true;
            drops.ItemDrops.Add(row);
        }
        AddAdChest(drops, reply.adChestEndTime);
        return drops;
    }

    /// <summary>
    /// Holds nothing but the collection items, so a reply that has both kinds needs this call as
    /// well as AsPlayerDropOut.
    /// </summary>
    public static Player.DropOut AsPlayerSpecialDropOut(this RespCommonItemDrop reply, int type) =>
        new() { Type = type, ItemDrops = [.. (reply.collectionItems ?? []).Select(AsPlayerStructIDNum)] };

    /// <summary>
    /// A bare list without a type. Ids are parsed as they stand, without the swap for money that
    /// DropInfo rows get.
    /// </summary>
    public static List<Player.StructIDNum> AsPlayerDropOutList(this RespWishingPoolData reply) =>
        [.. (reply.itemDrop ?? []).Select(static item => new Player.StructIDNum { ItemId = int.Parse(item.itemId), ItemNum = item.count })];

    // ---- inside

    static Player.DropOut Rewards(RespCommon.RewardsInfo? rewards, int type = BagDataManager.IN_A_WINDOW) =>
        new() { Type = type, ItemDrops = rewards?.AsPlayerDropOutList() ?? [] };

    /// <summary>
    /// The list is filled at once, so a query passed in runs here, a single time. Order and
    /// duplicates stay; a caller that wants sums must group first, as the one for several chests
    /// does.
    /// </summary>
    static Player.DropOut Drops(IEnumerable<RespCommon.DropInfo>? drops, int type) =>
        new() { Type = type, ItemDrops = [.. (drops ?? []).Select(AsPlayerStructIDNum)] };

    /// <summary>Adds the chest that an advert opens, if it is still on offer and there is an advert.</summary>
    static void AddAdChest(Player.DropOut drops, int endTime)
    {
        // The end itself is already too late: with endTime 1000 the chest is added at 999 but not
        // at 1000. An endTime of 0 therefore means no chest.
        if (Now >= endTime || !moduleUser.IsAdOpen() || !moduleSDK.IsAdRewardReady()) return;
        drops.ItemDrops.Add(new() { ItemId = Settings.AdChestItemId.ToInt(), ItemNum = 1 });
    }

    /// <summary>
    /// Type and text id together give one numeric config id, so rows of different kinds can share a
    /// list. Only items pass a buffId.
    /// </summary>
    static Player.StructIDNum Row(int type, string id, int num, string? buffId = null) =>
        new() { ItemId = QMConvert.ConvertRewardStrToConfigItemId(type, id), ItemNum = num, GMineBuffId = buffId };

    /// <summary>
    /// Takes the id before the type, the other way round from Row. Type and num are both int, so
    /// the compiler won't notice if they are swapped.
    /// </summary>
    static RewardItemData Cell(string id, int type, int num) => new(id, type, num);
}
