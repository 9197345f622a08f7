using Newtonsoft.Json;

namespace Town;

/// <summary>Something that is sold for real money.</summary>
[Table("PayGoodsTemplate")]
public sealed class TplPayGoods
{
    public string
        id = "", nameId = "", description = "", moneyType = "", priceDefault = "", financeType = "", effectBelow = "",
        effectAbove = "", descId = "", itemId = "";
    [JsonProperty("base")] public int baseReward;
    public int isShow, index, price, firstReward, normalReward, isRecommend, openRevolvingLantern;
    public float reportPrice;
    public string[] icon = [];
}

/// <summary>The price of something sold for real money, in one store.</summary>
[Table("PayGoodsIdMapTemplate")]
public sealed class TplPayGoodsIdMap
{
    public string id = "", payGoodsId = "", platform = "", os = "", priceDefault = "", financeType = "", originalPrice = "";
    public float reportPrice;
}

/// <summary>A bonus on a purchase.</summary>
[Table("PayPreferentialTemplate")]
public sealed class TplPayPreferential
{
    public string id = "", libId = "", nameId = "", payGoodsId = "", bonus = "";
    public int payTimes, reward;
    public string[] icon = [];
}

/// <summary>A pack that is offered for a while.</summary>
[Table("PayTimeLimitTemplate")]
public sealed class TplPayTimeLimit : WithRewards
{
    public string id = "", name = "", nameId = "", payGoodsId = "";
    public int superMoney, price, discount;
    public string[] npcIcon = [], freeRewardIds = [], bgIcon = [], rewardIcon = [];
    public int[] freeRewardNums = [], freeRewardTypes = [];
}

/// <summary>Packs that are offered together, again and again. Only the server reads these: it tells players what runs.</summary>
[Table("PayOfferTemplate")]
public sealed class TplPayOffer
{
    public string id = "", type = "", title = "", finishItemId = "", pictureSuffix = "";
    public string[] tplIds = [], icon = [];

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
    public string id = "", nameId = "", tag = "", payGoodsId = "";
    public int minLevel, maxLevel, limitCount, type;
    public string[] icon = [];
}

/// <summary>Something that the player gets for watching an advert.</summary>
[Table("AdFunctionTemplate")]
public sealed class TplAdFunction : NamedParameters
{
    public string id = "", logic = "", name = "", nameId = "", desc = "";
    public int triggerChance; // in percent
    public string[] icon = [];
}

/// <summary>Which questions a survey asks at which level.</summary>
[Table("SurveyTemplate")]
public sealed class TplSurvey
{
    public string id = "", nameId = "";
    public string[] questionIds = []; // the questions of each band, joined with ";"
    public int[] levelRanges = []; // where each band of levels begins
}

/// <summary>A question of a survey.</summary>
[Table("SurveyQuestionTemplate")]
public sealed class TplSurveyQuestion
{
    public string id = "", name = "", nameId = "", desc = "";
    public int type, subType;
    public string[] subQuestionIds = [], answers = [];
}
