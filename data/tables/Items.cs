namespace Town;

/// <summary>An item. Players can own any number of it.</summary>
[Table("ItemTemplate")]
public sealed class TplItem : NamedParameters
{
    public string id = "", name = "", nameId = "", desc = "";
    public string category = ""; // QMConfig.ITEM_CATEGORY_…
    public string type = ""; // in the mine: "gMineActivity" can be taken home, "gMineConsume" turns into something else, "item" stays

    public string logic = ""; // what it does, QMConfig.ITEM_LOGIC_…; UseAtOnce in server/items shows most of the parameters
    public int autoUse; // 1: used as soon as it is received
    public int isTriggerStory; // 1: stories that wait for the item (receiveEndLogicItem) begin with it

    public string goodsId = ""; // the row of GoodsTemplate that says what it costs; empty: it can't be bought
    public int sellingPrice; // gold for one; 0: it can't be sold
    public int levelLimit; // from which level on it can be made, bought and asked for
    public string buildLimit = ""; // the building without which it can't be bought
    public string goLogicId = ""; // where to find more, from GoLogicTemplate; empty: wherever it is made or found
    public int maxStack; // how many a player can have; only guild coins heed it
    public int canStack; // free: nobody reads it
    public string[] icon = [], bigIcon = [];
}

/// <summary>A currency.</summary>
[Table("FinanceTemplate")]
public sealed class TplFinance
{
    public string id = "";
    public string[] icon = [];

    // Free: nobody reads them.
    public string nameId = "", tips = "", index = "";
    public int smRatio, numRatio, open;
}

/// <summary>What an item costs in the shop: <see cref="itemNum"/> of it for <see cref="financeNum"/>.</summary>
[Table("GoodsTemplate")]
public sealed class TplGoods
{
    public string id = "", name = "", nameId = "", desc = "";
    public int type; // QMConfig.GOODS_TYPE_…: itemNum items, that much pep, or that many workers for expireTime seconds
    public string itemId = "";
    public int itemNum, expireTime;
    public string financeType = ""; // "superMoney" or "money"
    public float financeNum;
    public string[] icon = [];

    // Free: nobody reads them.
    public string tag = "", buyTimesDict = "", financeCostDict = "";
    public int discount, oldPrice;
}

/// <summary>Rewards that settings and other tables name by their id.</summary>
[Table("RewardLibTemplate")]
public sealed class TplRewardLib : WithRewards
{
    public string id = "", nameId = "";
    public string libId = ""; // free: nobody reads it
    public int weight; // free: nobody reads it
}

/// <summary>A small table of numbers by text or by step.</summary>
[Table("NumberDict")]
public sealed class TplNumber
{
    public string id = "";
    public string[] keyList = [];
    public int[] valList = [];

    Dictionary<string, int>? _dict;

    Dictionary<string, int> Values => _dict ??= keyList.Zip(valList).DistinctBy(static pair => pair.First).ToDictionary();

    public int? GetValue(string key) => Values.TryGetValue(key, out int value) ? value : null;

    /// <summary>The value of the last step that is not above the key.</summary>
    public int? GetValueInRange(string key)
    {
        int number = key.ToInt();
        return GetValue($"{Values.Keys.Select(static step => step.ToInt()).Where(step => step <= number).Append(0).Max()}");
    }
}

/// <summary>One thing that a drop list may give. Its key is the list's id x 1000 + <see cref="order"/>.</summary>
[Table("DropListTemplate")]
public sealed class TplDropList
{
    public string id = "", dropListId = "", itemId = "";
    public int order;
    public int isRandom; // 0: always given; of all others of its list the player gets one, by weight
    public int weight, minCount, maxCount;
    public string itemType = ""; // for people: the id says the same
    public string expireTime = ""; // free: nobody reads it
}

/// <summary>Items that are traded in together, once the set is complete.</summary>
[Table("CollectionTemplate")]
public sealed class TplCollection : WithRewards
{
    public string id = "", name = "", nameId = "";
    public string[] icon = [], castItemIds = [];
}

/// <summary>A set of special items that is traded in together.</summary>
[Table("SpecialCollectionTemplate")]
public sealed class TplSpecialCollection : WithRewards
{
    public string id = "", nameId = "";
    public string[] castItemIds = []; // from SpecialCollectionItemTemplate
    public string[] icon = []; // free: nobody reads it
}

/// <summary>One item of the special collections.</summary>
[Table("SpecialCollectionItemTemplate")]
public sealed class TplSpecialCollectionItem
{
    public string id = "", nameId = "", desc = "";
    public string[] icon = [];
    public string[] showcase = [], showIcon = [], bgIcon = []; // in the cabinet: its stand, itself, and its outline while it is missing
}

/// <summary>A level of the pot that keeps stamina.</summary>
[Table("StaminaPotTemplate")]
public sealed class TplStaminaPot
{
    public string resName = "";
    public int level;
    public string[] stageCosts = []; // the steps to the next level, from MapBuildingCostTemplate
    public int[] attrVals = []; // how much it holds, and how many percent it saves of what comes back while the player is full
    public string[] attrIds = []; // for people: the names of attrVals
    public string[] icon = [], bigIcon = [];
}

/// <summary>The item that brings luck in hunting on one map.</summary>
[Table("ActivityMapLuckHuntingTemplate")]
public sealed class TplActivityMapLuckHunting
{
    public string mapId = ""; // for people: the key says the same
    public string itemId = "";
}
