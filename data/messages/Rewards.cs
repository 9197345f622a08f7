using Newtonsoft.Json;

namespace Town;

public partial class RespCommon
{
    /// <summary>What a player is given. It is sent as a list of kinds, each with its own data.</summary>
    [JsonConverter(typeof(RewardsConverter))]
    public class RewardsInfo
    {
        public BuildData[]? builds;
        public ItemData[]? items;
        public FinanceData[]? finances;
        public int stamina, exp;
        public SeedData[]? seeds;
        public PlantData[]? plants;

        /// <summary>Adds to what is there already of the same kind and id. Experience only comes from the server.</summary>
        public void AddReward(string rewardId, int rewardType, int rewardNum)
        {
            (rewardId, rewardType) = KindOf(rewardId, rewardType);
            switch (rewardType)
            {
                case QMConfig.MAPITEM_TYPE_BUILD:
                    RowOf(ref builds, row => row.id == rewardId, () => new() { id = rewardId }).amount += rewardNum;
                    break;
                case QMConfig.MAPITEM_TYPE_ITEM:
                    RowOf(ref items, row => row.itemId == rewardId, () => new() { itemId = rewardId }).count += rewardNum;
                    break;
                case QMConfig.MAPITEM_TYPE_FINANCE:
                    RowOf(ref finances, row => row.type == rewardId, () => new() { type = rewardId }).amount += rewardNum;
                    break;
                case QMConfig.MAPITEM_TYPE_STAMINA: stamina += rewardNum; break;
                case QMConfig.MAPITEM_TYPE_SEED:
                    RowOf(ref seeds, row => row.seedKey == rewardId, () => new() { seedKey = rewardId }).amount += rewardNum;
                    break;
                case QMConfig.MAPITEM_TYPE_PLANT:
                    RowOf(ref plants, row => row.plantId == rewardId, () => new() { plantId = rewardId }).amount += rewardNum;
                    break;
            }
        }

        /// <summary>The real id and kind of a reward: many lists call gold and gems by the ids of items.</summary>
        public static (string Id, int Type) KindOf(string rewardId, int rewardType = QMConfig.MAPITEM_TYPE_ITEM) =>
            (rewardId, rewardType) switch
            {
                (QMConfig.ITEM_MONEY, QMConfig.MAPITEM_TYPE_ITEM) => (QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE),
                (QMConfig.ITEM_SUPERMONEY, QMConfig.MAPITEM_TYPE_ITEM) => (QMConfig.PRICE_TYPE_SUPERMONEY, QMConfig.MAPITEM_TYPE_FINANCE),
                _ => (rewardId, rewardType)
            };

        static T RowOf<T>(ref T[]? rows, Predicate<T> match, Func<T> create) where T : class
        {
            if (rows is not null && Array.Find(rows, match) is { } present) return present;
            var row = create();
            rows = [.. rows ?? [], row];
            return row;
        }

        public class BuildData
        {
            public string id = "";
            public int amount;
        }

        public class ItemData
        {
            public string gId = "", itemId = "";
            public int count;
            /// <summary>The buff of the mine to which the player owes it; nothing sends it.</summary>
            public string gMineBuffId = "";
        }

        public class FinanceData
        {
            /// <summary>A row of FinanceTemplate.</summary>
            public string type = "";
            public int amount;
        }

        public class SeedData
        {
            public string seedKey = "";
            public int amount;

            /// <summary>The seed's id. In the key it is followed by "_" and what the seed was bred from.</summary>
            public string seedId => seedKey.Split('_')[0];
        }

        public class PlantData
        {
            public string plantId = "";
            public int amount;
        }
    }

    /// <summary>Something that fell out of a map object or a box.</summary>
    public class DropInfo
    {
        public string gId = "", itemId = "";
        public int count;
        /// <summary>As in RewardsInfo.</summary>
        public string gMineBuffId = "";
    }

    /// <summary>Something for a special collection.</summary>
    public class CollectionItemInfo
    {
        public string itemId = "";
        public int count;
    }

    /// <summary>How many there are of an item.</summary>
    public class ItemInfo
    {
        public string itemId = "";
        public int count;
    }

    /// <summary>The price of one item. It is never sent.</summary>
    public class FinanceInfo
    {
        /// <summary>A row of FinanceTemplate.</summary>
        public string type = "";
        public float value;
    }

    /// <summary>What a story has given.</summary>
    [Pushed("receiveEndLogicItem")]
    public class RespReceiveStoryItem { public RewardsInfo? rewards; }
}

/// <summary>The reply of most requests that end in a reward. Some add more to it.</summary>
public class RespGetCommonReward : RespBase { public RespCommon.RewardsInfo? rewards, rcRewards, idsRewards; }

/// <summary>What a production building handed out.</summary>
public class RespCommonDropOut : RespBase
{
    /// <summary>The building; in <see cref="RespBuyGoods"/> the item.</summary>
    public string itemId;
    public RespCommon.RewardsInfo? dropOut;
    /// <summary>Until when there is a chest that opens for an advert; 0: there is none.</summary>
    public int adChestEndTime;
}

/// <summary>What an action on the map brought.</summary>
public class RespCommonItemDrop : RespBase
{
    /// <summary>For each object, whether it is used up now.</summary>
    public Dictionary<string, bool>? outOfCost;
    public RespCommon.DropInfo[]? itemDrop;
    /// <summary>What buffs of the mine have added.</summary>
    public RespCommon.DropInfo[]? gMineDropItems;
    public RespCommon.CollectionItemInfo[]? collectionItems;
    /// <summary>As in RespCommonDropOut.</summary>
    public int adChestEndTime;
}

/// <summary>Rewards that no request has asked for, to be shown to the player.</summary>
[Pushed("syncRewardsData")]
public class RespSyncRewardsData : RespBase
{
    /// <summary>Why: usually one of Causes.</summary>
    public string logEventId = "";
    public RespCommon.RewardsInfo? rewards;
}
