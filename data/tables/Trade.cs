namespace Town;

/// <summary>A trade ship.</summary>
[Table("FreighterTemplate")]
public sealed class TplFreighter
{
    public string id = "";
    /// <summary>What it takes to have it; they are bought one after the other.</summary>
    public int level, money;
}

/// <summary>What a stall of the town market may sell.</summary>
[Table("MarketGoodsTemplate")]
public sealed class TplMarketGoods
{
    public string id = "", name = "";
    /// <summary>From MarketItemTemplate, sold together.</summary>
    public string[] itemIds = [];
    /// <summary>If an event names it as its marketLibId, it's only sold while that runs.</summary>
    public string libId = "";
    /// <summary>Free: nobody reads them.</summary>
    public string nameId = "", tag = "", desc = "";
}

/// <summary>An item of the town market with the range of its price.</summary>
[Table("MarketItemTemplate")]
public sealed class TplMarketItem
{
    public string id = "", itemId = "";
    /// <summary>"money" or "superMoney".</summary>
    public string financeType = "";
    /// <summary>How many are sold at once: for gold about as many as an order is worth.</summary>
    public int minNum, maxNum;
    /// <summary>Of one.</summary>
    public int minPrice, maxPrice;
    /// <summary>Shown as the usual one.</summary>
    public int oldPrice;
    /// <summary>1: the trader can look for it; searchNums are the numbers that he finds.</summary>
    public int canSearch;
    public string[] searchNums = [];
}

/// <summary>A trader for hire.</summary>
[Table("MarketHireTemplate")]
public sealed class TplMarketHire
{
    public string id = "", name = "", nameId = "";
    /// <summary>In gems.</summary>
    public int price, oldPrice;
    /// <summary>In seconds.</summary>
    public int duration;
    public string[] icon = [];
    /// <summary>Free: nobody reads it.</summary>
    public string tag = "";
}

/// <summary>The rules of a board on which players exchange items.</summary>
[Table("ExchangeBoardTemplate")]
public sealed class TplExchangeBoard
{
    public string id = "", name = "";
    /// <summary>Its rows of ExchangeBoardLibTemplate.</summary>
    public string libId = "";
    /// <summary>Its rows of ExchangeBoardRewardTemplate.</summary>
    public string rewardLibId = "";
    /// <summary>Offers of the player.</summary>
    public int sendBoardCount;
    /// <summary>Offers of others.</summary>
    public int showBoardCount;
    /// <summary>Swaps to be read about.</summary>
    public int logBoardCount;

    /// <summary>Seconds between two offers of the player.</summary>
    public int sendCd;
    /// <summary>Seconds between two offers that are shared with the guild.</summary>
    public int shareCd;
    /// <summary>Seconds between two swaps.</summary>
    public int submitCd;
    /// <summary>Seconds until an offer can be taken back.</summary>
    public int cancelCd;
    /// <summary>Seconds until another offer takes the place of one that was refused.</summary>
    public int deleteCd;
    /// <summary>Gems for an hour of that last wait.</summary>
    public int speedUnitTimeCost;
    /// <summary>Gems for all of it, at most.</summary>
    public int speedTotalCost;

    /// <summary>The item that replaces all offers.</summary>
    public string refreshAllItem = "";
    /// <summary>Free: nobody reads it.</summary>
    public string storyId = "";
}

/// <summary>An item that can be asked for on an exchange board.</summary>
[Table("ExchangeBoardLibTemplate")]
public sealed class TplExchangeBoardLib
{
    public string id = "", libId = "", itemId = "";
    /// <summary>What it is swapped for: 1000 of a good with the ratio 1000 are worth 500 of one with 500.</summary>
    public int ratio;
    /// <summary>How many can be offered.</summary>
    public int[] selNumList = [];
    /// <summary>Somebody in town who makes offers.</summary>
    public string npcId = "";
    /// <summary>What they say.</summary>
    public string desc = "";
    /// <summary>The first thing that they offer for it, on a new board.</summary>
    public string firstItemId = "";
    public int firstItemNum;
}

/// <summary>What a score on an exchange board gives.</summary>
[Table("ExchangeBoardRewardTemplate")]
public sealed class TplExchangeBoardReward : WithRewards
{
    public string id = "", libId = "";
    /// <summary>A point for each swap.</summary>
    public int score;
}
