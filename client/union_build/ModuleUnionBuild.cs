namespace Town;

/// <summary>The building that all players put up together: how far it is, what the player has given, and what they get for it.
/// When it ends, the next map opens.</summary>
public sealed partial class ModuleUnionBuild : ModuleBase
{
    public const string
        EVENT_SCORE_CHANGED = nameof(EVENT_SCORE_CHANGED), // building, all points
        EVENT_STAGE_CHANGED = nameof(EVENT_STAGE_CHANGED), // building, stage
        EVENT_SCORE_REWARD = nameof(EVENT_SCORE_REWARD), // building
        _EVENT_PLAY_FINISHED = "EVENT_PLAY_FINISH"; // building, whether it was finished in time

    public const string STAGE_BUNDLE_NAME = "unionbuildres";

    public enum Status { NotOpen, Running, End_Finish, End_Timeout, Rewarded }

    /// <summary>The server's record of each building, in the order in which they became known.</summary>
    readonly OrderedDictionary<string, RespCommon.RespUnionBuildData> _dictUnionBuildData = [];

    /// <summary>By building, whether it was finished in time. The first result that is known counts.</summary>
    readonly OrderedDictionary<string, bool> _dictUnionBuildResult = [];

    /// <summary>By building, the status that the schedule of the next map had last.</summary>
    readonly Dictionary<string, int> _dictScheduleStatus = [];

    /// <summary>What the windows have shown last; -1: nothing yet. They go on from there.</summary>
    public int lastShowProgress = -1, lastShowTotalScore = -1, lastShowActTime = -1;

    /// <summary>The schedule by which the player builds now.</summary>
    string _season = "";

    public override void Init()
    {
        WatchState<RespUpdateUnionBuildData>(_OnUpdateUnionBuildData);
        WatchEvent(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, (_, _) => _OnActivityUpdate());
        RegistListener(EVENT_STAGE_CHANGED, (_, param) => _OnStageChanged((string)param[0]!, (int)param[1]!));
        RegistListener(_EVENT_PLAY_FINISHED, (_, param) => _OnPlayFinished((string)param[0]!, (bool)param[1]!));
    }

    public override void ClearUserCache()
    {
        _dictUnionBuildData.Clear();
        _dictUnionBuildResult.Clear();
        _dictScheduleStatus.Clear();
        lastShowProgress = lastShowTotalScore = lastShowActTime = -1;
        _season = "";
    }

    public override Task<bool> OnGameInit() => _GetUnionBuildBaseData();

    // ---- stages

    static TplUnionBuildStage[]? Stages(string buildId) => moduleTpl.GetUnionBuildStageTpls(buildId);

    public int GetMaxScore(string buildId) => Stages(buildId)?.LastOrDefault()?.score ?? 0;

    public int GetMaxStage(string buildId) => Stages(buildId)?.LastOrDefault()?.stage ?? 0;

    /// <param name="stage">Counted from 1.</param>
    public TplUnionBuildStage? GetUnionBuildStageTpl(string buildId, int stage) => Stages(buildId)?.ElementAtOrDefault(stage - 1);

    /// <summary>The stage that is being built; the first one as long as nothing is known.</summary>
    public TplUnionBuildStage? GetUnionBuildCurrStageTpl(string buildId) =>
        GetUnionBuildInfo(buildId) is { } record
            ? UnionBuilding.StageAt(Stages(buildId), record.totalScore)
            : Stages(buildId)?.FirstOrDefault();

    public int GetUnionBuildStage(string buildId) => GetUnionBuildCurrStageTpl(buildId)?.stage ?? 0;

    /// <summary>How far the building is: ten times the stage, plus the steps within it.</summary>
    public int GetUnionBuildProgress(string buildId) => UnionBuilding.ProgressAt(Stages(buildId), GetUnionBuildTotalScore(buildId));

    public static void ExplainTime() => moduleView.ShowStaticTipsWithId("ui.unionbuild.sooner");

    // ---- records

    public RespCommon.RespUnionBuildData? GetUnionBuildInfo(string buildId) => _dictUnionBuildData.GetValueOrDefault(buildId);

    /// <summary>What the player has given.</summary>
    public int GetUnionBuildScore(string buildId) => GetUnionBuildInfo(buildId)?.score ?? 0;

    /// <summary>What everybody has given.</summary>
    public int GetUnionBuildTotalScore(string buildId) => GetUnionBuildInfo(buildId)?.totalScore ?? 0;

    public Status GetUnionBuildStatus(string buildId) =>
        GetUnionBuildInfo(buildId) is not { } record ? Status.NotOpen
        : record.status > QMConfig.UNION_BUILD_STATUS_FINISHED ? Status.Rewarded
        : !_dictUnionBuildResult.TryGetValue(buildId, out bool isFinished) ? Status.Running
        : isFinished ? Status.End_Finish : Status.End_Timeout;

    public bool IsGetStageReward(string buildId, int stage) => GetUnionBuildInfo(buildId)?.rewardList?.Contains(stage) == true;

    /// <summary>Whether the player has helped and the chest of a stage waits for them. The first stage has none.</summary>
    public bool IsRewardsAvaiable(string buildId) =>
        GetUnionBuildInfo(buildId) is { score: > 0, rewardList: { } taken }
        && Enumerable.Range(2, Math.Max(0, GetUnionBuildStage(buildId) - 1)).Any(stage => !taken.Contains(stage));

    /// <summary>Whether building is over and the prize for the player's place waits.</summary>
    public bool HasRankReward(string buildId) =>
        GetUnionBuildScore(buildId) > 0 && GetUnionBuildStatus(buildId) is (Status.End_Finish or Status.End_Timeout);

    /// <summary>Whether the player has something that can be built in.</summary>
    public bool IsItemsAvaiable(string buildId) =>
        GetUnionBuildStatus(buildId) == Status.Running
        && moduleTpl.GetMapBuildingTpl(buildId)?.meltFrom.Any(static id => moduleItem.GetItemCount(id) > 0) == true;

    /// <summary>A building on this map with something to collect; 0 when there is none.</summary>
    public int GetRewardableBuildGid()
    {
        foreach (string building in _dictUnionBuildData.Keys)
            if (IsRewardsAvaiable(building)
                    && MapManager.Instance.GetObjectDataByResourceID(building.ToInt(), find_in_fog: true) is { } found)
                return found.id;
        return 0;
    }

    // ---- when

    static IEnumerable<RespCommon.OperationScheduleData> MapSchedules =>
        moduleActivity.GetActivityInfoList(includeNotShow: true)
            .Where(static schedule => schedule.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_OPERATEMAP);

    static string BuildingOf(RespCommon.OperationScheduleData schedule) => schedule.actTpl?.unionBuildingId ?? "";

    public RespCommon.OperationScheduleData? GetFirstScheduleInfo(string buildId) =>
        MapSchedules.FirstOrDefault(schedule => BuildingOf(schedule) == buildId);

    /// <summary>What is built now; empty when nothing is.</summary>
    public string GetCurrentUnionBuildId() => MapSchedules.Select(BuildingOf).FirstOrDefault(static building => building != "") ?? "";

    /// <summary>The schedule of the map that opens when building ends.</summary>
    public RespCommon.OperationScheduleData? GetSecondScheculeInfo(string buildId) =>
        Stages(buildId)?.Select(static stage => stage.achTplIds).FirstOrDefault(static acts => acts is not [])
            ?.Select(static act => moduleActivity.GetOperationScheduleDataByActId(act, ignoreStatus: true))
            .FirstOrDefault(static schedule => schedule?.actTpl?.logic == QMConfig.LOGIC_ACTIVITY_OPERATEMAP);

    int NextMapStatus(string buildId) => GetSecondScheculeInfo(buildId)?.status ?? 0;

    void _OnActivityUpdate()
    {
        foreach (var (building, record) in _dictUnionBuildData.ToArray())
        {
            int before = _dictScheduleStatus.GetValueOrDefault(building), now = _dictScheduleStatus[building] = NextMapStatus(building);
            if (before != ActivityState.RUNNING && now == ActivityState.RUNNING && record.totalScore < GetMaxScore(building))
                DispatchEvent(_EVENT_PLAY_FINISHED, building, false);
        }
        string current = GetCurrentUnionBuildId();
        if (lastShowActTime == -1 && current != "" && GetSecondScheculeInfo(current) is { } next) lastShowActTime = next.startTime;
        BeginSeason(current == "" ? "" : GetFirstScheduleInfo(current)!.scheduleId);
    }

    /// <summary>Notes by which schedule the player builds. When another one begins, everything known about the old one goes.</summary>
    void BeginSeason(string season)
    {
        if (season == "" || season == _season) return;
        bool isAnother = _season != "";
        if (isAnother)
        {
            ClearUserCache();
            GUIManager.Instance.Hide(LayoutType.UnionBuildView, LayoutType.UnionBuildRankView);
        }
        _season = season;
        if (isAnother) BeginFromTheGround().Forget();
    }

    async Task BeginFromTheGround()
    {
        if (await _GetUnionBuildBaseData() && GetCurrentUnionBuildId() is { Length: > 0 } building)
            DispatchEvent(EVENT_STAGE_CHANGED, building, GetUnionBuildStage(building));
    }
}
