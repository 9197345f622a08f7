/*
 * Gives names to the words that start a story or unlock a diary page, and to the kinds and states
 * of stories, diaries, townspeople and memoirs. Like the rest of the class these are constants,
 * matched by case and copied into their callers when those are compiled. Some words occur in more
 * than one group: "finishTask" starts a story, unlocks a diary page and is a TASKMAIN_LOGIC_*
 * value, so renaming it in one place parts it from the others. The STORY_ID_* values are keys to
 * look up in the settings, not ids to compare with a story.
 */
namespace Town;

// Stories, diaries and the people of the town.
public static partial class QMConfig
{
    // What can start a story.
    public const string
        STORY_TRIGGER_TYPE_ENTERMAP = "enterMap", STORY_TRIGGER_TYPE_ENTERMAPAFTERLEVEL = "enterMapAfterLevel",
        STORY_TRIGGER_TYPE_OPENFOG = "openFog", STORY_TRIGGER_TYPE_LEVELUP = "levelUp",
        STORY_TRIGGER_TYPE_FINISHTASK = "finishTask", STORY_TRIGGER_TYPE_FINISHSUBTASK = "finishSubTask",
        STORY_TRIGGER_TYPE_FINISHSCORETASK = "finishScoreTask", STORY_TRIGGER_TYPE_FINISHSCORESUBTASK = "finishScoreSubTask",
        STORY_TRIGGER_TYPE_STORY = "story", STORY_TRIGGER_TYPE_BUILDBUILDING = "buildBuilding",
        STORY_TRIGGER_TYPE_BUILDALLBUILDINGS = "buildAllBuildings", STORY_TRIGGER_TYPE_OPENCHEST = "openChest",
        STORY_TRIGGER_TYPE_OPENCHESTBYID = "openChestById", STORY_TRIGGER_TYPE_HUNTFINISHBYID = "huntFinishById",
        STORY_TRIGGER_TYPE_HUNTFINISH = "huntFinish", STORY_TRIGGER_TYPE_HUNTFINISH_ALLRESOURCE = "huntFinishAllByResource",
        STORY_TRIGGER_TYPE_HUNTFINISH_ALLID = "huntFinishAllById", STORY_TRIGGER_TYPE_RECEIVETASK = "receiveTask",
        STORY_TRIGGER_TYPE_FINISHQUESTION = "finishQuestion", STORY_TRIGGER_TYPE_ACTIVITYTERMINATE = "activityTerminate",
        STORY_TRIGGER_TYPE_ACTIVITYSTART = "activityStart", STORY_TRIGGER_TYPE_SUBMITITEMTONPC = "submitItemToNpc",
        STORY_TRIGGER_TYPE_MINE = "mine", STORY_TRIGGER_TYPE_MINEBYID = "mineById",
        STORY_TRIGGER_TYPE_FINISHPICTURE = "finishPicture", STORY_TRIGGER_TYPE_UNIONBUILD_STAGE = "unionBuildStage",
        STORY_TRIGGER_TYPE_UNIONBUILD_FINISH = "unionBuildFinish", STORY_TRIGGER_TYPE_UNIONBUILD_LEAVE = "unionBuildLeave",
        STORY_TRIGGER_TYPE_SEASONPASS_REWARD = "seasonpassReward", STORY_TRIGGER_TYPE_SEASONPASS_SHOW = "seasonpassShow",
        STORY_TRIGGER_TYPE_FINISH_BUILDING_QUESTION = "finishBuildingQuestion",
        STORY_TRIGGER_TYPE_RECEIVE_ITEM = "receiveEndLogicItem", STORY_TRIGGER_TYPE_PRESTIGELEVEL = "prestigeLevel",
        STORY_TRIGGER_TYPE_ICEFLOESPASS = "iceFloesPass", STORY_TRIGGER_TYPE_FINISHCAMERAPICTURE = "takePicture",
        STORY_TRIGGER_TYPE_LASER = "laser", STORY_TRIGGER_TYPE_HOMEEVENT = "homeEvent",
        STORY_TRIGGER_TYPE_ACTIVITYSTART_SAVE = "activityStartSave", STORY_TRIGGER_TYPE_GUILDMINE_ENTERMAP = "guildMineEnterMap",
        STORY_TRIGGER_TYPE_GUILDMINE_STORY = "guildMineStory", STORY_TRIGGER_TYPE_GUILDMINE_OPENFOG = "guildMineOpenFog",
        STORY_TRIGGER_TYPE_ITEMHUNTING_FINISH = "itemHuntingFinish", STORY_TRIGGER_TYPE_GAMBLING_TABLE = "gamblingTable",
        STORY_TRIGGER_TYPE_PLAY_REWARD_TURNTABLE = "playRewardTurntable",
        STORY_TRIGGER_TYPE_ENTERMAP_FINISHSTORY = "enterMapFinishStory",
        STORY_TRIGGER_TYPE_ENTERMAP_FINISHTASK = "enterMapFinishTask", STORY_TRIGGER_TYPE_LUMBER_FINISH = "lumberFinish";

    /// <summary>
    /// An unset int is 0, so a story without a recorded status counts as not finished.
    /// </summary>
    public const int STORY_STATUS_NOT_FINISH = 0, STORY_STATUS_FINISH = 1;
    /// <summary>
    /// A guide has to be marked with 1; anything left at 0 is a normal story.
    /// </summary>
    public const int STORY_TYPE_NORMAL = 0, STORY_TYPE_GUIDE = 1;

    // Settings that name a story, see GameSettings.Story.cs.
    public const string
        STORY_ID_FREESPEEDITEM = "story.free_speed_item", STORY_ID_SHOP_OPEN = "story.shop_open",
        STORY_ID_TASK_OPEN = "story.task_open", STORY_ID_BAG_OPEN = "story.bag_open",
        STORY_ID_ORDER_BOARD = "story.order_board_anim_open", STORY_ID_TASK_BTN_ANIM = "story.task_btn_anim_open",
        STORY_ID_GUIDE_START = "story.guide_start", STORY_ID_GUIDE_END = "story.guide_end",
        STORY_ID_GUIDE_AIRSHIP_BOMB = "story.airship_bomb_guide";

    /// <summary>
    /// Characters have two kinds of page, 2 and 3, so code that wants all that is about a character
    /// must test for both.
    /// </summary>
    public const int DIARY_TYPE_STORY = 1, DIARY_TYPE_CHARACTER_BASEINFO = 2, DIARY_TYPE_CHARACTER_STORY = 3;

    /// <summary>
    /// Layouts count from 1 to 6, so an array of six layouts is indexed with the value less 1, and
    /// an unset 0 matches none. Picture and text share the page in 1 to 4, while 5 and 6 give it to
    /// one of them alone.
    /// </summary>
    public const int
        DIARY_UITYPE_PIC_TOP_DESC_BOTTOM = 1, DIARY_UITYPE_PIC_BOTTOM_DESC_TOP = 2, DIARY_UITYPE_PIC_LEFT_DESC_RIGHT = 3,
        DIARY_UITYPE_PIC_RIGHT_DESC_LEFT = 4, DIARY_UITYPE_PIC_ALL = 5, DIARY_UITYPE_DESC_ALL = 6;

    /// <summary>
    /// Not interchangeable with the triggers of stories, though they look alike: a score task is
    /// "finishTaskScore" here but "finishScoreTask" there, and an item is "receiveItem" here but
    /// "receiveEndLogicItem" there. Of these five words only "finishTask" is the same in both
    /// groups.
    /// </summary>
    public const string
        DIARY_UNLOCK_LOGIC_FINISHTASK = "finishTask", DIARY_UNLOCK_LOGIC_FINISHTASKMAP = "finishTaskMap",
        DIARY_UNLOCK_LOGIC_FINISHTASKSCORE = "finishTaskScore", DIARY_UNLOCK_LOGIC_FINISHSTORY = "finishStory",
        DIARY_UNLOCK_LOGIC_RECEIVEITEM = "receiveItem";

    /// <summary>
    /// The manual task is -2, outside the run from 0 to 2: a test for &gt; 0 passes it over, and
    /// the status can't serve as an array index unchecked.
    /// </summary>
    public const int NPC_STATUS_NORMAL = 0, NPC_STATUS_NEEDITEM = 1, NPC_STATUS_NOOPTION = 2, NPC_STATUS_MANUAL_TASK = -2;
    /// <summary>
    /// The numbers differ from those of TASK_STATUS_*: 2 is a task in progress here but a done one
    /// there, and closed is 3 here but 4 there. Translate a status before passing it between the
    /// two.
    /// </summary>
    public const int NPCTASK_STATUS_LOCK = 0, NPCTASK_STATUS_OPEN = 1, NPCTASK_STATUS_DOING = 2, NPCTASK_STATUS_CLOSE = 3;
    /// <summary>
    /// Submitting everything is the default of an unset int; a selection must be asked for with 1.
    /// </summary>
    public const int NPCSUBMIT_TYPE_ALL = 0, NPCSUBMIT_TYPE_SELECT = 1;

    /// <summary>
    /// One click (3) and several (4) are separate kinds, so a lookup for one doesn't bring the
    /// other. Counting starts at 1, and an unset 0 matches none.
    /// </summary>
    public const int
        MINION_GOSSIP_TYPE_IDLE = 1, MINION_GOSSIP_TYPE_FOLLOW = 2, MINION_GOSSIP_TYPE_CLICK = 3, MINION_GOSSIP_TYPE_CLICKS = 4;

    /// <summary>
    /// These words say how a part of a memoir is laid out or what it shows. They start in lower
    /// case, unlike ITEM_LOGIC_MEMOIR, which is "Memoir" and marks the item. "item" and "building"
    /// are common words, so check which field a value comes from.
    /// </summary>
    public const string
        MEMOIR_LOGIC_FULLSIZEIMAGE = "fullSizeImage", MEMOIR_LOGIC_TOPIMAGETEXT = "topImageText",
        MEMOIR_LOGIC_BOTTOMIMAGETEXT = "bottomImageText", MEMOIR_LOGIC_FULLSIZETEXT = "fullSizeText",
        MEMOIR_LOGIC_TITLETEXT = "titleText", MEMOIR_LOGIC_NPCIMAGE = "npcImage", MEMOIR_LOGIC_NPCINTRO = "npcIntro",
        MEMOIR_LOGIC_BUILDING = "building", MEMOIR_LOGIC_ACCOUNTICON = "accountIcon", MEMOIR_LOGIC_ITEM = "item";
}
