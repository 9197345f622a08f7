namespace Town;

/// <summary>A maze: its first map, its libraries and its task.</summary>
[Table("MazeTemplate")]
public sealed class TplMaze
{
    public string id = "", firstMapId = "", mapLibId = "", specialMapLibId = "", goodsLibId = "", taskId = "";
}

/// <summary>Something that a maze's shop may offer.</summary>
[Table("MazeGoodsLibTemplate")]
public sealed class TplMazeGoodsLib : WithRewards
{
    public string id = "", libId = "";
    public int costNum, weight;
}

/// <summary>An item that exists in mazes only and turns into something else afterwards.</summary>
[Table("MazeExclusiveItemTemplate")]
public sealed class TplMazeExclusiveItem
{
    public string itemId = "", rewardId = "";
    public int rewardType;
    public float rewardNum;
}

/// <summary>The task of a maze.</summary>
[Table("TaskMazeTemplate")]
public sealed class TplTaskMaze : WithRewards
{
    public string id = "", nameId = "", desc = "", rewardDesc = "";
    public string[] subTaskList = [], icon = [];
}

/// <summary>One goal of a maze's task.</summary>
[Table("TaskMazeSubTemplate")]
public sealed class TplTaskMazeSub : WithRewards
{
    public string id = "", desc = "", goLogicId = "", logic = "";
    public int count, targetType;
    public string[] icon = [], targetIds = [];
}

/// <summary>A game of drawing figures in one stroke.</summary>
[Table("OneStrokeTemplate")]
public sealed class TplOneStroke
{
    public string id = "", rewardLibId = "", NPCId = "";
    public string[] layouts = [];
}

/// <summary>A figure to be drawn in one stroke, on its grid.</summary>
[Table("OneStrokeLayoutTemplate")]
public sealed class TplOneStrokeLayout
{
    public string id = "";
    public int lines, rows;
    public int[] grid = []; // above 0 a cell of the figure, 1 where it starts

    public int steps => grid.Count(static cell => cell > 0);
}

/// <summary>What a number of drawn figures gives.</summary>
[Table("OneStrokeRewardTemplate")]
public sealed class TplOneStrokeReward : WithRewards
{
    public string id = "", libId = "";
    public int condition;
}

/// <summary>A game of sorting liquids.</summary>
[Table("WaterSortingTemplate")]
public sealed class TplWaterSorting
{
    public string id = "";
    public int minVials, maxVials, taskRewardId, taskRewardTriggerNum;
    public string[] costIds = [];
    public string[] levelLibId = []; // with levelNums: how many levels come from each library
    public int[] levelNums = [], costNums = [];
}

/// <summary>A level of the game of sorting liquids.</summary>
[Table("WaterSortingLevelTemplate")]
public sealed class TplWaterSortingLevel
{
    public string id = "", libId = "", rewardLibId = "";
    public int maxVials, minColorNum, maxColorNum, minLiquidNum, maxLiquidNum, emptyVialNum, gameTime;
}

/// <summary>What sorting liquids quickly gives.</summary>
[Table("WaterSortingRewardTemplate")]
public sealed class TplWaterSortingReward : WithRewards
{
    public string id = "", libId = "";
    public int maxSpentTime;
}

/// <summary>A game of stacking cakes.</summary>
[Table("FlyingCakeTemplate")]
public sealed class TplFlyingCake
{
    public string id = "", costItemId = "", rankItemId = "", loopId = "";
    public int costItemNum;
    public int loopPoint; // after the last target, loopId comes again every time this many points are added
    public float scoreRatio;
    public float stackRatio; // how far off a cake may land, in percent of its width
    public float stackPrefectRatio; // the same for a perfect landing
    public string[] itemList = [], targetRewardIds = [];
    public int[] targetPoints = [];
}

/// <summary>A tool for felling trees.</summary>
[Table("LumberToolTemplate")]
public sealed class TplLumberTool
{
    public string id = "", costId = "", stopBtnText = "";
    public int staminaCost, mineType;
    public int costNum; // how many are used up; 0: it can be used again and again
    public int[] dmgSeg = [], colSeg = [];
    public int[] barSeg = []; // where the parts of the bar end, in per cent; dmgSeg and colSeg hold their damage and colours
}

/// <summary>A picture in which things are hidden.</summary>
[Table("MagnifierTemplate")]
public sealed class TplMagnifier
{
    public string id = "", title = "", prefab = "";
    public string[] itemIds = [];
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
    public string id = "", nameId = "", resName = "", rewardId = "";
}

/// <summary>A game of hitting moles.</summary>
[Table("WhackAMoleTemplate")]
public sealed class TplWhackAMole
{
    public string id = "", mapId = "", scoreBoardId = "", placeholderId = "", defaultChestId = "";
    public int gameBuildingId, upperLimit, timer;
    public string[] scoreIcon = [], tutorialImage = [], chestRewardIds = [];
    public int[] moleIds = [], scoreNums = [], count = [], duration = [], winScores = [];
}
