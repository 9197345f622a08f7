namespace Town;

/// <summary>A story with what starts and ends it.</summary>
[Table("StoryTemplate")]
public sealed class TplStory : WithEnding
{
    public string id = "", name = "", mapId = "", logic = "", param1 = "", param2 = "", resName = "";
    public int keepOtherMapActor, type;
    public string[] changeNpcIds = [], changeFollowNpcIds = [], changeMapIds = [];
}

/// <summary>Pages that tell a story again.</summary>
[Table("StoryReviewTemplate")]
public sealed class TplStoryReview
{
    public string id = "", dropListId = "", title = "", storyId = "";
    public int delay;
    public string[] images = [], descs = [], buttons = [];
}

/// <summary>A page of the diary.</summary>
[Table("DiaryTemplate")]
public sealed class TplDiary
{
    public string id = "", npcId = "", desc = "", logic = "", param = "";
    public int type, index, uiType;
    public string[] image = [];
}

/// <summary>A townsperson.</summary>
[Table("NPCTemplate")]
public sealed class TplNPC
{
    public string
        id = "", name = "", nameId = "", roleId = "", appearMapId = "", iconHead = "", resName = "", desc = "", rewardItemId = "",
        minionId = "", mineEffectId = "";
    public int exp, rewardItemNum, hasCostume, type;
    public string[] icon = [], iconRound = [], itemIds = [], financeIds = [], goLogics = [];
    public int[] itemNums = [], financeNums = [];
}

/// <summary>The role behind several townspeople.</summary>
[Table("NPCRoleTemplate")]
public sealed class TplNPCRole
{
    public string id = "", favorabilityId = "";
}

/// <summary>A favour that a townsperson asks for.</summary>
[Table("NPCTaskTemplate")]
public sealed class TplNPCTask : WithRewards
{
    public string id = "", npcId = "", logic = "", targetId = "", taskStoryId = "", rewardStoryId = "", desc = "", goLogic = "";
    public int favorabilityVal, time, targetNum, favorabilityReward;
    public string[] icon = [];
}

/// <summary>A level of friendship.</summary>
[Table("FavorabilityLevelDict")]
public sealed class TplFavorabilityLevel : WithRewards
{
    public string id = "", dictId = "", rewardStoryId = "", unlockDiary = "", unlockNpcLimitMap = "";
    public int level, lowerLimit, orderBoardRewardRatio;
    public string[] bgIcon = [];
}

/// <summary>Questions of a character, each with up to four answers.</summary>
[Table("QuestionTemplate")]
public sealed class TplQuestion
{
    public string id = "";
    public string[] question = [], answer1 = [], answer2 = [], answer3 = [], answer4 = [];
    public int[] costs = [];

    /// <summary>By answer, then by question.</summary>
    public string[][] answers => [answer1, answer2, answer3, answer4];
}

/// <summary>A picture that the player puts together.</summary>
[Table("PictureTemplate")]
public sealed class TplPicture : WithEnding
{
    public string id = "", nameId = "", itemId = "", defaultItemId = "", goLogicId = "";
    public int xSize, ySize, defaultFragmentNum;
    public string[] icon = [], bgIcon = [];
}

/// <summary>A page of a memoir book.</summary>
[Table("MemoirTemplate")]
public sealed class TplMemoir
{
    public string id = "", libId = "";
    public int pageIndex;
    public string[] contentIds = [];
}

/// <summary>Something on a page of a memoir book.</summary>
[Table("MemoirContentTemplate")]
public sealed class TplMemoirContent : NamedParameters
{
    public string id = "", logic = "", title = "", desc = "";
    public string[] image = [];

    public override string GetParam(string? name) => base.GetParam(name) ?? "";
}
