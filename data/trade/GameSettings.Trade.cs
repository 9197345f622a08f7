namespace Town;

// Freighters and the town market.
public partial class GameSettings
{
    /// <summary>The item that fills any crate of a freighter.</summary>
    public string FreighterTicket => Text("account.freighterTicket") ?? "";

    /// <summary>The item that calls a freighter at once.</summary>
    public string SpeedFreighterItemId => Text("build.speedFreighterItemId") ?? "";

    /// <summary>How many items it takes to call a freighter.</summary>
    public int SpeedFreighterItemNum => Number("build.speedFreighterItemNum") ?? 0;

    /// <summary>The story that comes with the first reward of a freighter.</summary>
    public string FristFreighterRewardStoryId => Text("account.fristFreighterRewardStoryId") ?? "";

    /// <summary>What lies in the crates of a freighter that comes back, from DropListTemplate.</summary>
    public string FreighterGift => Text("item.freighterGift") ?? "";

    // ---- the stalls

    /// <summary>What the first stall always sells, from MarketGoodsTemplate.</summary>
    public string MarketFirstSlot => Text("market.MarketFirstSlot") ?? "";

    /// <summary>How many of them the first stall sells in an hour: until then it is filled again at once.</summary>
    public int MarketFirstSlotNum => Number("market.MarketFirstSlotNum") ?? 0;

    /// <summary>Gems for new goods at the stalls, by how often the player has bought that: a row of NumberDict.</summary>
    public string MarketRefreshCostDictId => Text("market.MarketRefreshCostDictId") ?? "";

    /// <summary>Gems for one more stall, by how many the player has bought: a row of NumberDict.</summary>
    public string MarketUnlockSlotCostDictId => Text("market.MarketUnlockSlotCostDictId") ?? "";

    /// <summary>How many friends each stall that costs nothing needs: a row of NumberDict.</summary>
    public string MarketFriendUnlockSlotDictId => Text("market.MarketFriendUnlockSlotDictId") ?? "";

    /// <summary>What the stalls say during a sale, as the key of a text.</summary>
    public string TownMarketLimitDiscountLangId => Text("market.TownMarketLimitDiscountLangId") ?? "";

    /// <summary>The picture behind what was bought in a sale at the stalls: its bundle and its name.</summary>
    public string[] TownMarketLimitDiscountRewardIcon => Texts("market.TownMarketLimitDiscountRewardIcon") ?? [];

    /// <summary>The story that comes with a sale at the stalls.</summary>
    public string TownMarketLimitDiscountStoryId => Text("account.TownMarketLimitDiscountStoryId") ?? "";
}
