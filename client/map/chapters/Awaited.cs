/*
 * Answers the map code with fixed values: null, zero, false, empty collections and methods without
 * a body. GotoMapID is the one method that does work: a tapped portal calls it, it opens
 * ChapterView, and once that is open the view's GotoMap gets the current chapter and the wanted
 * map. The callers' null, zero and status checks decide what these answers lead to on the screen.
 */
namespace Town;

// What maps ask of features that are still being written. Whoever writes the real one deletes its line here.

/// <summary>The page of the yawns.</summary>
public sealed class ChapterPageRift : Component
{
    public void OnPageShow() { }

    public void OnPageHide() { }

    public void RefreshByGarden() { }
}

/// <summary>The level of the adventurer.</summary>
public sealed class AdventureView : LayoutBase
{
    /// <summary>
    /// ChapterView hands this method itself to OnTap, so it has to stay static and callable without
    /// arguments.
    /// </summary>
    public static void Show() { }
}

public partial class ModuleAchievement
{
    /// <summary>
    /// The value is the constant's own name. ChapterView listens under this constant, so whoever
    /// raises the event has to use it too.
    /// </summary>
    public const string EVENT_ADVENTURER_UPDATE = nameof(EVENT_ADVENTURER_UPDATE);

    /// <summary>
    /// Never null, so RefreshAdventureData reads level and exp unchecked. Each call makes a new
    /// object: what is written to one is not seen in the next.
    /// </summary>
    public AdventurerLevelData GetAdvLevelData() => new();

    public bool GetHasAdvReward() => false;
}

public partial class ModuleActivity
{
    public const string EVENT_ACTIVITY_UPDATE = nameof(EVENT_ACTIVITY_UPDATE);

    /// <summary>Event maps that are announced.</summary>
    public List<int>? GetNotOpenMapID() => null;
}

public partial class ModuleGuildMine
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE);

    /// <summary>
    /// Zero stands for no entry; ChapterView.EventMaps then adds no button for it.
    /// </summary>
    public int GetGuildMineEntryMapId() => 0;

    public RespGuildMineBaseData? GetBaseData() => null;

    public RespGuildMineMapInfo? GetMapInfo() => null;

    public string? GetMapIdByStageId(string stageId) => null;

    public int GetMaxSpiritual() => 0;

    public float GetAwakeDebuff() => 1;
}

public partial class ModuleMaze
{
    public int GetStatus() => 0;

    /// <summary>
    /// EventMaps adds the maze only if this has at least one character and GetStatus is RUNNING.
    /// </summary>
    public string GetMapId() => "";

    public string GetActName() => "";

    public RespCommon.OperationScheduleData? GetScheduleInfo() => null;

    public void EnterMap() { }

    /// <summary>
    /// Both dictionaries are new and empty although the result is false, so a caller may go through
    /// them without a null check.
    /// </summary>
    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        (dictFrom, dictNum) = ([], []);
        return false;
    }

    public List<RespCommon.ItemInfo>? GetExclusiveItems() => null;

    /// <summary>
    /// The task is already complete, so an await on it goes on without a pause.
    /// </summary>
    public Task<bool> GetMazeExclusiveItemReward() => Task.FromResult(false);
}

public partial class ModuleRift
{
    /// <summary>
    /// No int is greater than this, so a test for a level above the limit never succeeds.
    /// </summary>
    public static int limitLevel => int.MaxValue;

    public bool isEntryBuild => false;

    public void HideEntryHud() { }

    public bool NeedShowGardenRewardTips() => false;

    public bool GetExclusiveShowData(out Dictionary<string, List<string>> dictFrom, out Dictionary<string, int> dictNum)
    {
        (dictFrom, dictNum) = ([], []);
        return false;
    }

    public bool HasExclusiveRewards() => false;

    public void GetExclusiveRewards() { }
}

public partial class ModuleGarden
{
    public const string EVENT_GARDEN_BASE_UPDATE = nameof(EVENT_GARDEN_BASE_UPDATE);

    public RespGarden.BaseData? GetBaseData() => null;

    public Task<bool> GetGardenBaseData() => Task.FromResult(true);

    public RespGarden.PlantData? GetPlantDataByField(string fieldId) => null;
}

public partial class ModuleGuild
{
    public bool IsOpened() => false;

    public bool IsJoined() => false;
}

public partial class ModuleUnionBuild
{
    public int lastShowActTime;

    public string GetCurrentUnionBuildId() => "";

    public RespCommon.OperationScheduleData? GetSecondScheculeInfo() => null;

    public bool IsRewardsAvaiable(string buildingId) => false;
}

public partial class ModuleSlot
{
    public TplSlotMachine? GetActiveTpl() => null;

    public string[] GetBuildingResNames(string buildingId) => [];
}

public partial class TaskDataManager
{
    /// <summary>Opens the chapter window at a map.</summary>
    public void GotoMapID(int mapId) => ChapterView.Show(view => view.GotoMap(MapChapterDataManager.Instance.GetCurChapterID(), mapId, autoHide: true));

    /// <summary>No task holds the player on a map. Else the one that does.</summary>
    public bool IsMapCanEnter(int mapId, out int taskId)
    {
        // An out parameter must be set on every way out; 0 goes with true, as no task is named.
        taskId = 0;
        return true;
    }

    /// <summary>Whether an item is on offer, and the way there.</summary>
    public bool GotoLevelPayment(int itemId, bool go) => false;
}

/// <summary>Sells hush.</summary>
public sealed class BuySpritualView : LayoutBase
{
    public static void Show() { }
}
