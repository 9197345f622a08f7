namespace Town;

/// <summary>What the player owns: the stacks in the bag, as the server reports them, and the buildings that are stored there.</summary>
public sealed partial class ModuleItem : ModuleBase
{
    public const string EVENT_CLAIM_SPECIAL_COLLECTION = "EVENT_CLAIM_SPECIAL_COLLECTION", EVENT_ADCHEST_UPDATE = "EVENT_ADCHEST_UPDATE";

    /// <summary>Set while the collections are open, so that no hint covers them.</summary>
    public bool isShowItemCollectionView;

    readonly Dictionary<string, RespCommon.BagItemInfo> _dictByGid = [];

    // Lists of stacks by their template, by category (main bag only) and by type (guild mine's bag only); templates by bag.
    readonly Dictionary<string, List<string>> _dictGidByTplId = [], _dictGidByCategory = [], _dictItemByType = [];
    readonly Dictionary<int, List<string>> _dictItemByPosition = [];

    readonly Dictionary<string, int> _dictStock = [];

    public override void Init()
    {
        WatchState<RespItemUpdate>(OnItemUpdate);
        WatchState<RespBuildingStockUpdate>(OnStockUpdate);
        WatchState<RespSpecialCollectionUpdate>(OnSpecialItemUpdate);
        WatchState<RespCommon.AdChestData>(chest => _adChestData = chest);
        Watch<RespSyncRewardsData>(OnRewardsSync);
        Watch<RespCommon.RespReceiveStoryItem>(OnStoryItems);
    }

    public override void ClearUserCache()
    {
        _dictByGid.Clear();
        _dictGidByTplId.Clear();
        _dictGidByCategory.Clear();
        _dictItemByType.Clear();
        _dictItemByPosition.Clear();
        _dictStock.Clear();
        ClearCollections();
        _adChestData = null;
    }

    public override Task<bool> OnGameInit()
    {
        initCollections();
        return Load(
            Need(new ReqGetItemData(), reply =>
            {
                var stacks = reply.data ?? [];
                foreach (var stack in stacks) Store(stack, isUpdate: false);
                foreach (var stack in stacks) CheckCollections(stack.tplId, canPop: false);
            }),
            For(new ReqGetBuildingStockList(), reply =>
            {
                foreach (var line in reply?.list ?? []) _dictStock[line.buildingId] = line.amount;
            }),
            For(new ReqGetSpecialCollectionData(), reply => { foreach (var set in reply?.data ?? []) Load(set); }),
            For(new ReqGetAdChestData(), chest => _adChestData = chest));
    }

    // ---- these return the live lists: read them before the next push, and don't change them

    public RespCommon.BagItemInfo? GetItemByGid(object gid) => _dictByGid.GetValueOrDefault($"{gid}");

    /// <summary>Returns the stacks of an item; null if it has never been in the bag.</summary>
    public List<string>? GetGidsByTpl(object id) => _dictGidByTplId.GetValueOrDefault(id as string ?? $"{id}");

    public List<string>? GetItemIdListByPosition(int position) => _dictItemByPosition.GetValueOrDefault(position);

    public List<string>? GetGidsByCategory(string category) => _dictGidByCategory.GetValueOrDefault(category);

    /// <param name="sort">Whether to put the most valuable stack first.</param>
    public List<string>? GetGuildMineItemList(string type, bool sort)
    {
        var list = _dictItemByType.GetValueOrDefault(type);
        if (sort) list?.Sort((one, other) => Score(other).CompareTo(Score(one)));
        return list;

        int Score(string gid)
        {
            var stack = _dictByGid[gid];
            return (moduleTpl.GetItemTpl(stack.tplId)?.score ?? 0) * stack.stack;
        }
    }

    /// <param name="bagType">QMConfig.BAG_TYPE_*: a certain bag, or the one that belongs to the current map.</param>
    public int GetItemCount(object? id, int bagType = 0)
    {
        if (id is null) return 0;
        string key = Held(id as string ?? $"{id}");
        return _dictGidByTplId.TryGetValue(key, out var gids) ? Sum(gids, bagType) : 0;
    }

    /// <summary>How many are in the main bag, also while the player is in the guild mine.</summary>
    internal int CountInMainBag(object? id) => GetItemCount(id, QMConfig.BAG_TYPE_FORCE_NORMAL);

    /// <summary>Returns the item that is kept in the bag. Some items turn into others as soon as they are received.</summary>
    internal static string Held(string id) =>
        moduleTpl.GetItemTpl(id) is { autoUse: 1, logic: QMConfig.ITEM_LOGIC_CHANGE_ITEM } changing ? changing.changeItemId : id;

    internal int Sum(List<string> gids, int bagType)
    {
        int position = bagType switch
        {
            QMConfig.BAG_TYPE_FORCE_NORMAL => Bags.Main,
            QMConfig.BAG_TYPE_FORCE_GUILDMINE => Bags.Dream,
            _ => moduleMap.IsGuildMineMap() && ModuleMap.IsOwnShown ? Bags.Dream : Bags.Main // on a visit nothing of the dream counts
        }, sum = 0;
        foreach (string gid in gids)
        {
            var stack = _dictByGid[gid];
            if (stack.position == position) sum += stack.stack;
        }
        return sum;
    }

    /// <summary>Returns how many of a building are in the bag.</summary>
    public int GetStockCount(object id) => _dictStock.GetValueOrDefault(id as string ?? $"{id}");

    public List<string> GetStockIds() => [.. _dictStock.Where(static line => line.Value > 0).Select(static line => line.Key)];

    /// <summary>Returns the item that brings luck in hunts on this map: the map's own if the player has any, else the common one.</summary>
    public string GetLuckyBulletItemId() => moduleTpl.GetLuckyItem(moduleMap.curMapId);

    /// <summary>Whether a reward of this item flies to the counter of bombs.</summary>
    public bool IsBombItemAnimation(object id)
    {
        string item = $"{id}", bomb = Settings.BombItemId;
        bool inMine = moduleMap.IsGuildMineMap();
        return item == (inMine ? Settings.GuildMineBombItemId : bomb)
            || (moduleTpl.GetItemTpl(item) is { logic: QMConfig.ITEM_LOGIC_CHANGE_ITEM } changing && changing.changeItemId == bomb)
            || moduleTpl.IsMiniBomb(item);
    }
}
