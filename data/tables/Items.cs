namespace Town;

/// <summary>An item. Players can own any number of it.</summary>
[Table("ItemTemplate")]
public sealed class TplItem : NamedParameters
{
    public string id = "", name = "", nameId = "", desc = "";
    /// <summary>QMConfig.ITEM_CATEGORY_…</summary>
    public string category = "";
    /// <summary>In the mine: "gMineActivity" can be taken home, "gMineConsume" turns into something else, "item" stays.</summary>
    public string type = "";

    /// <summary>What it does, QMConfig.ITEM_LOGIC_…; UseAtOnce in server/items shows most of the parameters.</summary>
    public string logic = "";
    /// <summary>1: used as soon as it is received.</summary>
    public int autoUse;
    /// <summary>1: stories that wait for the item (receiveEndLogicItem) begin with it.</summary>
    public int isTriggerStory;

    /// <summary>The row of GoodsTemplate that says what it costs; empty: it can't be bought.</summary>
    public string goodsId = "";
    /// <summary>Gold for one; 0: it can't be sold.</summary>
    public int sellingPrice;
    /// <summary>From which level on it can be made, bought and asked for.</summary>
    public int levelLimit;
    /// <summary>The building without which it can't be bought.</summary>
    public string buildLimit = "";
    /// <summary>Where to find more, from GoLogicTemplate; empty: wherever it is made or found.</summary>
    public string goLogicId = "";
    /// <summary>How many a player can have; only guild coins heed it.</summary>
    public int maxStack;
    /// <summary>Free: nobody reads it.</summary>
    public int canStack;
    public string[] icon = [], bigIcon = [];
}

/// <summary>A currency.</summary>
[Table("FinanceTemplate")]
public sealed class TplFinance
{
    public string id = "";
    public string[] icon = [];

    /// <summary>Free: nobody reads them.</summary>
    public string nameId = "", tips = "", index = "";
    /// <summary>Free: nobody reads them.</summary>
    public int smRatio, numRatio, open;
}

/// <summary>What an item costs in the shop: <see cref="itemNum"/> of it for <see cref="financeNum"/>.</summary>
[Table("GoodsTemplate")]
public sealed class TplGoods
{
    public string id = "", name = "", nameId = "", desc = "";
    /// <summary>QMConfig.GOODS_TYPE_…: itemNum items, that much stamina, or that many workers for expireTime seconds.</summary>
    public int type;
    public string itemId = "";
    public int itemNum, expireTime;
    /// <summary>"superMoney" or "money".</summary>
    public string financeType = "";
    public float financeNum;
    public string[] icon = [];

    /// <summary>Free: nobody reads them.</summary>
    public string tag = "", buyTimesDict = "", financeCostDict = "";
    /// <summary>Free: nobody reads them.</summary>
    public int discount, oldPrice;
}

/// <summary>Rewards that settings and other tables name by their id.</summary>
[Table("RewardLibTemplate")]
public sealed class TplRewardLib : WithRewards
{
    public string id = "", nameId = "";
    /// <summary>Free: nobody reads it.</summary>
    public string libId = "";
    /// <summary>Free: nobody reads it.</summary>
    public int weight;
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
    /// <summary>0: always given; of all others of its list the player gets one, by weight.</summary>
    public int isRandom;
    public int weight, minCount, maxCount;
    /// <summary>For people: the id says the same.</summary>
    public string itemType = "";
    /// <summary>Free: nobody reads it.</summary>
    public string expireTime = "";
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
    /// <summary>From SpecialCollectionItemTemplate.</summary>
    public string[] castItemIds = [];
    /// <summary>Free: nobody reads it.</summary>
    public string[] icon = [];
}

/// <summary>One item of the special collections.</summary>
[Table("SpecialCollectionItemTemplate")]
public sealed class TplSpecialCollectionItem
{
    public string id = "", nameId = "", desc = "";
    public string[] icon = [];
    /// <summary>Its stand in the cabinet.</summary>
    public string[] showcase = [];
    /// <summary>Itself in the cabinet.</summary>
    public string[] showIcon = [];
    /// <summary>Its outline in the cabinet while it is missing.</summary>
    public string[] bgIcon = [];
}

/// <summary>A level of the pot that keeps stamina.</summary>
[Table("StaminaPotTemplate")]
public sealed class TplStaminaPot
{
    public string resName = "";
    public int level;
    /// <summary>The steps to the next level, from MapBuildingCostTemplate.</summary>
    public string[] stageCosts = [];
    /// <summary>How much it holds, and how many percent it saves of what comes back while the player is full.</summary>
    public int[] attrVals = [];
    /// <summary>For people: the names of attrVals.</summary>
    public string[] attrIds = [];
    public string[] icon = [], bigIcon = [];
}

/// <summary>The item that brings luck in hunting on one map.</summary>
[Table("ActivityMapLuckHuntingTemplate")]
public sealed class TplActivityMapLuckHunting
{
    /// <summary>For people: the key says the same.</summary>
    public string mapId = "";
    public string itemId = "";
}
