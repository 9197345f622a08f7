namespace Town;

/// <summary>A story with what starts and ends it. The packer makes these rows from the headings in content/**/stories.</summary>
[Table("StoryTemplate")]
public sealed class TplStory : WithEnding
{
    public string id = "", name = "", resName = "";
    /// <summary>What starts it, QMConfig.STORY_TRIGGER_TYPE_…; param1 and param2 say which one.</summary>
    public string logic = "";
    public string param1 = "", param2 = "";
    /// <summary>Where it's told; empty: anywhere.</summary>
    public string mapId = "";
    /// <summary>1: one of the first stories, which testers can skip.</summary>
    public int type;

    /// <summary>Who leads from then on.</summary>
    public string[] changeNpcIds = [];
    /// <summary>Who follows from then on.</summary>
    public string[] changeFollowNpcIds = [];
    /// <summary>On which maps they do; empty: only on this one.</summary>
    public string[] changeMapIds = [];
    /// <summary>Free: those on other maps stay as they are in any case.</summary>
    public int keepOtherMapActor;
}

/// <summary>Pages that tell a story again.</summary>
[Table("StoryReviewTemplate")]
public sealed class TplStoryReview
{
    public string id = "", title = "";
    /// <summary>The story that players must know.</summary>
    public string storyId = "";
    /// <summary>Page by page.</summary>
    public string[] images = [], descs = [], buttons = [];
    /// <summary>Milliseconds until the next page comes by itself.</summary>
    public int delay;
    /// <summary>What players get the first time.</summary>
    public string dropListId = "";
}

/// <summary>A page of the diary.</summary>
[Table("DiaryTemplate")]
public sealed class TplDiary
{
    public string id = "", desc = "";
    /// <summary>QMConfig.DIARY_TYPE_…: a page of the story, a person, or a note about that person.</summary>
    public int type;
    public string npcId = "";
    public int index;
    /// <summary>"finishStory" or "receiveItem": when it can be read; param is the story or item.</summary>
    public string logic = "";
    public string param = "";
    /// <summary>How a page of the story is laid out, QMConfig.DIARY_UITYPE_…</summary>
    public int uiType;
    public string[] image = [];
}

/// <summary>A townsperson.</summary>
[Table("NPCTemplate")]
public sealed class TplNPC
{
    public string id = "", name = "", nameId = "", desc = "", resName = "";
    /// <summary>From NPCRoleTemplate: for friendship, and for costumes.</summary>
    public string roleId = "";
    /// <summary>1: wears the costume that the player has chosen for this role.</summary>
    public int hasCostume;
    /// <summary>From MinionTemplate: how somebody behaves who has a mind of their own.</summary>
    public string minionId = "";
    public string[] icon = [], iconRound = [];
    /// <summary>From AccountIconTemplate: the face among those of players.</summary>
    public string iconHead = "";

    // For those who want something brought. Gold is all that can be in financeIds.
    /// <summary>0: they take all of it; 1: the player chooses one of the items.</summary>
    public int type;
    public string[] itemIds = [], financeIds = [];
    public int[] itemNums = [], financeNums = [];
    /// <summary>What they give for it.</summary>
    public int exp, rewardItemNum;
    public string rewardItemId = "";
    /// <summary>For each item where to find it, from GoLogicTemplate; no row has them.</summary>
    public string[] goLogics = [];

    /// <summary>The map for which the model is loaded early; no row has it.</summary>
    public string appearMapId = "";
    /// <summary>What is seen when they work, from EffectTemplate; no row has it.</summary>
    public string mineEffectId = "";
}

/// <summary>The role behind several townspeople.</summary>
[Table("NPCRoleTemplate")]
public sealed class TplNPCRole
{
    public string id = "";
    /// <summary>The levels of friendship: rows of FavorabilityLevelDict have it as their dictId.</summary>
    public string favorabilityId = "";
}

/// <summary>A favour that a townsperson asks for.</summary>
[Table("NPCTaskTemplate")]
public sealed class TplNPCTask : WithRewards
{
    public string id = "", npcId = "", desc = "";
    /// <summary>The item that is wanted.</summary>
    public string targetId = "";
    public int targetNum;
    /// <summary>Seconds that the player has.</summary>
    public int time;
    /// <summary>Points of friendship.</summary>
    public int favorabilityVal;
    /// <summary>Told with the question.</summary>
    public string taskStoryId = "";
    /// <summary>Told with the thanks.</summary>
    public string rewardStoryId = "";
    /// <summary>Where to find the item, from GoLogicTemplate; no row has it.</summary>
    public string goLogic = "";

    /// <summary>Free: nobody reads it.</summary>
    public string logic = "";
    /// <summary>Free: nobody reads it.</summary>
    public string[] icon = [];
    /// <summary>Free: nobody reads it.</summary>
    public int favorabilityReward;
}

/// <summary>A level of friendship.</summary>
[Table("FavorabilityLevelDict")]
public sealed class TplFavorabilityLevel : WithRewards
{
    public string id = "", dictId = "";
    public int level;
    /// <summary>The points with which it begins.</summary>
    public int lowerLimit;
    /// <summary>How many percent more gold their orders bring.</summary>
    public int orderBoardRewardRatio;
    /// <summary>Told when it's reached; the rewards come after it.</summary>
    public string rewardStoryId = "";
    /// <summary>A page of DiaryTemplate that can then be read.</summary>
    public string unlockDiary = "";
    /// <summary>No row has it: such a level keeps its story back while a map of type 6 is open.</summary>
    public string unlockNpcLimitMap = "";
    public string[] bgIcon = [];
}

/// <summary>Questions of a character, each with up to four answers.</summary>
[Table("QuestionTemplate")]
public sealed class TplQuestion
{
    public string id = "";
    public string[] question = [];
    /// <summary>answer1 is right; players see them in any order.</summary>
    public string[] answer1 = [], answer2 = [], answer3 = [], answer4 = [];
    /// <summary>How much strength a right answer takes from whoever asks.</summary>
    public int[] costs = [];

    /// <summary>By answer, then by question.</summary>
    public string[][] answers => [answer1, answer2, answer3, answer4];
}

/// <summary>A picture that the player puts together.</summary>
[Table("PictureTemplate")]
public sealed class TplPicture : WithEnding
{
    public string id = "";
    /// <summary>How many pieces it is wide.</summary>
    public int xSize;
    /// <summary>How many pieces it is high.</summary>
    public int ySize;
    /// <summary>How many pieces are there from the start.</summary>
    public int defaultFragmentNum;
    /// <summary>The item that it becomes.</summary>
    public string itemId = "";
    /// <summary>Where to find pieces, from GoLogicTemplate.</summary>
    public string goLogicId = "";
    public string[] icon = [];
    /// <summary>What is behind the pieces instead of the pale picture; no row has it.</summary>
    public string[] bgIcon = [];
    /// <summary>Free: nobody reads them.</summary>
    public string nameId = "", defaultItemId = "";
}

/// <summary>A page of a memoir book.</summary>
[Table("MemoirTemplate")]
public sealed class TplMemoir
{
    public string id = "";
    /// <summary>The book: the memoirId of an item.</summary>
    public string libId = "";
    public int pageIndex;
    public string[] contentIds = [];
}

/// <summary>Something on a page of a memoir book.</summary>
[Table("MemoirContentTemplate")]
public sealed class TplMemoirContent : NamedParameters
{
    public string id = "", title = "", desc = "";
    /// <summary>How it is laid out, QMConfig.MEMOIR_LOGIC_…</summary>
    public string logic = "";
    public string[] image = [];

    /// <summary>npcIntro: what somebody is like; all but the age are keys of texts.</summary>
    public string character => Text() ?? "";
    public string gender => Text() ?? "";
    public string age => Text() ?? "";
    public string occupation => Text() ?? "";
    /// <summary>building: where it comes from, and what it is good for.</summary>
    public string source => Text() ?? "";
    /// <inheritdoc cref="source"/>
    public string function => Text() ?? "";

    public override string GetParam(string? name) => base.GetParam(name) ?? "";
}
