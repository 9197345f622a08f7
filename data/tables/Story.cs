namespace Town;

/// <summary>A story with what starts and ends it. The packer makes these rows from the headings in content/**/stories.</summary>
[Table("StoryTemplate")]
public sealed class TplStory : WithEnding
{
    public string id = "", name = "", resName = "";
    public string logic = ""; // what starts it, QMConfig.STORY_TRIGGER_TYPE_…; param1 and param2 say which one
    public string param1 = "", param2 = "";
    public string mapId = ""; // where it's told; empty: anywhere
    public int type; // 1: one of the first stories, which testers can skip

    // Who leads from then on, who follows, and on which maps; empty: only on this one.
    public string[] changeNpcIds = [], changeFollowNpcIds = [], changeMapIds = [];
    public int keepOtherMapActor; // free: those on other maps stay as they are in any case
}

/// <summary>Pages that tell a story again.</summary>
[Table("StoryReviewTemplate")]
public sealed class TplStoryReview
{
    public string id = "", title = "";
    public string storyId = ""; // the story that players must know
    public string[] images = [], descs = [], buttons = []; // page by page
    public int delay; // milliseconds until the next page comes by itself
    public string dropListId = ""; // what players get the first time
}

/// <summary>A page of the diary.</summary>
[Table("DiaryTemplate")]
public sealed class TplDiary
{
    public string id = "", desc = "";
    public int type; // QMConfig.DIARY_TYPE_…: a page of the story, a person, or a note about that person
    public string npcId = "";
    public int index;
    public string logic = ""; // "finishStory" or "receiveItem": when it can be read; param is the story or item
    public string param = "";
    public int uiType; // how a page of the story is laid out, QMConfig.DIARY_UITYPE_…
    public string[] image = [];
}

/// <summary>A townsperson.</summary>
[Table("NPCTemplate")]
public sealed class TplNPC
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    public string roleId = ""; // from NPCRoleTemplate: for friendship, and for costumes
    public int hasCostume; // 1: wears the costume that the player has chosen for this role
    public string minionId = ""; // from MinionTemplate: how somebody behaves who has a mind of their own
    public string[] icon = [], iconRound = [];
    public string iconHead = ""; // from AccountIconTemplate: the face among those of players

    // For those who want something brought. Gold is all that can be in financeIds.
    public int type; // 0: they take all of it; 1: the player chooses one of the items
    public string[] itemIds = [], financeIds = [];
    public int[] itemNums = [], financeNums = [];
    public int exp, rewardItemNum; // what they give for it
    public string rewardItemId = "";
    public string[] goLogics = []; // for each item where to find it, from GoLogicTemplate; no row has them

    public string appearMapId = ""; // the map for which the model is loaded early; no row has it
    public string mineEffectId = ""; // what is seen when they work, from EffectTemplate; no row has it
}

/// <summary>The role behind several townspeople.</summary>
[Table("NPCRoleTemplate")]
public sealed class TplNPCRole
{
    public string id = "";
    public string favorabilityId = ""; // the levels of friendship: rows of FavorabilityLevelDict have it as their dictId
}

/// <summary>A favour that a townsperson asks for.</summary>
[Table("NPCTaskTemplate")]
public sealed class TplNPCTask : WithRewards
{
    public string id = "", npcId = "", desc = "";
    public string targetId = ""; // the item that is wanted
    public int targetNum;
    public int time; // seconds that the player has
    public int favorabilityVal; // points of friendship
    public string taskStoryId = "", rewardStoryId = ""; // told with the question, and with the thanks
    public string goLogic = ""; // where to find the item, from GoLogicTemplate; no row has it

    // Free: nobody reads them.
    public string logic = "";
    public string[] icon = [];
    public int favorabilityReward;
}

/// <summary>A level of friendship.</summary>
[Table("FavorabilityLevelDict")]
public sealed class TplFavorabilityLevel : WithRewards
{
    public string id = "", dictId = "";
    public int level;
    public int lowerLimit; // the points with which it begins
    public int orderBoardRewardRatio; // how many percent more gold their orders bring
    public string rewardStoryId = ""; // told when it's reached; the rewards come after it
    public string unlockDiary = ""; // a page of DiaryTemplate that can then be read
    public string unlockNpcLimitMap = ""; // no row has it: such a level keeps its story back while a map of type 6 is open
    public string[] bgIcon = [];
}

/// <summary>Questions of a character, each with up to four answers.</summary>
[Table("QuestionTemplate")]
public sealed class TplQuestion
{
    public string id = "";
    public string[] question = [];
    public string[] answer1 = [], answer2 = [], answer3 = [], answer4 = []; // answer1 is right; players see them in any order
    public int[] costs = []; // how much strength a right answer takes from whoever asks

    /// <summary>By answer, then by question.</summary>
    public string[][] answers => [answer1, answer2, answer3, answer4];
}

/// <summary>A picture that the player puts together.</summary>
[Table("PictureTemplate")]
public sealed class TplPicture : WithEnding
{
    public string id = "";
    public int xSize, ySize; // how many pieces it is wide and high
    public int defaultFragmentNum; // how many pieces are there from the start
    public string itemId = ""; // the item that it becomes
    public string goLogicId = ""; // where to find pieces, from GoLogicTemplate
    public string[] icon = [];
    public string[] bgIcon = []; // what is behind the pieces instead of the pale picture; no row has it
    public string nameId = "", defaultItemId = ""; // free: nobody reads them
}

/// <summary>A page of a memoir book.</summary>
[Table("MemoirTemplate")]
public sealed class TplMemoir
{
    public string id = "";
    public string libId = ""; // the book: the memoirId of an item
    public int pageIndex;
    public string[] contentIds = [];
}

/// <summary>Something on a page of a memoir book.</summary>
[Table("MemoirContentTemplate")]
public sealed class TplMemoirContent : NamedParameters
{
    public string id = "", title = "", desc = "";
    public string logic = ""; // how it is laid out, QMConfig.MEMOIR_LOGIC_…; some have parameters for further lines
    public string[] image = [];

    public override string GetParam(string? name) => base.GetParam(name) ?? "";
}
