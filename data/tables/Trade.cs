namespace Town;

/// <summary>A trade ship.</summary>
[Table("FreighterTemplate")]
public sealed class TplFreighter
{
    public string id = "";
    public int level, money;
}

/// <summary>A page of the town market.</summary>
[Table("MarketGoodsTemplate")]
public sealed class TplMarketGoods
{
    public string id = "", name = "", nameId = "", libId = "", tag = "", desc = "";
    public string[] itemIds = [];
}

/// <summary>An item of the town market with the range of its price.</summary>
[Table("MarketItemTemplate")]
public sealed class TplMarketItem
{
    public string id = "", itemId = "", financeType = "";
    public int minNum, maxNum, minPrice, maxPrice, oldPrice, canSearch;
    public string[] searchNums = [];
}

/// <summary>A trader for hire.</summary>
[Table("MarketHireTemplate")]
public sealed class TplMarketHire
{
    public string id = "", name = "", nameId = "", tag = "";
    public int price, oldPrice, duration;
    public string[] icon = [];
}

/// <summary>The rules of a board on which players exchange items.</summary>
[Table("ExchangeBoardTemplate")]
public sealed class TplExchangeBoard
{
    public string id = "", name = "", libId = "", refreshAllItem = "", rewardLibId = "", storyId = "";
    public int sendCd, cancelCd, shareCd, submitCd, deleteCd, sendBoardCount, showBoardCount, logBoardCount;
    public int speedUnitTimeCost; // gems for an hour of waiting
    public int speedTotalCost; // gems for a whole wait, at most
}

/// <summary>An item that can be asked for on an exchange board.</summary>
[Table("ExchangeBoardLibTemplate")]
public sealed class TplExchangeBoardLib
{
    public string id = "", libId = "", itemId = "", desc = "", firstItemId = "";
    public string npcId = ""; // somebody in town who makes offers, and says desc
    public int ratio, firstItemNum;
    public int[] selNumList = [];
}

/// <summary>What a score on an exchange board gives.</summary>
[Table("ExchangeBoardRewardTemplate")]
public sealed class TplExchangeBoardReward : WithRewards
{
    public string id = "", libId = "";
    public int score;
}
