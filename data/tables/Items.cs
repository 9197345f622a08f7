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

    /// <summary>What it does, QMConfig.ITEM_LOGIC_…</summary>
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

    // ---- parameters: what it turns into when it is used

    /// <summary>AddStamina, AddAccountExp, SlotMachine…, DreamStarPlateExperience: how much.</summary>
    public int amount => Number() ?? para1.ToInt();
    /// <summary>AddFinance: the currency, and how much of it.</summary>
    public string financeId => Text() ?? para1;
    /// <inheritdoc cref="financeId"/>
    public int value => Number() ?? para2.ToInt();
    /// <summary>OpenBox: what is in it, from DropListTemplate.</summary>
    public string dropListId => Text() ?? para1;
    /// <summary>What is in the chest for players who return, from RewardLibTemplate.</summary>
    public string rewardLibId => Text() ?? para1;
    /// <summary>ChangeItem: the item that the player gets instead.</summary>
    public string changeItemId => Text() ?? para1;
    /// <summary>Rewards: what the player gets instead, such as a seed.</summary>
    public string rewardId => Text() ?? para1;
    public int rewardNum => Number() ?? para2.ToInt();
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int rewardType => Number() ?? para3.ToInt();

    /// <summary>BuildingOrItem, PayContinuity: the building that the player gets.</summary>
    public string buildingId => Text() ?? para1;
    /// <summary>BuildingOrItem: whoever has one of these gets the item, too.</summary>
    public string[] buildingList => Texts() ?? [];
    /// <summary>BuildingChange: the series whose first building the player gets, from MapBuildingChangeTemplate.</summary>
    public string groupId => Text() ?? "";
    /// <summary>What players get who have that building already. For what can be swapped: the item without which the exchange board stays
    /// empty.</summary>
    public string itemId => Text() ?? "";
    /// <summary>BuildingOrItem: how many of the item; without it as many as there were.</summary>
    public int? itemNum => Number();

    // ---- parameters: what it unlocks, begins or shows

    public string badgeId => Text() ?? para1;
    public string costumeId => Text() ?? para1;
    public string iconId => Text() ?? para1;
    public string partId => Text() ?? "";
    /// <summary>UnlockDreamStarPlateBackground.</summary>
    public string backgroundId => Text() ?? para1;
    /// <summary>AccountBuff: what helps the player, and for how many seconds.</summary>
    public string buffId => Text() ?? para1;
    /// <inheritdoc cref="buffId"/>
    public int seconds => Number() ?? para2.ToInt();
    /// <summary>RiftKey: from RiftKeyTemplate.</summary>
    public string keyId => Text() ?? "";

    /// <summary>Memoir: the book, a libId of MemoirTemplate.</summary>
    public string memoirId => Text() ?? "";
    /// <summary>Picture, PictureFragment: from PictureTemplate.</summary>
    public string pictureId => Text() ?? para1;
    /// <summary>Review: from StoryReviewTemplate.</summary>
    public string reviewId => Text() ?? para1;
    /// <summary>CameraPicture, PayContinuity: a large picture, with the texts above and below it.</summary>
    public string[] picture => Texts() ?? para2.Split('|');
    /// <inheritdoc cref="picture"/>
    public string[] titles => Texts() ?? para3.Split('|');
    /// <inheritdoc cref="picture"/>
    public string[] captions => Texts() ?? para4.Split('|');

    /// <summary>UnionBuild: the building whose plaque it is.</summary>
    public string buildId => Text() ?? "";
    /// <summary>UnionBuild: the texts of the plaque: its title, the player's share, and the date.</summary>
    public string nameId1 => Text() ?? "";
    /// <inheritdoc cref="nameId1"/>
    public string nameId2 => Text() ?? "";
    /// <inheritdoc cref="nameId1"/>
    public string nameId3 => Text() ?? "";

    // ---- parameters: what it is good for

    /// <summary>Its points in a melting pot. They only count as the first parameter.</summary>
    public int energyValue => paraname1 == nameof(energyValue) ? para1.ToInt() : 0;
    /// <summary>How much it hurts whom it is thrown at. It only counts as the first parameter.</summary>
    public int damageValue => paraname1 == nameof(damageValue) ? para1.ToInt() : 0;
    /// <summary>Seconds that it takes off making something.</summary>
    public int speedTime => Number() ?? 0;
    /// <summary>Seconds that it takes off the growing of a resource.</summary>
    public int speedUpResourceTime => Number() ?? 0;

    /// <summary>Its points at the altar of the guild mine.</summary>
    public int softness => Number() ?? 0;
    /// <summary>How valuable a find from the guild mine is: lists begin with the best.</summary>
    public int score => Number() ?? 0;
    /// <summary>DeviledEggs: the item that comes out of it; without it the egg itself.</summary>
    public string? hatches => Text();

    /// <summary>FlyingDouble, FlyingRevive: for how many layers of the cake it helps.</summary>
    public int layers => Number() ?? para1.ToInt();
    /// <summary>FlyingCakeLife: how many of them help in one game.</summary>
    public int times => Number() ?? para1.ToInt();
    /// <summary>The parameter "goodsId": what the cake's window offers for gems to whoever has none, from GoodsTemplate.</summary>
    public string[] goodsIds => Texts(nameof(goodsId)) ?? [];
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
