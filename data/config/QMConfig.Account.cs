/*
 * Names the numbers and texts that stand for states, kinds and choices around the account. They
 * are compile-time constants without state or logic, so code has to compare with the right group
 * itself: the compiler accepts any int for any of them.
 */
namespace Town;

// The player's account, notices, adverts and surveys.
public static partial class QMConfig
{
    public const int ACCOUNT_UNLOCK_TYPE_BADGE = 1, ACCOUNT_UNLOCK_TYPE_ICON = 2;
    public const string ACCOUNT_ATTR_MINESTAMINADISCOUNT = "mineStaminaDiscount";
    public const int ACCOUNTINFO_TOGGLE_ACHIEVEMENT = 0, ACCOUNTINFO_TOGGLE_ASTROLABE = 1;
    public const string BUFF_LOGIC_ADDACCOUNTATTR = "addAccountAttr";
    public const int SIGN_STATUS_UNSIGN = 0, SIGN_STATUS_SIGNED = 1, SIGN_STATUS_RECEIVE = 2;
    public const int SWITCH_ON = 1, SWITCH_OFF = 0;
    public const int HELP_PAGE_TYPE_TEXT = 1, HELP_PAGE_TYPE_PICTURE = 2, HELP_PAGE_TYPE_LIST = 3;
    public const int NOTICE_STATUS_UNREAD = 0, NOTICE_STATUS_READED = 1, NOTICE_STATUS_DELETED = 2;
    public const int AD_STATUS_CLOSE = 0, AD_STATUS_NORMAL = 1, AD_STATUS_INTERNAL = 2;
    public const int AD_CHEST_STATUS_CLOSE = 0, AD_CHEST_STATUS_OPEN = 1, AD_CHEST_STATUS_REWARD = 2;

    /// <summary>
    /// The names and the values differ, so search by value: AD_LOGIC_COMPOSE_TIME is
    /// "speedUpProduction" and AD_LOGIC_WORKER is "hireWorkers".
    /// </summary>
    public const string
        AD_LOGIC_COMPOSE_TIME = "speedUpProduction", AD_LOGIC_COMPOSE_QUEUE = "addTempQueue",
        AD_LOGIC_ORDER_REFRESH = "orderContractRefresh", AD_LOGIC_MARKET_HIRE = "hireMarketTrader",
        AD_LOGIC_STAMINA = "replenishStamina", AD_LOGIC_WORKER = "hireWorkers", AD_LOGIC_OFFER_WALL = "offerWall",
        AD_LOGIC_GIFT_BAG = "giftBag", AD_LOGIC_MELT = "speedMelt", AD_LOGIC_STATIC = "static";

    public const int SURVEY_TYPE_IGNORE = 0, SURVEY_TYPE_MUST = 1;
    public const int SURVEY_QUESTION_TYPE_SINGLE = 0, SURVEY_QUESTION_TYPE_MULTIPLE = 1;

    /// <summary>
    /// Counting starts at 1, so an int that was never set, 0, is no grade at all, not even NONE.
    /// </summary>
    public const int
        REALNAME_AGEGRADE_NONE = 1, REALNAME_AGEGRADE_CHILD = 2, REALNAME_AGEGRADE_ADOLESCENT = 3,
        REALNAME_AGEGRADE_TEENAGER = 4, REALNAME_AGEGRADE_ADULT = 5;

    /// <summary>
    /// Here NONE is -1 and 0 is SGS, so a field that should start as NONE must be set to it.
    /// </summary>
    public const int
        REALNAME_VIEWTYPE_NONE = -1, REALNAME_VIEWTYPE_SGS = 0, REALNAME_VIEWTYPE_NOTIME = 1, REALNAME_VIEWTYPE_NIGHT = 2,
        REALNAME_VIEWTYPE_DONE = 3, REALNAME_VIEWTYPE_FRISTLOGIN = 4, REALNAME_VIEWTYPE_FIVEMIN = 5;

    /// <summary>
    /// The same number differs between the three FLOW groups: 2 is BEGIN here and HASGOT for a
    /// task, while HASGOT for a gift is 1.
    /// </summary>
    public const int FLOW_STATUS_NONE = 0, FLOW_STATUS_WAIT = 1, FLOW_STATUS_BEGIN = 2;
    public const int FLOW_TASK_STATUS_NONE = 0, FLOW_TASK_STATUS_CANGET = 1, FLOW_TASK_STATUS_HASGOT = 2;
    public const int FLOW_GIFT_STATUS_NONE = 0, FLOW_GIFT_STATUS_HASGOT = 1;
}
