namespace Town;

/// <summary>A task of the main line or of a map.</summary>
[Table("TaskMainTemplate")]
public sealed class TplTaskMain : WithRewards
{
    public string
        id = "", name = "", nameId = "", desc = "", ownerMapId = "", logic = "", unlockNewMapId = "", npcId = "", taskLockDesc = "";
    public string relatedMapId = ""; // the map whose entry level selects the reward
    public int mapType, isTaskLine, sort = -1;
    public string[] subTaskList = [], ownerMapIds = [];
    public string[] condition = []; // the task before it in its line, then others that must be done
    public int[] goPos = [];

    /// <summary>The maps that own the task.</summary>
    public string[] OwnerMapIds => ownerMapIds.Length > 0 ? ownerMapIds : ownerMapId == "" ? [] : [ownerMapId];

    public bool is_main_task => OwnerMapIds.Length == 0;
}

/// <summary>Rewards of a task that depend on how far the player has come. Its key is the task x 10 + the band.</summary>
[Table("TaskMainDynamicTemplate")]
public sealed class TplTaskMainDynamic : WithRewards
{
    public string id = "", taskId = "", index = "";
}

/// <summary>One goal of a task.</summary>
[Table("TaskSubTemplate")]
public sealed class TplTaskSub
{
    public string id = "", name = "", desc = "", logic = "", goMapId = "";
    public int count, speedCost, targetType, showGo, goInFog, goFogFirst, goMultiTargets, group;
    public string[] targetIds = [], targetMapIds = [], goLogic = [], icon = [], icon2 = [];
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];
}

/// <summary>Goals of a map that give points, and the chests these points open.</summary>
[Table("TaskScoreTemplate")]
public sealed class TplTaskScore : WithRewards
{
    public string id = "", ownerMapId = "", nameId = "";
    public string[] subTaskList = [], rightBgIcon = [], downBgIcon = [], boxIcon = [], boxOpenIcon = [];
    public int[] finishAddPoints = [], rewardPoints = [], rewardPointPageCount = [];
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
    public string id = "", desc = "", logic = "", goMapId = "";
    public int count, targetType, showGo, goInFog, goFogFirst, goMultiTargets;
    public string[] targetIds = [], targetMapIds = [], goLogic = [], icon = [];
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];
}

/// <summary>Ties a map object to the task that explains it.</summary>
[Table("TaskManualTemplate")]
public sealed class TplTaskManual
{
    public string id = "", resId = "", taskMainId = "";
    public int resType;
}

/// <summary>A task for one day.</summary>
[Table("DailyTaskTemplate")]
public sealed class TplDailyTask
{
    public string id = "", buildingId = "", logic = "", goLogicId = "", desc = "", descParam1 = "", descParam2 = "";
    public int isSpecial, unlockLevel, lockLevel, weight, count, targetType;
    public string[] targetIds = [], icon = [], rewardIds = [];
    public int[] rewardTypes = [], rewardNumsMin = [], rewardNumsMax = [];
}

/// <summary>Where a "go" button leads.</summary>
[Table("GoLogicTemplate")]
public sealed class TplGoLogic
{
    public string id = "", desc = "", goLogic = "", goMapId = "";
    public int goInFog, goFogFirst, goMultiTargets;
    public int[] itemNums = [], wayPoints = [], wayPointStartIndexes = [];
}
