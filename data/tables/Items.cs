namespace Town;

/// <summary>An item. Players can own any number of it.</summary>
[Table("ItemTemplate")]
public sealed class TplItem : NamedParameters
{
    public string id = "", name = "", nameId = "", type = "", buildLimit = "", desc = "", goLogicId = "", logic = "";
    public string category = ""; // the kind of item
    public string goodsId = ""; // the row of GoodsTemplate that says what it costs
    public int levelLimit, sellingPrice, canStack, maxStack, isTriggerStory;
    public int autoUse; // 1: used as soon as it is received
    public string[] icon = [], bigIcon = [];
}

/// <summary>A currency.</summary>
[Table("FinanceTemplate")]
public sealed class TplFinance
{
    public string id = "", nameId = "", tips = "", index = "";
    public int smRatio, numRatio, open;
    public string[] icon = [];
}

/// <summary>What an item costs in the shop: <see cref="itemNum"/> of it for <see cref="financeNum"/>.</summary>
[Table("GoodsTemplate")]
public sealed class TplGoods
{
    public string
        id = "", name = "", nameId = "", tag = "", itemId = "", buyTimesDict = "", financeType = "", financeCostDict = "",
        desc = "";
    public int type, itemNum, discount, oldPrice, expireTime;
    public float financeNum;
    public string[] icon = [];
}

/// <summary>Rewards that settings and other tables name by their id.</summary>
[Table("RewardLibTemplate")]
public sealed class TplRewardLib : WithRewards
{
    public string id = "", libId = "", nameId = "";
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
    public string id = "", dropListId = "", itemId = "", itemType = "", expireTime = "";
    public int isRandom, order, weight, minCount, maxCount;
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
    public string[] icon = [], castItemIds = [];
}

/// <summary>One item of the special collections.</summary>
[Table("SpecialCollectionItemTemplate")]
public sealed class TplSpecialCollectionItem
{
    public string id = "", nameId = "", desc = "";
    public string[] icon = [], showcase = [], bgIcon = [], showIcon = [];
}

/// <summary>A level of the pot that keeps stamina.</summary>
[Table("StaminaPotTemplate")]
public sealed class TplStaminaPot
{
    public string resName = "";
    public int level;
    public string[] stageCosts = [], attrIds = [], icon = [], bigIcon = [];
    public int[] attrVals = [];
}

/// <summary>The item that brings luck in hunting on one map.</summary>
[Table("ActivityMapLuckHuntingTemplate")]
public sealed class TplActivityMapLuckHunting
{
    public string mapId = "", itemId = "";
}
