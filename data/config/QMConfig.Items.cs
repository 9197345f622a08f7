/*
 * Gives names to the words and numbers that tell items, drops, prices, purchases and their states
 * apart. They are compile-time constants without logic or state, so the compiler copies each value
 * into the code that uses it, and an assembly that isn't rebuilt keeps the old one. C# compares
 * strings by case, so one changed letter makes a match fail without an error. The causes of a
 * change take their values from Causes, which must therefore declare them as constants too. A
 * number has a meaning only within its own group.
 */
namespace Town;

// Items, rewards, prices and purchases.
public static partial class QMConfig
{
    /// <summary>
    /// ITEM_TYPE_ITEM, DROP_TYPE_ITEM and MEMOIR_LOGIC_ITEM are all "item", so the word alone
    /// doesn't show which field it came from.
    /// </summary>
    public const string ITEM_TYPE_ITEM = "item", ITEM_TYPE_CONSUME = "gMineConsume", ITEM_TYPE_ACTIVITY = "gMineActivity";

    /// <summary>
    /// The words are in lower case except "miniBomb", which wouldn't match if one side of a
    /// comparison were put in lower case.
    /// </summary>
    public const string
        ITEM_CATEGORY_MATERIAL = "material", ITEM_CATEGORY_CROPS = "crops", ITEM_CATEGORY_TOOL = "tool",
        ITEM_CATEGORY_OTHER = "other", ITEM_CATEGORY_BOMB = "bomb", ITEM_CATEGORY_COLLECTION = "collection",
        ITEM_CATEGORY_RIFTKEY = "riftkey", ITEM_CATEGORY_REAGENT = "reagent", ITEM_CATEGORY_POLLEN = "pollen",
        ITEM_CATEGORY_MINIBOMB = "miniBomb";

    /// <summary>
    /// The value can't be worked out from the name: ITEM_LOGIC_PASS_EXP is "AddSeasonExp" and
    /// ITEM_LOGIC_COMPASS is "GuildMineCompass", so data has to hold the value itself. The words
    /// start with a capital, except "storyItem".
    /// </summary>
    public const string
        ITEM_LOGIC_ADDSTAMINA = "AddStamina", ITEM_LOGIC_ADDFINANCE = "AddFinance", ITEM_LOGIC_ADDACCOUNTEXP = "AddAccountExp",
        ITEM_LOGIC_RIFTKEY = "RiftKey", ITEM_LOGIC_RIFTMAP = "RiftMap", ITEM_LOGIC_OPENBOX = "OpenBox", ITEM_LOGIC_PRIZE = "Prize",
        ITEM_LOGIC_UNLOCK_ICON = "UnlockIcon", ITEM_LOGIC_UNLOCK_BADGE = "UnlockBadge", ITEM_LOGIC_UNLOCK_COSTUME = "UnlockCostume",
        ITEM_LOGIC_REVIEW = "Review", ITEM_LOGIC_PICTURE = "Picture", ITEM_LOGIC_PICTURE_FRAGMENT = "PictureFragment",
        ITEM_LOGIC_PASS_EXP = "AddSeasonExp", ITEM_LOGIC_UNION_BUILD = "UnionBuild", ITEM_LOGIC_CHANGE_ITEM = "ChangeItem",
        ITEM_LOGIC_STORY_ITEM = "storyItem", ITEM_LOGIC_UNLOCK_PART = "UnlockPart", ITEM_LOGIC_CAMERA_PICTURE = "CameraPicture",
        ITEM_LOGIC_REWARDS = "Rewards", ITEM_LOGIC_PAY_CONTINUITY = "PayContinuity", ITEM_LOGIC_DEVILEEGG = "DeviledEggs",
        ITEM_LOGIC_COMPASS = "GuildMineCompass", ITEM_LOGIC_DREAMSTARPLATE_BACKGROUND = "UnlockDreamStarPlateBackground",
        ITEM_LOGIC_DREAMSTARPLATE_EXP = "DreamStarPlateExperience", ITEM_LOGIC_SLOTMACHINE_MONEY = "SlotMachineMoney",
        ITEM_LOGIC_SLOTMACHINE_STAMINA = "SlotMachineStamina", ITEM_LOGIC_BUILDING_CHANGE = "BuildingChange",
        ITEM_LOGIC_BUILDING_UPGRADECONPON = "UpgradeCoupon", ITEM_LOGIC_SCORE_RANK = "ScoreRank", ITEM_LOGIC_MEMOIR = "Memoir",
        ITEM_LOGIC_BUILDINGORITEM = "BuildingOrItem", ITEM_LOGIC_ACCOUNTBUFF = "AccountBuff",
        ITEM_LOGIC_FLYINGCAKE_LIFE = "FlyingCakeLife", ITEM_LOGIC_FLYINGCAKE_DOUBLE = "FlyingDouble",
        ITEM_LOGIC_FLYINGCAKE_REVIVE = "FlyingRevive";

    // Ids that the bag and rewards use like those of items, though they stand for none.
    public const string ITEM_SUPERMONEY = "1", ITEM_MONEY = "2", ITEM_STAMINA = "3", ITEM_EXP = "4", ITEM_SPIRITUAL = "6";

    /// <summary>
    /// These are words, while MAPITEM_TYPE_* has numbers for similar things: an item is "item" here
    /// and 6 there, finance is "finance" here and 7 there. Going from one to the other takes a
    /// mapping.
    /// </summary>
    public const string DROP_TYPE_ITEM = "item", DROP_TYPE_DROP = "drop", DROP_TYPE_FINANCE = "finance";

    /// <summary>
    /// A price names its currency by word, not by the id that the bag uses: money is "money" here
    /// but "2" as ITEM_MONEY. Each of the four has such an id, whereas ITEM_EXP has no counterpart
    /// in this group.
    /// </summary>
    public const string
        PRICE_TYPE_MONEY = "money", PRICE_TYPE_SUPERMONEY = "superMoney", PRICE_TYPE_STAMINA = "stamina",
        PRICE_TYPE_SPIRITUAL = "spiritual";

    /// <summary>
    /// 0 is also the default of an int, so goods whose type was never set count as an item.
    /// </summary>
    public const int GOODS_TYPE_ITEM = 0, GOODS_TYPE_STAMINA = 1, GOODS_TYPE_WORKER = 2;
    /// <summary>
    /// An item is 1 here but 0 in GOODS_TYPE_*, so the two groups can't stand in for each other.
    /// Each value is a separate bit: item and free together make 1 | 4 = 5, and no sum of them is
    /// ambiguous as long as a new kind takes 8 rather than 3.
    /// </summary>
    public const int COST_TYPE_ITEM = 1, COST_TYPE_GEM = 2, COST_TYPE_FREE = 4;

    // What a reward or a thing on the map is.
    public const int
        MAPITEM_TYPE_RESOURCE = 1, MAPITEM_TYPE_BUILD = 2, MAPITEM_TYPE_FOG = 3, MAPITEM_TYPE_CHEST = 4, MAPITEM_TYPE_ROLE = 5,
        MAPITEM_TYPE_ITEM = 6, MAPITEM_TYPE_FINANCE = 7, MAPITEM_TYPE_STAMINA = 8, MAPITEM_TYPE_EXP = 9,
        MAPITEM_TYPE_SPECIAL_ITEM = 10, MAPITEM_TYPE_SEED = 12, MAPITEM_TYPE_PLANT = 13;

    // Why the server changed something, as its pushes say it.
    public const string
        CHANGE_TYPE_CHEST = Causes.ReceiveChest, CHANGE_TYPE_MINE = Causes.Mine, CHANGE_TYPE_ORDERBOARD_SUBMIT = Causes.SubmitOrderBoard,
        CHANGE_TYPE_MAP_ENTER = Causes.EnterMap, CHANGE_TYPE_PRODUCT_HARVEST = Causes.HarvestProduction,
        CHANGE_TYPE_BUILDING_BUILD = Causes.BuildBuilding, CHANGE_TYPE_STORAGE_GET = Causes.GetStorage,
        CHANGE_TYPE_GOODS_BUY = Causes.BuyGoods, CHANGE_TYPE_PAY = Causes.Pay, CHANGE_TYPE_PAY_GM = Causes.GM,
        CHANGE_TYPE_USE_ITEM = Causes.UseItem, CHANGE_TYPE_LEVEL_GIFT = Causes.PayLevelGift,
        CHANGE_TYPE_SPEED_HUNTINGQUEUE = Causes.SpeedHuntingQueue, CHANGE_TYPE_BUY_ITEMS = Causes.BuyItems, CHANGE_TYPE_BOMB = Causes.Bomb,
        CHANGE_TYPE_PAYTIMELIMIT_BY_SUPERMONEY = Causes.PayTimeLimitBySuperMoney, CHANGE_TYPE_ADD_QUEUENUM = Causes.AddQueueNum,
        CHANGE_TYPE_TASKSUB_FINISH = Causes.TaskSubFinish, CHANGE_TYPE_RECIEVE_SPECIAL_CHEST = Causes.AddOpenSpecialChestNum,
        CHANFE_TYPE_UNLOCK_APPEARANCE = Causes.UnlockBuildingAppearance, CHANGE_TYPE_PAY_PREFERENTIAL = Causes.PayPreferential,
        CHANGE_TYPE_ACHIEVEMENT_REWARD = Causes.AchievementReward, CHANGE_TYPE_SPECIALCOLLECTION_REWARD = Causes.SpecialCollectionReward,
        CHANGE_TYPE_ACCEPTPRIZE = Causes.AcceptPrize, CHANGE_TYPE_SPIN_LOTTERYTURNTABLE = Causes.SpinLotteryTurntable,
        CHANGE_TYPE_GUILDMINEBUYSPIRITUAL = Causes.GuildMineBuySpiritual;

    /// <summary>
    /// An unset int is 0 and so means automatic; a particular bag has to be asked for with 1 or 2.
    /// </summary>
    public const int BAG_TYPE_AUTO = 0, BAG_TYPE_FORCE_NORMAL = 1, BAG_TYPE_FORCE_GUILDMINE = 2;
    /// <summary>
    /// Counting starts at 1, so an unset 0 is neither a prize nor a gift.
    /// </summary>
    public const int PRIZE_TYPE_PRIZE = 1, PRIZE_TYPE_GIFT = 2;

    /// <summary>
    /// Having no reward is 1, not 0: a test for zero doesn't find it, and an unset int matches none
    /// of the three.
    /// </summary>
    public const int
        COLLECTION_SPECIAL_REWARD_NOREWARD = 1, COLLECTION_SPECIAL_REWARD_RECEIVE = 2, COLLECTION_SPECIAL_REWARD_FINISH = 3;

    /// <summary>
    /// A higher number isn't always further along: deleted (4) lies above done (3), so a test for
    /// &gt;= PAYTIMELIMIT_STATUS_DONE takes in deleted ones as well.
    /// </summary>
    public const int
        PAYTIMELIMIT_STATUS_UNREFRESH = 0, PAYTIMELIMIT_STATUS_REFRESHED = 1, PAYTIMELIMIT_STATUS_CANBUY = 2,
        PAYTIMELIMIT_STATUS_DONE = 3, PAYTIMELIMIT_STATUS_DELETED = 4;

    /// <summary>
    /// The combined view is 0 and thus what an unset int gives; the normal view must be set.
    /// </summary>
    public const int PAYTIMELIMIT_VIEW_TYPE_COMBINE = 0, PAYTIMELIMIT_VIEW_TYPE_NORMAL = 1;
    /// <summary>
    /// A yes or no kept as an int, which C# doesn't convert to bool, so compare it with one of
    /// these.
    /// </summary>
    public const int GIFTSIGN_NOT_SPECIAL = 0, GIFTSIGN_IS_SPECIAL = 1;
    /// <summary>
    /// Claimable is 1 here but 2 in DAILY_TASK_STATUS_*, where 2 is the number that means claimed
    /// here. Don't share a check between the two.
    /// </summary>
    public const int GIFT_ONLINE_STATUS_UNDONE = 0, GIFT_ONLINE_STATUS_CANCLAIM = 1, GIFT_ONLINE_STATUS_CLAIMED = 2;

    // How numbers are shortened.
    public const int NUM_CONVERT_SHORTEST = 0, NUM_CONVERT_LONGEST = 1;
}
