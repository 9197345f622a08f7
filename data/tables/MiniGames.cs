namespace Town;

/// <summary>A maze: its first map, its libraries and its task.</summary>
[Table("MazeTemplate")]
public sealed class TplMaze
{
    public string id = "", firstMapId = "";
    public string goodsLibId = ""; // what its shop may offer, from MazeGoodsLibTemplate
    public string taskId = ""; // from TaskMazeTemplate
    public string mapLibId = "", specialMapLibId = ""; // free: nobody reads them
}

/// <summary>Something that a maze's shop may offer.</summary>
[Table("MazeGoodsLibTemplate")]
public sealed class TplMazeGoodsLib : WithRewards
{
    public string id = "", libId = "";
    public int costNum; // in the maze's own money
    public int weight;
}

/// <summary>An item that exists in mazes only and turns into something else afterwards.</summary>
[Table("MazeExclusiveItemTemplate")]
public sealed class TplMazeExclusiveItem
{
    public string itemId = "", rewardId = "";
    public int rewardType; // QMConfig.MAPITEM_TYPE_…
    public float rewardNum; // for each, such as 0.1
}

/// <summary>The task of a maze.</summary>
[Table("TaskMazeTemplate")]
public sealed class TplTaskMaze : WithRewards
{
    public string id = "", desc = "", rewardDesc = "";
    public string nameId = ""; // free: nobody reads it
    public string[] subTaskList = [], icon = [];
}

/// <summary>One goal of a maze's task.</summary>
[Table("TaskMazeSubTemplate")]
public sealed class TplTaskMazeSub : WithRewards
{
    public string id = "", desc = "", goLogicId = "";
    public string logic = ""; // a word from Deeds in server/core
    public string[] targetIds = []; // what counts; empty: everything of that kind
    public int count;
    public int targetType; // free: nobody reads it
    public string[] icon = [];
}

/// <summary>A game of drawing figures in one stroke.</summary>
[Table("OneStrokeTemplate")]
public sealed class TplOneStroke
{
    public string id = "", rewardLibId = "";
    public string NPCId = ""; // who follows the line
    public string[] layouts = []; // the figures, in order
}

/// <summary>A figure to be drawn in one stroke, on its grid.</summary>
[Table("OneStrokeLayoutTemplate")]
public sealed class TplOneStrokeLayout
{
    public string id = "";
    public int lines, rows; // how many cells it is high and wide
    public int[] grid = []; // line by line: the steps of a solution, from 1 on, and below 0 what stands in the way

    public int steps => grid.Count(static cell => cell > 0);
}

/// <summary>What a number of drawn figures gives.</summary>
[Table("OneStrokeRewardTemplate")]
public sealed class TplOneStrokeReward : WithRewards
{
    public string id = "", libId = "";
    public int condition; // how many figures must be drawn
}

/// <summary>A game of sorting liquids.</summary>
[Table("WaterSortingTemplate")]
public sealed class TplWaterSorting
{
    public string id = "";
    public int minVials, maxVials; // at least so many vials in all, at most so many that aren't empty
    public string[] costIds = [];
    public int[] costNums = [];
    public string[] levelLibId = []; // with levelNums: how many levels come from each library
    public int[] levelNums = [];
    public int taskRewardId, taskRewardTriggerNum; // one more reward, and after how many games it comes again
}

/// <summary>A level of the game of sorting liquids.</summary>
[Table("WaterSortingLevelTemplate")]
public sealed class TplWaterSortingLevel
{
    public string id = "", libId = "", rewardLibId = "";
    public int minColorNum, maxColorNum;
    public int minLiquidNum, maxLiquidNum; // how many vials the liquids would fill
    public int maxVials, emptyVialNum; // at most so many vials in all, and how many of them are empty
    public int gameTime; // in seconds
}

/// <summary>What sorting liquids quickly gives.</summary>
[Table("WaterSortingRewardTemplate")]
public sealed class TplWaterSortingReward : WithRewards
{
    public string id = "", libId = "";
    public int maxSpentTime; // in percent of the time that the game has
}

/// <summary>A game of stacking cakes.</summary>
[Table("FlyingCakeTemplate")]
public sealed class TplFlyingCake
{
    public string id = "", costItemId = "";
    public int costItemNum;
    public float stackRatio; // how far off a cake may land, in percent of its width
    public float stackPrefectRatio; // the same for a perfect landing
    public string rankItemId = ""; // what the game gives at its end, scoreRatio of it for each point
    public float scoreRatio;
    public int[] targetPoints = []; // with targetRewardIds: what the points of all games together bring, from RewardLibTemplate
    public string[] targetRewardIds = [];
    public string loopId = "";
    public int loopPoint; // after the last target, loopId comes again every time this many points are added
    public string[] itemList = []; // what helps in the game
}

/// <summary>A tool for felling trees.</summary>
[Table("LumberToolTemplate")]
public sealed class TplLumberTool
{
    public string id = "";
    public string costId = ""; // the item that it is
    public int costNum; // how many are used up; 0: it can be used again and again
    public int staminaCost;
    public int[] barSeg = []; // where the parts of the bar end, in percent; dmgSeg and colSeg hold their damage and colours
    public int[] dmgSeg = [], colSeg = [];
    public int mineType; // how it looks to work with it, QMConfig.MINE_TYPE_…
    public string stopBtnText = ""; // instead of the usual words
}

/// <summary>A picture in which things are hidden.</summary>
[Table("MagnifierTemplate")]
public sealed class TplMagnifier
{
    public string id = "", title = "";
    public string prefab = ""; // its picture
    public string[] itemIds = []; // what is hidden in it, in the order of the window's places
}

/// <summary>Something to find in a picture.</summary>
[Table("MagnifierItemTemplate")]
public sealed class TplMagnifierItem
{
    public string id = "", nameId = "", desc = "", finishSound = "";
}

/// <summary>A draw for a building.</summary>
[Table("TurkeyDrawTemplate")]
public sealed class TplTurkeyDraw
{
    public string id = "", nameId = "";
    public string resName = ""; // the template of the thing to paint
    public string rewardId = ""; // the building
}

/// <summary>A game of hitting moles.</summary>
[Table("WhackAMoleTemplate")]
public sealed class TplWhackAMole
{
    public string id = "";
    public int gameBuildingId; // where it begins; placeholderId stands there once the prize is taken
    public string placeholderId = "";
    public int timer; // seconds that it lasts
    public int upperLimit; // how many moles may be out when one more comes

    // The kinds of moles, numbered from 1: what a hit is worth, how many come, and for how many seconds each.
    public int[] moleIds = [], scoreNums = [], count = [], duration = [];

    public int[] winScores = []; // with chestRewardIds: the chest for each score
    public string[] chestRewardIds = [];
    public string defaultChestId = ""; // the chest that waits there at first
    public string[] scoreIcon = [], tutorialImage = [];
    public string mapId = "", scoreBoardId = ""; // for people: the key and the map say the same
}
