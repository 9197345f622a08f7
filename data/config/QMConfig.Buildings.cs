/*
 * Gives names to the texts and numbers by which code tells buildings, their parts and their
 * products apart. The constants hold no state and run no code; a caller compares a value with the
 * group it belongs to, and nothing checks that the group is the right one. Go by the value and not
 * by the name when tracing a building type: LOGIC_TYPE_PORTORDER is "freighter",
 * LOGIC_TYPE_MAZE_EXIT is "maze" and LOGIC_TYPE_CELLAR is "gMineCellar". Capitals vary between the
 * values, "poultryhouse" but "huntingHouse", and count in a comparison with ==.
 */
namespace Town;

// Buildings and what they produce.
public static partial class QMConfig
{
    // What a building does.
    public const string
        LOGIC_TYPE_POULTRY = "poultry", LOGIC_TYPE_POULTRYFOOD = "poultryfood", LOGIC_TYPE_POULTRYHOUSE = "poultryhouse",
        LOGIC_TYPE_LIVESTOCK = "livestock", LOGIC_TYPE_LIVESTOCKFOOD = "livestockfood", LOGIC_TYPE_COMPOSE = "compose",
        LOGIC_TYPE_COMPOSESINGLE = "composesingle", LOGIC_TYPE_WORKERHOUSE = "workerhouse", LOGIC_TYPE_MELT = "melt",
        LOGIC_TYPE_FIELD = "field", LOGIC_TYPE_ORDERBOARD = "orderboard", LOGIC_TYPE_CANDYHOUSE = "candyhouse",
        LOGIC_TYPE_ORDERSHIP = "orderShip", LOGIC_TYPE_BOMB = "bomb", LOGIC_TYPE_BUSINESSMAN = "businessman",
        LOGIC_TYPE_AIRSHIPBOMb = "airshipBomb", LOGIC_TYPE_ANIMAL = "animal", LOGIC_TYPE_ITEMHUNTING = "itemHunting",
        LOGIC_TYPE_STAMINA = "stamina", LOGIC_TYPE_RESEARCH = "research", LOGIC_TYPE_BIGBOMB = "bigBomb",
        LOGIC_TYPE_DIARY = "diary", LOGIC_TYPE_FREEBIGBOMB = "freeBigBomb", LOGIC_TYPE_COLLECTION = "collection",
        LOGIC_TYPE_PORTAL = "portal", LOGIC_TYPE_HUNTINGHOUSE = "huntingHouse", LOGIC_TYPE_RIFT_ENTRY = "riftEntry",
        LOGIC_TYPE_RIFT_EXIT = "riftExit", LOGIC_TYPE_ACTIVITY_ENTRY = "activity", LOGIC_TYPE_TURNABLE = "turnable",
        LOGIC_TYPE_MAPENTRY = "mapEntry", LOGIC_TYPE_BOX = "box", LOGIC_TYPE_SPECIAL_COLLECTION = "specialCollection",
        LOGIC_TYPE_ACHIEVEMENT = "achievement", LOGIC_TYPE_STAMINAPOT = "staminaPot", LOGIC_TYPE_LOTTERY = "lottery",
        LOGIC_TYPE_PORTORDER = "freighter", LOGIC_TYPE_INDUSTRY = "industry", LOGIC_TYPE_RESEARCHCENTER = "researchCenter",
        LOGIC_TYPE_LIKED = "liked", LOGIC_TYPE_MAZE_EXIT = "maze", LOGIC_TYPE_TOWN_MARKET = "market",
        LOGIC_TYPE_PICTURE = "picture", LOGIC_TYPE_CARD = "card", LOGIC_TYPE_SHOWCARD = "showCard",
        LOGIC_TYPE_GUILD_ENTRY = "guildEntry", LOGIC_TYPE_WISHINGPOOL = "wishingpool", LOGIC_TYPE_MSGBOARD = "msgBoard",
        LOGIC_TYPE_UNION_BUILD = "unionBuild", LOGIC_TYPE_GUILDACT_ENTRY = "guildActEntry",
        LOGIC_TYPE_GUILDSHOP_ENTRY = "guildShopEntry", LOGIC_TYPE_GUILDLEVEL_SHOW = "guildLevelShow",
        LOGIC_TYPE_LIGHT_SWITCH = "lightSwitch", LOGIC_TYPE_SYSTEM_TIME = "systemTime",
        LOGIC_TYPE_ANNUAL_REPORT = "annualReport", LOGIC_TYPE_BUILDING_QUESTION = "buildingQuestion",
        LOGIC_TYPE_EXCHANGE_BOARD = "exchangeBoard", LOGIC_TYPE_DECORATE = "decorate", LOGIC_TYPE_LIMIT_STORE = "limitStore",
        LOGIC_TYPE_CARDBACK = "cardBack", LOGIC_TYPE_MAIL_ENTRY = "mailEntry", LOGIC_TYPE_PLANT_CULTIVATION = "plantCultivation",
        LOGIC_TYPE_FAIRY_NEST = "fairyNest", LOGIC_TYPE_GARDEN = "garden", LOGIC_TYPE_COSTUME = "costume",
        LOGIC_TYPE_FAIRY = "fairy", LOGIC_TYPE_PLANTINGTRADING = "plantingTrading", LOGIC_TYPE_REAGENT = "reagentCultivation",
        LOGIC_TYPE_ICEFLOES = "iceFloes", LOGIC_TYPE_ICEFLOES_ENTER = "iceFloesEnter", LOGIC_TYPE_ICEFLOES_EXIT = "iceFloesExit",
        LOGIC_TYPE_RIFT_SHOP_ENTRY = "riftShopEntry", LOGIC_TYPE_STONE_PILLAR = "stonePillar", LOGIC_TYPE_CAMERA = "camera",
        LOGIC_TYPE_FLIPCHESS = "flipchess", LOGIC_TYPE_FLIPCHESS_RESET = "flipchessReset", LOGIC_TYPE_MINIBOMB = "miniBomb",
        LOGIC_TYPE_WAMMOLE = "wamMole", LOGIC_TYPE_WAMGAME = "wamGame", LOGIC_TYPE_WAMSCOREBOARD = "wamScoreBoard",
        LOGIC_TYPE_LASER_LAUNCHER = "laserLauncher", LOGIC_TYPE_LASER_RECEIVER = "laserReceiver",
        LOGIC_TYPE_LASER_GEAR = "laserGear", LOGIC_TYPE_LASER_BARRIERSTONE = "laserBarrierStone",
        LOGIC_TYPE_SHARED_CHEST = "sharedChest", LOGIC_TYPE_GUILDMINE_ENTRY = "gMineEnter",
        LOGIC_TYPE_GUILDMINE_EXIT = "gMineExit", LOGIC_TYPE_WHIRLPOOL = "whirlpool", LOGIC_TYPE_INCUBATOR = "composeIncubator",
        LOGIC_TYPE_CELLAR = "gMineCellar", LOGIC_TYPE_HUNTINGATTRIBUTE = "huntingAttribute", LOGIC_TYPE_ALTAR = "gMineAltar",
        LOGIC_TYPE_GUILDMINE_GOD = "gMineGod", LOGIC_TYPE_PROFITEER = "gMineProfiteer", LOGIC_TYPE_ADDBUFF = "gMineAddBuff",
        LOGIC_TYPE_MIGICMIRROE = "gMineMagicMirror", LOGIC_TYPE_PENSIEVE = "gMinePensieve",
        LOGIC_TYPE_GUILDMINE_SHOP = "gMineShop", LOGIC_TYPE_TOOLSATTR = "gMineToolsAttr",
        LOGIC_TYPE_COMPOSE_SPIRITUAL = "gMineSpiritual", LOGIC_TYPE_GUILDMINE_RECOVERY = "gMineRecovery",
        LOGIC_TYPE_MAGNIFIER = "magnifier", LOGIC_TYPE_SLOT_MACHINE = "slotMachine",
        LOGIC_TYPE_DEEPWELLENTRANCE = "deepWellEntrance", LOGIC_TYPE_DEEPWELLEXPORT = "deepWellExport",
        LOGIC_TYPE_LOTTERY_TURNTABLE = "lotteryTurntable", LOGIC_TYPE_ONESTROKE = "oneStroke",
        LOGIC_TYPE_TURKEYDRAW = "turkeyDraw", LOGIC_TYPE_TURKEYDRAWREWARD = "turkeyDrawReward",
        LOGIC_TYPE_GAMBLINGTABLE = "gamblingTable", LOGIC_TYPE_REWARDTURNTABLE = "rewardTurntable",
        LOGIC_TYPE_ETERNALSPRING = "eternalSpring", LOGIC_TYPE_FLYINGCAKE = "flyingCake",
        LOGIC_TYPE_WATERSORTING = "waterSorting", LOGIC_TYPE_LUMBER = "lumber";

    // Buildings that code looks for.
    public const int
        BUILD_GARNER_ID = 2030100, BUILDING_ID_POULTRYYARD = 2000104, BUILDING_ID_TRAIN_STATION = 2000301,
        BUILDING_ID_FREIGHTER = 2030124, BUILDING_ID_ACHIEVEMENT = 2030118, BUILDING_ID_SPECIAL_COLLECTION = 2000109,
        BUILDING_ID_LOTTERY_HOUSE = 2000110, BUILDING_ID_INDUSTRY = 2030122, BUILDING_ID_GUILDMINE_MAPEXIT = 2300002;

    /// <summary>
    /// A building tag is one choice out of a row and not a set of bits: 3 is PRODUCE, not ANIM and
    /// FEED together. Test it with ==, never with a mask.
    /// </summary>
    public const int
        BUILD_TAG_NONE = 0, BUILD_TAG_ANIM = 1, BUILD_TAG_FEED = 2, BUILD_TAG_PRODUCE = 3, BUILD_TAG_HOUSE = 4,
        BUILD_TAG_DECORATE = 5, BUILD_TAG_FENCE = 6, BUILD_TAG_EVENT = 7;

    /// <summary>
    /// FIDLE is 0, which is also what an int holds before it is set, so a missing value reads as
    /// FIDLE and not as HOME.
    /// </summary>
    public const int BUILD_FORHOME_FIDLE = 0, BUILD_FORHOME_HOME = 1;
    /// <summary>
    /// The value behind GIVE is "ReceiveItem", so a search for "Give" among the values finds
    /// nothing.
    /// </summary>
    public const string END_LOGIC_TYPE_CHANGETO = "ChangeTo", END_LOGIC_TYPE_GIVE = "ReceiveItem";

    /// <summary>
    /// "Task" has a capital and the others start small. ITEM is "item" here, but "Item" in
    /// BUILDING_PART_UNLOCK_ITEM below, so the two can't replace each other although both speak of
    /// unlocking by an item.
    /// </summary>
    public const string
        BUILDING_UNLOCK_LOGIC_TASK = "Task", BUILDING_UNLOCK_LOGIC_ITEM = "item", BUILDING_UNLOCK_LOGIC_LIKE = "like",
        BUILDING_UNLOCK_LOGIC_MONEY = "money", BUILDING_UNLOCK_LOGIC_SUPERMONEY = "superMoney",
        BUILDING_UNLOCK_LOGIC_PRESTIGELEVEL = "prestigeLevel", BUILDING_UNLOCK_LOGIC_RIFTGOLD = "riftGold";

    /// <summary>
    /// Whether a change adds or reduces is part of the text, so an amount doesn't need to tell it
    /// by its sign. Two pairs are easy to mix up: "reduceProduceCD" and "reduceRecipeCD" are
    /// different changes, and so are "addProductValue" for NUMBER_UP and "addProduceResult" for
    /// RESULT_UP.
    /// </summary>
    public const string
        BUILDING_CHANGE_TYPE_PRODUCE_CD_DOWN = "reduceProduceCD", BUILDING_CHANGE_TYPE_PRODUCE_NUMBER_UP = "addProductValue",
        BUILDING_CHANGE_TYPE_NEW_RECIPE = "unlockNewRecipe", BUILDING_CHANGE_TYPE_MATERIAL_DOWN = "reduceMaterialCost",
        BUILDING_CHANGE_TYPE_PRODUCE_RESULT_UP = "addProduceResult", BUILDING_CHANGE_TYPE_RECIPE_CD_DOWN = "reduceRecipeCD";

    /// <summary>
    /// TEMP is 0, so an appearance whose state was never set counts as TEMP and not as the one in
    /// use.
    /// </summary>
    public const int BUILDING_APPEARANCE_TEMP = 0, BUILDING_APPEARANCE_USEING = 1;
    public const string BUILDING_PART_TYPE_FREE = "free", BuILDING_PART_TYPE_AUTO = "auto";

    /// <summary>
    /// These values start with a capital, unlike the part types "free" and "auto" above. With ==,
    /// "item" or "default" would match none of them.
    /// </summary>
    public const string
        BUILDING_PART_UNLOCK_ITEM = "Item", BUILDING_PART_UNLOCK_BUILD = "Build", BUILDING_PART_UNLOCK_DEFAULT = "Default";

    // Whether the parts of a building are built separately or together, and whether they work separately or together.
    public const int
        PARTITION_TYPE_BUILD_ALONE_FUNC_UNION = 1, PARTITION_TYPE_BUILD_UNION_FUNC_ALONE = 2,
        PARTITION_TYPE_BUILD_ALONE_FUNC_ALONE = 3;

    /// <summary>
    /// Both are below zero, so neither can be taken for an index or a count, which start at 0. A
    /// test for less than 0 catches success as well as failure, and success is the smaller number:
    /// compare with the exact constant and not by size.
    /// </summary>
    public const int QUESTION_RESULT_SUCCESS = -2, QUESTION_RESULT_FAIL = -1;
    /// <summary>
    /// The numbers rise from WAIT over WORK to DONE, but IDLE comes after DONE with 3. A test such
    /// as "at least DONE" would therefore take an idle place for one with a finished product; use
    /// == DONE for that.
    /// </summary>
    public const int PRODUCT_STATUS_WAIT = 0, PRODUCT_STATUS_WORK = 1, PRODUCT_STATUS_DONE = 2, PRODUCT_STATUS_IDLE = 3;
    /// <summary>
    /// HIDE is 0, so the effect stays hidden where no value was set.
    /// </summary>
    public const int LIMIT_COMPOSE_EFFECT_SHOW = 1, LIMIT_COMPOSE_EFFECT_HIDE = 0;

    /// <summary>
    /// Money, experience and time are separate texts for each source: the order ship has all three,
    /// the order board only money and experience, and freighter, melting and composing only time.
    /// "livestock" and "field" equal LOGIC_TYPE_LIVESTOCK and LOGIC_TYPE_FIELD above but are
    /// declared on their own, so a change to one side doesn't reach the other.
    /// </summary>
    public const string
        RESEARCH_CENTER_LOGIC_LIVESTOCK = "livestock", RESEARCH_CENTER_LOGIC_FIELD = "field",
        RESEARCH_CENTER_LOGIC_ORDERBOARD_MONEY = "orderBoardMoney", RESEARCH_CENTER_LOGIC_ORDERBOARD_EXP = "orderBoardExp",
        RESEARCH_CENTER_LOGIC_ORDERSHIP_MONEY = "orderShipMoney", RESEARCH_CENTER_LOGIC_ORDERSHIP_EXP = "orderShipExp",
        RESEARCH_CENTER_LOGIC_ORDERSHIP_TIME = "orderShipTime", RESEARCH_CENTER_LOGIC_FREIGHTER_TIME = "freighterTime",
        RESEARCH_CENTER_LOGIC_MELT_TIME = "meltTime", RESEARCH_CENTER_LOGIC_COMPOSE_TIME = "composeTime";
}
