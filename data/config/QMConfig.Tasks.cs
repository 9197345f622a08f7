/*
 * Gives names to the conditions, button targets and states of tasks and achievements. Conditions
 * and targets are words matched by case, states are numbers, and nothing here computes or keeps
 * anything. Main tasks and subtasks have separate lists of conditions that overlap in a few words.
 */
namespace Town;

// Tasks and achievements.
public static partial class QMConfig
{
    /// <summary>
    /// "enterMap" and "findMapItem" are also in TASKSUB_LOGIC_*, so code that handles both lists
    /// must know which kind of task it has before it looks at the word.
    /// </summary>
    public const string
        TASKMAIN_LOGIC_ENTERMAP = "enterMap", TASKMAIN_LOGIC_FINISHTASK = "finishTask",
        TASKMAIN_LOGIC_RECEIVETASK = "receiveTask", TASKMAIN_LOGIC_REFRESHORDERBOARD = "refreshOrderBoard",
        TASKMAIN_LOGIC_ACCOUNTLEVEL = "accountLevel", TASKMAIN_LOGIC_FINDMAPITEM = "findMapItem",
        TASKMAIN_LOGIC_CLAIMTASKREWARD = "claimTaskReward";

    /// <summary>
    /// The word for planting is "seed", not "plant". Names ending in BYID have a word of their own,
    /// as "mine" and "mineById", so handling one doesn't cover the other.
    /// </summary>
    public const string
        TASKSUB_LOGIC_BUYBUILD = "buyBuild", TASKSUB_LOGIC_BUILDINGFINISH = "buildingFinish", TASKSUB_LOGIC_PICK = "pick",
        TASKSUB_LOGIC_PRODUCE = "produce", TASKSUB_LOGIC_SUBMITORDERBOARD = "submitOrderBoard",
        TASKSUB_LOGIC_ENTERMAP = "enterMap", TASKSUB_LOGIC_PLANT = "seed", TASKSUB_LOGIC_FINDMAPITEM = "findMapItem",
        TASKSUB_LOGIC_CONSUMEITEM = "consumeItem", TASKSUB_LOGIC_HUNTING = "hunting", TASKSUB_LOGIC_MINE = "mine",
        TASKSUB_LOGIC_FINDMAPITEMBYID = "findMapItemById", TASKSUB_LOGIC_RECEIVECHEST = "receiveChest",
        TASKSUB_LOGIC_MINEBYID = "mineById", TASKSUB_LOGIC_BOMBBUILDING = "bombBuilding",
        TASKSUB_LOGIC_BUILDINGPARTITIONFINISH = "buildingPartitionFinish", TASKSUB_LOGIC_FINISH_ONESTROKE = "finishOneStroke";

    // Where the button of a task leads.
    public const string
        GO_LOGIC_SHOP = "goShop", GO_LOGIC_BUILDING = "goBuilding", GO_LOGIC_RESOURCE = "goResource",
        GO_LOGIC_RESOURCEOFITEM = "goResourceOfItem", GO_LOGIC_CHEST = "goChest", GO_LOGIC_MAP = "goMap",
        GO_LOGIC_BOMB = "goBomb", GO_LOGIC_NPC = "goNpc", GO_LOGIC_POSINFOG = "goPosInFog",
        GO_LOGIC_UNFINISH_BUILDING = "goUnfinishBuilding", GO_LOGIC_TASK = "goTask", GO_LOGIC_ALL_RESOURCE = "goAllResource",
        GO_LOGIC_ACTIVITY = "goActivity", GO_LOGIC_MARATHON = "goMarathon",
        GO_LOGIC_RESOURCE_BY_ORDERTYPE = "goAllResourceByOrderType", GO_LOGIC_MAZE_SHOP = "goMazeShop",
        GO_LOGIC_MAZE_GOAL = "goMazeGoal", GO_LOGIC_FRIEND = "goFriendView", GO_LOGIC_SUBMIT_NPC = "goSubmitNPC",
        GO_LOGIC_EXBOARD = "goExBoard", GO_LOGIC_BUILDINGPARTITION = "goBuildingPartition", GO_LOGIC_MAIL = "goMail",
        GO_LOGIC_RIFT_SHOP = "goRiftShop", GO_LOGIC_SURVEY = "goSurvey", GO_LOGIC_UNIQUEID = "goUniqueId",
        GO_LOGIC_LIMIT_STORE = "goLimitStore", GO_LOGIC_SLOT_MACHINE = "goSlotMachine";

    /// <summary>
    /// The numbers follow the course of a task, from locked (0) to closed (4).
    /// </summary>
    public const int
        TASK_STAUTS_LOCK = 0, TASK_STATUS_DOING = 1, TASK_STATUS_DONE = 2, TASK_STATUS_REWARD = 3, TASK_STATUS_CLOSE = 4;

    /// <summary>
    /// An unset int is 0 and reads as a reward not yet fetched.
    /// </summary>
    public const int TASKSCORE_REWARD_STATUS_NOT_GET = 0, TASKSCORE_REWARD_STATUS_GOT = 1;
    /// <summary>
    /// Shares its numbers with TASK_STATUS_*: 1 is doing, 2 done and 4 closed. There is no 3 here,
    /// so don't step from claimable to closed by adding 1.
    /// </summary>
    public const int DAILY_TASK_STATUS_INPROGRESS = 1, DAILY_TASK_STATUS_CANCLAIM = 2, DAILY_TASK_STATUS_CLOSED = 4;
    /// <summary>
    /// Counting starts at 1; an unset 0 is no type of achievement.
    /// </summary>
    public const int ACHIEVEMENT_TYPE_COMMON = 1, ACHIEVEMENT_TYPE_ACTIVITY = 2, ACHIEVEMENT_TYPE_MAINMAP = 3;
    /// <summary>
    /// Progress is shown unless 1 is set, as 0 is the default.
    /// </summary>
    public const int ACHIEVEMENT_SCHEDULE_NOHIDE_TYPE = 0, ACHIEVEMENT_SCHEDULE_HIDE_TYPE = 1;
    /// <summary>
    /// Tells by word where a shown number comes from: statistics or a level.
    /// </summary>
    public const string SHOWATTR_CALTYPE_STATISTICS = "statistics", SHOWATTR_CALTYPE_ADVLEVEL = "advLevel";
}
