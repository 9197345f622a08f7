namespace Town;

/// <summary>A trade ship.</summary>
[Table("FreighterTemplate")]
public sealed class TplFreighter
{
    public string id = "";
    public int level, money; // what it takes to have it; they are bought one after the other
}

/// <summary>What a stall of the town market may sell.</summary>
[Table("MarketGoodsTemplate")]
public sealed class TplMarketGoods
{
    public string id = "", name = "";
    public string[] itemIds = []; // from MarketItemTemplate, sold together
    public string libId = ""; // if an activity names it as its para3, it's only sold while that runs
    public string nameId = "", tag = "", desc = ""; // free: nobody reads them
}

/// <summary>An item of the town market with the range of its price.</summary>
[Table("MarketItemTemplate")]
public sealed class TplMarketItem
{
    public string id = "", itemId = "";
    public string financeType = ""; // "money" or "superMoney"
    public int minNum, maxNum; // how many are sold at once: for gold about as many as an order is worth
    public int minPrice, maxPrice; // of one
    public int oldPrice; // shown as the usual one
    public int canSearch; // 1: the trader can look for it; searchNums are the numbers that he finds
    public string[] searchNums = [];
}

/// <summary>A trader for hire.</summary>
[Table("MarketHireTemplate")]
public sealed class TplMarketHire
{
    public string id = "", name = "", nameId = "";
    public int price, oldPrice; // in gems
    public int duration; // in seconds
    public string[] icon = [];
    public string tag = ""; // free: nobody reads it
}

/// <summary>The rules of a board on which players exchange items.</summary>
[Table("ExchangeBoardTemplate")]
public sealed class TplExchangeBoard
{
    public string id = "", name = "";
    public string libId = "", rewardLibId = ""; // its rows of ExchangeBoardLibTemplate and ExchangeBoardRewardTemplate
    public int sendBoardCount, showBoardCount, logBoardCount; // offers of the player, offers of others, and swaps to be read about

    // Seconds between two offers of the player, between two that are shared with the guild, and between two swaps;
    // until an offer can be taken back, and until another one takes the place of one that was refused.
    public int sendCd, shareCd, submitCd, cancelCd, deleteCd;
    public int speedUnitTimeCost; // gems for an hour of that last wait
    public int speedTotalCost; // gems for all of it, at most

    public string refreshAllItem = ""; // the item that replaces all offers
    public string storyId = ""; // free: nobody reads it
}

/// <summary>An item that can be asked for on an exchange board.</summary>
[Table("ExchangeBoardLibTemplate")]
public sealed class TplExchangeBoardLib
{
    public string id = "", libId = "", itemId = "";
    public int ratio; // what it is swapped for: 1000 of a good with the ratio 1000 are worth 500 of one with 500
    public int[] selNumList = []; // how many can be offered
    public string npcId = "", desc = ""; // somebody in town who makes offers, and what they say
    public string firstItemId = ""; // the first thing that they offer for it, on a new board
    public int firstItemNum;
}

/// <summary>What a score on an exchange board gives.</summary>
[Table("ExchangeBoardRewardTemplate")]
public sealed class TplExchangeBoardReward : WithRewards
{
    public string id = "", libId = "";
    public int score; // a point for each swap
}
