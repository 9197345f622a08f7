namespace Town;

/// <summary>A maze: its first map, its libraries and its task.</summary>
[Table("MazeTemplate")]
public sealed class TplMaze
{
    public string id = "", firstMapId = "";
    /// <summary>What its shop may offer, from MazeGoodsLibTemplate.</summary>
    public string goodsLibId = "";
    /// <summary>From TaskMazeTemplate.</summary>
    public string taskId = "";
    /// <summary>Free: nobody reads them.</summary>
    public string mapLibId = "", specialMapLibId = "";
}

/// <summary>Something that a maze's shop may offer.</summary>
[Table("MazeGoodsLibTemplate")]
public sealed class TplMazeGoodsLib : WithRewards
{
    public string id = "", libId = "";
    /// <summary>In the maze's own money.</summary>
    public int costNum;
    public int weight;
}

/// <summary>An item that exists in mazes only and turns into something else afterwards.</summary>
[Table("MazeExclusiveItemTemplate")]
public sealed class TplMazeExclusiveItem
{
    public string itemId = "", rewardId = "";
    /// <summary>QMConfig.MAPITEM_TYPE_…</summary>
    public int rewardType;
    /// <summary>For each, such as 0.1.</summary>
    public float rewardNum;
}

/// <summary>The task of a maze.</summary>
[Table("TaskMazeTemplate")]
public sealed class TplTaskMaze : WithRewards
{
    public string id = "", desc = "", rewardDesc = "";
    /// <summary>Free: nobody reads it.</summary>
    public string nameId = "";
    public string[] subTaskList = [], icon = [];
}

/// <summary>One goal of a maze's task.</summary>
[Table("TaskMazeSubTemplate")]
public sealed class TplTaskMazeSub : WithRewards
{
    public string id = "", desc = "", goLogicId = "";
    /// <summary>A word from Deeds in server/core.</summary>
    public string logic = "";
    /// <summary>What counts; empty: everything of that kind.</summary>
    public string[] targetIds = [];
    public int count;
    /// <summary>Free: nobody reads it.</summary>
    public int targetType;
    public string[] icon = [];
}

/// <summary>A game of drawing figures in one stroke.</summary>
[Table("OneStrokeTemplate")]
public sealed class TplOneStroke
{
    public string id = "", rewardLibId = "";
    /// <summary>Who follows the line.</summary>
    public string NPCId = "";
    /// <summary>The figures, in order.</summary>
    public string[] layouts = [];
}

/// <summary>A figure to be drawn in one stroke, on its grid.</summary>
[Table("OneStrokeLayoutTemplate")]
public sealed class TplOneStrokeLayout
{
    public string id = "";
    /// <summary>How many cells it is high.</summary>
    public int lines;
    /// <summary>How many cells it is wide.</summary>
    public int rows;
    /// <summary>Line by line: the steps of a solution, from 1 on, and below 0 what stands in the way.</summary>
    public int[] grid = [];

    public int steps => grid.Count(static cell => cell > 0);
}

/// <summary>What a number of drawn figures gives.</summary>
[Table("OneStrokeRewardTemplate")]
public sealed class TplOneStrokeReward : WithRewards
{
    public string id = "", libId = "";
    /// <summary>How many figures must be drawn.</summary>
    public int condition;
}

/// <summary>A game of sorting liquids.</summary>
[Table("WaterSortingTemplate")]
public sealed class TplWaterSorting
{
    public string id = "";
    /// <summary>At least so many vials in all.</summary>
    public int minVials;
    /// <summary>At most so many vials that aren't empty.</summary>
    public int maxVials;
    public string[] costIds = [];
    public int[] costNums = [];
    /// <summary>With levelNums: how many levels come from each library.</summary>
    public string[] levelLibId = [];
    public int[] levelNums = [];
    /// <summary>One more reward.</summary>
    public int taskRewardId;
    /// <summary>After how many games that reward comes again.</summary>
    public int taskRewardTriggerNum;
}

/// <summary>A level of the game of sorting liquids.</summary>
[Table("WaterSortingLevelTemplate")]
public sealed class TplWaterSortingLevel
{
    public string id = "", libId = "", rewardLibId = "";
    public int minColorNum, maxColorNum;
    /// <summary>How many vials the liquids would fill.</summary>
    public int minLiquidNum, maxLiquidNum;
    /// <summary>At most so many vials in all.</summary>
    public int maxVials;
    /// <summary>How many of the vials are empty.</summary>
    public int emptyVialNum;
    /// <summary>In seconds.</summary>
    public int gameTime;
}

/// <summary>What sorting liquids quickly gives.</summary>
[Table("WaterSortingRewardTemplate")]
public sealed class TplWaterSortingReward : WithRewards
{
    public string id = "", libId = "";
    /// <summary>In percent of the time that the game has.</summary>
    public int maxSpentTime;
}

/// <summary>A game of stacking cakes.</summary>
[Table("FlyingCakeTemplate")]
public sealed class TplFlyingCake
{
    public string id = "", costItemId = "";
    public int costItemNum;
    /// <summary>How far off a cake may land, in percent of its width.</summary>
    public float stackRatio;
    /// <summary>The same as stackRatio, for a perfect landing.</summary>
    public float stackPrefectRatio;
    /// <summary>What the game gives at its end, scoreRatio of it for each point.</summary>
    public string rankItemId = "";
    public float scoreRatio;
    /// <summary>With targetRewardIds: what the points of all games together bring, from RewardLibTemplate.</summary>
    public int[] targetPoints = [];
    public string[] targetRewardIds = [];
    public string loopId = "";
    /// <summary>After the last target, loopId comes again every time this many points are added.</summary>
    public int loopPoint;
    /// <summary>What helps in the game.</summary>
    public string[] itemList = [];
}

/// <summary>A tool for felling trees.</summary>
[Table("LumberToolTemplate")]
public sealed class TplLumberTool
{
    public string id = "";
    /// <summary>The item that it is.</summary>
    public string costId = "";
    /// <summary>How many are used up; 0: it can be used again and again.</summary>
    public int costNum;
    public int staminaCost;
    /// <summary>Where the parts of the bar end, in percent; dmgSeg and colSeg hold their damage and colours.</summary>
    public int[] barSeg = [];
    public int[] dmgSeg = [], colSeg = [];
    /// <summary>How it looks to work with it, QMConfig.MINE_TYPE_…</summary>
    public int mineType;
    /// <summary>Instead of the usual words.</summary>
    public string stopBtnText = "";
}

/// <summary>A picture in which things are hidden.</summary>
[Table("MagnifierTemplate")]
public sealed class TplMagnifier
{
    public string id = "", title = "";
    /// <summary>Its picture.</summary>
    public string prefab = "";
    /// <summary>What is hidden in it, in the order of the window's places.</summary>
    public string[] itemIds = [];
}

/// <summary>Something to find in a picture.</summary>
[Table("MagnifierItemTemplate")]
public sealed class TplMagnifierItem
{
    public string id = "", nameId = "", desc = "", finishSound = "";
}

/// <summary>Something to paint in the painting game (a kite), and the building that it becomes.</summary>
[Table("TurkeyDrawTemplate")]
public sealed class TplTurkeyDraw
{
    public string id = "", nameId = "";
    /// <summary>The template of the thing to paint.</summary>
    public string resName = "";
    /// <summary>The building.</summary>
    public string rewardId = "";
}

/// <summary>A game of hitting moles.</summary>
[Table("WhackAMoleTemplate")]
public sealed class TplWhackAMole
{
    public string id = "";
    /// <summary>Where it begins; placeholderId stands there once the prize is taken.</summary>
    public int gameBuildingId;
    public string placeholderId = "";
    /// <summary>Seconds that it lasts.</summary>
    public int timer;
    /// <summary>How many moles may be out when one more comes.</summary>
    public int upperLimit;

    /// <summary>The kinds of moles, numbered from 1.</summary>
    public int[] moleIds = [];
    /// <summary>What a hit is worth, for each kind of mole.</summary>
    public int[] scoreNums = [];
    /// <summary>How many moles of each kind come.</summary>
    public int[] count = [];
    /// <summary>For how many seconds each mole comes, by its kind.</summary>
    public int[] duration = [];

    /// <summary>With chestRewardIds: the chest for each score.</summary>
    public int[] winScores = [];
    public string[] chestRewardIds = [];
    /// <summary>The chest that waits there at first.</summary>
    public string defaultChestId = "";
    public string[] scoreIcon = [], tutorialImage = [];
    /// <summary>For people: the key and the map say the same.</summary>
    public string mapId = "", scoreBoardId = "";
}
