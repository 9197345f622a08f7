using Newtonsoft.Json;

namespace Town;

/// <summary>Something that is sold for real money.</summary>
[Table("PayGoodsTemplate")]
public sealed class TplPayGoods
{
    public string id = "", nameId = "";
    /// <summary>Shown until the store says the price in the player's money.</summary>
    public string priceDefault = "";
    public string[] icon = [];

    /// <summary>Gold or gems (QMConfig.PRICE_TYPE_…) that come with it. What only pays for a pack has none.</summary>
    public string financeType = "";
    /// <summary>How much of its financeType comes with it.</summary>
    [JsonProperty("base")] public int baseReward;

    /// <summary>Free: nobody reads them.</summary>
    public string description = "", moneyType = "", effectBelow = "", effectAbove = "", descId = "", itemId = "";
    /// <summary>Free: nobody reads them.</summary>
    public int isShow, index, price, firstReward, normalReward, isRecommend, openRevolvingLantern;
    /// <summary>Free: nobody reads it.</summary>
    public float reportPrice;
}

/// <summary>The price of something sold for real money, in one store.</summary>
[Table("PayGoodsIdMapTemplate")]
public sealed class TplPayGoodsIdMap
{
    /// <summary>What the store calls it.</summary>
    public string id = "";
    public string payGoodsId = "", platform = "", os = "";
    public float reportPrice;
    /// <summary>Free: nobody reads them.</summary>
    public string priceDefault = "", financeType = "", originalPrice = "";
}

/// <summary>A bonus on a purchase.</summary>
[Table("PayPreferentialTemplate")]
public sealed class TplPayPreferential
{
    public string id = "", nameId = "", payGoodsId = "";
    /// <summary>The sale that gives it has this as its libId, in ActTemplate.</summary>
    public string libId = "";
    /// <summary>How much more gold or gems there are.</summary>
    public int reward;
    /// <summary>The reward in percent, to be read.</summary>
    public string bonus = "";
    /// <summary>How often a player gets it in one sale.</summary>
    public int payTimes;
    /// <summary>Instead of the picture of what is bought; no row has it.</summary>
    public string[] icon = [];
}

/// <summary>A pack that is offered for a while.</summary>
[Table("PayTimeLimitTemplate")]
public sealed class TplPayTimeLimit : WithRewards
{
    public string id = "", name = "", nameId = "";
    /// <summary>Empty: it costs gems.</summary>
    public string payGoodsId = "";
    /// <summary>How many gems it costs.</summary>
    public int superMoney;
    /// <summary>How many percent are left of the usual price.</summary>
    public int discount;
    /// <summary>Free: nobody reads it.</summary>
    public int price;

    /// <summary>For the first pack of a chain: what the next step gives for nothing.</summary>
    public string[] freeRewardIds = [];
    public int[] freeRewardNums = [], freeRewardTypes = [];

    public string[] npcIcon = [], bgIcon = [], rewardIcon = [];
}

/// <summary>Packs that are offered together, again and again. Only the server reads these: it tells players what runs.</summary>
[Table("PayOfferTemplate")]
public sealed class TplPayOffer
{
    public string id = "", title = "";
    /// <summary>"select": two packs; "continuity": a chain, one after the other; "multi": several; "gift": a single one.</summary>
    public string type = "";
    /// <summary>The packs, from PayTimeLimitTemplate.</summary>
    public string[] tplIds = [];
    /// <summary>What the last step of a chain gives in addition.</summary>
    public string finishItemId = "";
    /// <summary>The end of the names of a chain's pictures.</summary>
    public string pictureSuffix = "";
    public string[] icon = [];

    /// <summary>The day on which it first begins, counted from 1 January 1970; for how many days it then runs,
    /// and for how many it rests.</summary>
    public int firstDay, days, pause;

    public int minLevel;

    /// <summary>1 if the offer is shown in the guild mine.</summary>
    public int isGuildMine;
}

/// <summary>A pack that is offered at some levels.</summary>
[Table("PayLevelGiftTemplate")]
public sealed class TplLevelPayGift : WithRewards
{
    public string id = "", nameId = "", payGoodsId = "";
    /// <summary>Both 0: for everybody.</summary>
    public int minLevel, maxLevel;
    /// <summary>How often it can be bought; 0: any number of times.</summary>
    public int limitCount;
    /// <summary>The page of the shop: 1 gold, 2 gems.</summary>
    public int type;
    /// <summary>Words on its corner.</summary>
    public string tag = "";
    public string[] icon = [];
}

/// <summary>Something that the player gets for watching an advert.</summary>
[Table("AdFunctionTemplate")]
public sealed class TplAdFunction : NamedParameters
{
    public string id = "", name = "", nameId = "", desc = "";
    /// <summary>QMConfig.AD_LOGIC_…</summary>
    public string logic = "";
    /// <summary>In percent.</summary>
    public int triggerChance;
    public string[] icon = [];

    /// <summary>How much it brings: stamina, or workers.</summary>
    public int amount => Number() ?? 0;
    /// <summary>How long it helps.</summary>
    public int seconds => Number() ?? 0;
    /// <summary>speedUpProduction: what has fewer seconds left can be finished.</summary>
    public int minTimeTrigger => Number() ?? 0;
    /// <summary>giftBag: from RewardLibTemplate.</summary>
    public string rewardLibId => Text() ?? "";
}

/// <summary>Which questions a survey asks at which level.</summary>
[Table("SurveyTemplate")]
public sealed class TplSurvey
{
    public string id = "";
    /// <summary>Free: nobody reads it.</summary>
    public string nameId = "";
    /// <summary>Where each band of levels begins.</summary>
    public int[] levelRanges = [];
    /// <summary>The questions of each band, joined with ";".</summary>
    public string[] questionIds = [];
}

/// <summary>A question of a survey.</summary>
[Table("SurveyQuestionTemplate")]
public sealed class TplSurveyQuestion
{
    public string id = "", name = "", nameId = "";
    /// <summary>1: to choose from answers; 0: to write.</summary>
    public int type;
    /// <summary>0: one answer; 1: any number.</summary>
    public int subType;
    public string[] answers = [];
    /// <summary>For each answer what is asked next, joined with ";".</summary>
    public string[] subQuestionIds = [];
    /// <summary>Free: nobody reads it.</summary>
    public string desc = "";
}
