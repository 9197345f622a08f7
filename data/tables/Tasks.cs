namespace Town;

/// <summary>A task of the main line or of a map.</summary>
[Table("TaskMainTemplate")]
public sealed class TplTaskMain : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "", npcId = "";
    public string[] subTaskList = [];
    public int sort = -1;

    /// <summary>The task before it in its line, then others that must be done.</summary>
    public string[] condition = [];
    /// <summary>"claimTaskReward" if there is a condition.</summary>
    public string logic = "";
    /// <summary>QMConfig.MAP_TYPE_…; tasks of rifts only come with their events.</summary>
    public int mapType;
    /// <summary>The event maps to which it belongs; empty for the main line and for rifts.</summary>
    public string[] ownerMapIds = [];
    /// <summary>The same as ownerMapIds, for a single map; no row has it.</summary>
    public string ownerMapId = "";
    /// <summary>The map whose entry level selects the reward.</summary>
    public string relatedMapId = "";
    /// <summary>0: while it's open, players can't go on from relatedMapId.</summary>
    public int isTaskLine;
    /// <summary>The map that opens when it's done.</summary>
    public string unlockNewMapId = "";

    /// <summary>What things say that the task keeps locked; no row has it.</summary>
    public string taskLockDesc = "";
    /// <summary>The place to which locked things lead: map, x and y; no row has it.</summary>
    public int[] goPos = [];

    /// <summary>The maps that own the task.</summary>
    public string[] OwnerMapIds => ownerMapIds.Length > 0 ? ownerMapIds : ownerMapId == "" ? [] : [ownerMapId];

    public bool is_main_task => OwnerMapIds.Length == 0;
}

/// <summary>Rewards of a task that depend on how far the player has come. Its key is the task x 10 + the band.</summary>
[Table("TaskMainDynamicTemplate")]
public sealed class TplTaskMainDynamic : WithRewards
{
    public string id = "";
    /// <summary>For people: the key says the same.</summary>
    public string taskId = "", index = "";
}

/// <summary>One goal of a task.</summary>
[Table("TaskSubTemplate")]
public sealed class TplTaskSub
{
    public string id = "", name = "", desc = "";
    /// <summary>What has to be done, a word from Deeds in server/core.</summary>
    public string logic = "";
    /// <summary>With what and where; empty: with anything, anywhere.</summary>
    public string[] targetIds = [], targetMapIds = [];
    public int count;
    /// <summary>QMConfig.MAPITEM_TYPE_… of the targets; no row has it.</summary>
    public int targetType;
    /// <summary>Gems for each one that is missing; 0: it can't be bought.</summary>
    public int speedCost;
    /// <summary>Goals of a map with the same number are shown together.</summary>
    public int group;
    public string[] icon = [];
    /// <summary>A second picture; no row has it.</summary>
    public string[] icon2 = [];

    // The button that leads there, as in GoLogicTemplate.
    /// <summary>0: there is no button that leads there.</summary>
    public int showGo;
    /// <summary>Only the first word counts.</summary>
    public string[] goLogic = [];
    public string goMapId = "";
    public int goInFog, goFogFirst, goMultiTargets;
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];
}

/// <summary>Goals of a map that give points, and the chests these points open.</summary>
[Table("TaskScoreTemplate")]
public sealed class TplTaskScore : WithRewards
{
    public string id = "", ownerMapId = "", nameId = "";
    /// <summary>From TaskSubTemplate.</summary>
    public string[] subTaskList = [];
    /// <summary>The points for each of subTaskList.</summary>
    public int[] finishAddPoints = [];
    /// <summary>When each chest opens; rewardIds name what is in it, from RewardLibTemplate.</summary>
    public int[] rewardPoints = [];
    /// <summary>The number of the last chest on each page.</summary>
    public int[] rewardPointPageCount = [];
    public string[] boxIcon = [], boxOpenIcon = [];
    /// <summary>The ground of its window; no row has them.</summary>
    public string[] rightBgIcon = [], downBgIcon = [];
}

/// <summary>The task of a map.</summary>
[Table("TaskMapTemplate")]
public sealed class TplTaskMap : WithRewards
{
    public string id = "", nameId = "", desc = "";
    public string[] subTaskList = [];
}

/// <summary>One goal of a map's task.</summary>
[Table("TaskMapSubTemplate")]
public sealed class TplTaskMapSub : WithRewards
{
    /// <summary>As in TaskSubTemplate.</summary>
    public string id = "", desc = "", logic = "", goMapId = "";
    /// <summary>As in TaskSubTemplate.</summary>
    public int count, showGo, goInFog, goFogFirst, goMultiTargets;
    /// <summary>As in TaskSubTemplate.</summary>
    public string[] targetIds = [], targetMapIds = [], goLogic = [], icon = [];
    /// <summary>As in TaskSubTemplate.</summary>
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];

    /// <summary>Free: nobody reads it.</summary>
    public int targetType;
}

/// <summary>A task that somebody or something on a map offers. Its key is <see cref="resId"/> x 100 + <see cref="resType"/>.</summary>
[Table("TaskManualTemplate")]
public sealed class TplTaskManual
{
    public string id = "", taskMainId = "";
    /// <summary>Who offers it, from NPCTemplate, or which building.</summary>
    public string resId = "";
    /// <summary>For people: the key says the same.</summary>
    public int resType;
}

/// <summary>A task for one day.</summary>
[Table("DailyTaskTemplate")]
public sealed class TplDailyTask
{
    public string id = "", goLogicId = "", desc = "";
    /// <summary>What has to be done, a word from Deeds in server/core.</summary>
    public string logic = "";
    /// <summary>With what; empty: with anything.</summary>
    public string[] targetIds = [];
    public int count;
    /// <summary>Only players who have this building are asked.</summary>
    public string buildingId = "";
    public int unlockLevel;
    /// <summary>1: for every third place of the list.</summary>
    public int isSpecial;
    public int weight;
    public string[] icon = [];

    public string[] rewardIds = [];
    public int[] rewardTypes = [];
    /// <summary>Between min and max of each reward. Gold and experience are given in percent of what an order of the player's level
    /// brings.</summary>
    public int[] rewardNumsMin = [], rewardNumsMax = [];

    /// <summary>From this level on it doesn't come any more; no row has it.</summary>
    public int lockLevel;
    /// <summary>Texts that are put into desc; no row has them.</summary>
    public string descParam1 = "", descParam2 = "";
    /// <summary>Free: nobody reads it.</summary>
    public int targetType;
}

/// <summary>Where a "go" button leads.</summary>
[Table("GoLogicTemplate")]
public sealed class TplGoLogic
{
    public string id = "";
    /// <summary>QMConfig.GO_LOGIC_…</summary>
    public string goLogic = "";
    /// <summary>What to look for: ids, or x and y of a cell; TaskDataManager.Commands shows it for each goLogic.</summary>
    public int[] itemNums = [];
    /// <summary>The map to which the player has to go first.</summary>
    public string goMapId = "";
    /// <summary>1: finds what is under fog, too.</summary>
    public int goInFog;
    /// <summary>1: finds what is under fog first; no row has it.</summary>
    public int goFogFirst;
    /// <summary>1: points at everything that it finds.</summary>
    public int goMultiTargets;
    /// <summary>X, y, x, y, and so on: marks on the way, as far as it lies under fog.</summary>
    public int[] wayPoints = [];
    /// <summary>The marks with which other ways begin, counted from 0; no row has them.</summary>
    public int[] wayPointStartIndexes = [];
    /// <summary>Free: nobody reads it.</summary>
    public string desc = "";
}
