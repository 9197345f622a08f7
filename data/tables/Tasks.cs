namespace Town;

/// <summary>A task of the main line or of a map.</summary>
[Table("TaskMainTemplate")]
public sealed class TplTaskMain : WithRewards
{
    public string id = "", name = "", nameId = "", desc = "", npcId = "";
    public string[] subTaskList = [];
    public int sort = -1;

    public string[] condition = []; // the task before it in its line, then others that must be done
    public string logic = ""; // "claimTaskReward" if there is a condition
    public int mapType; // QMConfig.MAP_TYPE_…; tasks of rifts only come with their events
    public string[] ownerMapIds = []; // the event maps to which it belongs; empty for the main line and for rifts
    public string ownerMapId = ""; // the same for a single map; no row has it
    public string relatedMapId = ""; // the map whose entry level selects the reward
    public int isTaskLine; // 0: while it's open, players can't go on from relatedMapId
    public string unlockNewMapId = ""; // the map that opens when it's done

    // No row has these: what things say that the task keeps locked, and the place to which they then lead: map, x and y.
    public string taskLockDesc = "";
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
    public string taskId = "", index = ""; // for people: the key says the same
}

/// <summary>One goal of a task.</summary>
[Table("TaskSubTemplate")]
public sealed class TplTaskSub
{
    public string id = "", name = "", desc = "";
    public string logic = ""; // what has to be done, a word from Deeds in server/core
    public string[] targetIds = [], targetMapIds = []; // with what and where; empty: with anything, anywhere
    public int count;
    public int targetType; // QMConfig.MAPITEM_TYPE_… of the targets; no row has it
    public int speedCost; // gems for each one that is missing; 0: it can't be bought
    public int group; // goals of a map with the same number are shown together
    public string[] icon = [];
    public string[] icon2 = []; // a second picture; no row has it

    // The button that leads there, as in GoLogicTemplate.
    public int showGo; // 0: there is none
    public string[] goLogic = []; // only the first word counts
    public string goMapId = "";
    public int goInFog, goFogFirst, goMultiTargets;
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];
}

/// <summary>Goals of a map that give points, and the chests these points open.</summary>
[Table("TaskScoreTemplate")]
public sealed class TplTaskScore : WithRewards
{
    public string id = "", ownerMapId = "", nameId = "";
    public string[] subTaskList = []; // from TaskSubTemplate
    public int[] finishAddPoints = []; // the points for each of them
    public int[] rewardPoints = []; // when each chest opens; rewardIds name what is in it, from RewardLibTemplate
    public int[] rewardPointPageCount = []; // the number of the last chest on each page
    public string[] boxIcon = [], boxOpenIcon = [];
    public string[] rightBgIcon = [], downBgIcon = []; // the ground of its window; no row has them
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
    // As in TaskSubTemplate.
    public string id = "", desc = "", logic = "", goMapId = "";
    public int count, showGo, goInFog, goFogFirst, goMultiTargets;
    public string[] targetIds = [], targetMapIds = [], goLogic = [], icon = [];
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];

    public int targetType; // free: nobody reads it
}

/// <summary>A task that somebody or something on a map offers. Its key is <see cref="resId"/> x 100 + <see cref="resType"/>.</summary>
[Table("TaskManualTemplate")]
public sealed class TplTaskManual
{
    public string id = "", taskMainId = "";
    public string resId = ""; // who offers it, from NPCTemplate, or which building
    public int resType; // for people: the key says the same
}

/// <summary>A task for one day.</summary>
[Table("DailyTaskTemplate")]
public sealed class TplDailyTask
{
    public string id = "", goLogicId = "", desc = "";
    public string logic = ""; // what has to be done, a word from Deeds in server/core
    public string[] targetIds = []; // with what; empty: with anything
    public int count;
    public string buildingId = ""; // only players who have this building are asked
    public int unlockLevel;
    public int isSpecial; // 1: for every third place of the list
    public int weight;
    public string[] icon = [];

    // Between min and max of each reward. Gold and experience are given in percent of what an order of the player's level brings.
    public string[] rewardIds = [];
    public int[] rewardTypes = [], rewardNumsMin = [], rewardNumsMax = [];

    public int lockLevel; // from this level on it doesn't come any more; no row has it
    public string descParam1 = "", descParam2 = ""; // texts that are put into desc; no row has them
    public int targetType; // free: nobody reads it
}

/// <summary>Where a "go" button leads.</summary>
[Table("GoLogicTemplate")]
public sealed class TplGoLogic
{
    public string id = "";
    public string goLogic = ""; // QMConfig.GO_LOGIC_…
    public int[] itemNums = []; // what to look for: ids, or x and y of a cell; TaskDataManager.Commands shows it for each goLogic
    public string goMapId = ""; // the map to which the player has to go first
    public int goInFog; // 1: finds what is under fog, too
    public int goFogFirst; // 1: finds that first; no row has it
    public int goMultiTargets; // 1: points at everything that it finds
    public int[] wayPoints = []; // x, y, x, y, and so on: marks on the way, as far as it lies under fog
    public int[] wayPointStartIndexes = []; // the marks with which other ways begin, counted from 0; no row has them
    public string desc = ""; // free: nobody reads it
}
