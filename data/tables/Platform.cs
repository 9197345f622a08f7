using Newtonsoft.Json;

namespace Town;

/// <summary>Something that is sold for real money.</summary>
[Table("PayGoodsTemplate")]
public sealed class TplPayGoods
{
    public string id = "", nameId = "";
    public string priceDefault = ""; // shown until the store says the price in the player's money
    public string[] icon = [];

    // Gold or gems (QMConfig.PRICE_TYPE_…) that come with it. What only pays for a pack has none.
    public string financeType = "";
    [JsonProperty("base")] public int baseReward;

    // Free: nobody reads them.
    public string description = "", moneyType = "", effectBelow = "", effectAbove = "", descId = "", itemId = "";
    public int isShow, index, price, firstReward, normalReward, isRecommend, openRevolvingLantern;
    public float reportPrice;
}

/// <summary>The price of something sold for real money, in one store.</summary>
[Table("PayGoodsIdMapTemplate")]
public sealed class TplPayGoodsIdMap
{
    public string id = ""; // what the store calls it
    public string payGoodsId = "", platform = "", os = "";
    public float reportPrice;
    public string priceDefault = "", financeType = "", originalPrice = ""; // free: nobody reads them
}

/// <summary>A bonus on a purchase.</summary>
[Table("PayPreferentialTemplate")]
public sealed class TplPayPreferential
{
    public string id = "", nameId = "", payGoodsId = "";
    public string libId = ""; // the sale that gives it has this as its para1, in ActTemplate
    public int reward; // how much more gold or gems there are
    public string bonus = ""; // the same in percent, to be read
    public int payTimes; // how often a player gets it in one sale
    public string[] icon = []; // instead of the picture of what is bought; no row has it
}

/// <summary>A pack that is offered for a while.</summary>
[Table("PayTimeLimitTemplate")]
public sealed class TplPayTimeLimit : WithRewards
{
    public string id = "", name = "", nameId = "";
    public string payGoodsId = ""; // empty: it costs gems
    public int superMoney; // how many
    public int discount; // how many percent are left of the usual price
    public int price; // free: nobody reads it

    // For the first pack of a chain: what the next step gives for nothing.
    public string[] freeRewardIds = [];
    public int[] freeRewardNums = [], freeRewardTypes = [];

    public string[] npcIcon = [], bgIcon = [], rewardIcon = [];
}

/// <summary>Packs that are offered together, again and again. Only the server reads these: it tells players what runs.</summary>
[Table("PayOfferTemplate")]
public sealed class TplPayOffer
{
    public string id = "", title = "";
    public string type = ""; // "select": two packs; "continuity": a chain, one after the other; "multi": several; "gift": a single one
    public string[] tplIds = []; // the packs, from PayTimeLimitTemplate
    public string finishItemId = ""; // what the last step of a chain gives in addition
    public string pictureSuffix = ""; // the end of the names of a chain's pictures
    public string[] icon = [];

    /// <summary>The day on which it first begins, counted from 1 January 1970; for how many days it then runs,
    /// and for how many it rests.</summary>
    public int firstDay, days, pause;

    public int minLevel;

    /// <summary>1 if the offer is shown in dreams.</summary>
    public int isGuildMine;
}

/// <summary>A pack that is offered at some levels.</summary>
[Table("PayLevelGiftTemplate")]
public sealed class TplLevelPayGift : WithRewards
{
    public string id = "", nameId = "", payGoodsId = "";
    public int minLevel, maxLevel; // both 0: for everybody
    public int limitCount; // how often it can be bought; 0: any number of times
    public int type; // the page of the shop: 1 gold, 2 gems
    public string tag = ""; // words on its corner
    public string[] icon = [];
}

/// <summary>Something that the player gets for watching an advert.</summary>
[Table("AdFunctionTemplate")]
public sealed class TplAdFunction : NamedParameters
{
    public string id = "", name = "", nameId = "", desc = "";
    public string logic = ""; // QMConfig.AD_LOGIC_…
    public int triggerChance; // in percent
    public string[] icon = [];
}

/// <summary>Which questions a survey asks at which level.</summary>
[Table("SurveyTemplate")]
public sealed class TplSurvey
{
    public string id = "";
    public string nameId = ""; // free: nobody reads it
    public int[] levelRanges = []; // where each band of levels begins
    public string[] questionIds = []; // the questions of each band, joined with ";"
}

/// <summary>A question of a survey.</summary>
[Table("SurveyQuestionTemplate")]
public sealed class TplSurveyQuestion
{
    public string id = "", name = "", nameId = "";
    public int type; // 1: to choose from answers; 0: to write
    public int subType; // 0: one answer; 1: any number
    public string[] answers = [];
    public string[] subQuestionIds = []; // for each answer what is asked next, joined with ";"
    public string desc = ""; // free: nobody reads it
}
