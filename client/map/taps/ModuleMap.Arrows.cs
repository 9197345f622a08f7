namespace Town;

// Where a finger points: at the site that can be built now, at the order board after a quiet minute.
public partial class ModuleMap
{
    const int BEGINNER_LEVEL = 8, QUIET_SECONDS = 60, GROWN_UP_LEVEL = 10;

    /// <summary>The building at which the guide arrow points.</summary>
    public RespCommon.BuildData? buildData;

    /// <summary>The server's time of the last tap on the home map.</summary>
    public int LastClickTime = -1;
    public bool isShowOrderBoard, isShowOrderBoardGuideArrow, isShowArrowTask;
    public bool isClickHide = true;
    public readonly List<string> awaitBuildIds = [];

    /// <summary>Points at a building site for which the player has everything, now that an item has arrived.</summary>
    /// <param name="mayMove">Whether the camera may go there, because the player has just closed a window and holds nothing.</param>
    public void CheckBuildingData(string tplId, bool mayMove = false)
    {
        if (moduleOtherUser.Viewing || PlayerDataManager.Instance.Player is not { } player
                || (player.Level >= GROWN_UP_LEVEL && isShowArrowTask))
            return;
        CheckBuildingGuideArrow(tplId, mayMove);
    }

    /// <summary>Does the same for items that arrived while a window was open or a story was told.</summary>
    public void CheckAwaitedBuildings()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || FogManager.Instance.IsOpening) return;
        string[] ids = [.. awaitBuildIds];
        awaitBuildIds.Clear();
        foreach (string id in ids) CheckBuildingData(id, mayMove: true);
    }

    /// <summary>Whether the bag holds all that a stage costs.</summary>
    public bool IsMeetBuildingCreate(object costId) =>
        moduleTpl.GetMapBuildingCostTpl(costId) is { } cost
        && cost.costIds.Zip(cost.costNums)
            .All(static need => BagDataManager.Instance.GetItemCountById(need.First.ToInt(), 0) >= need.Second);

    public void CheckBuildingGuideArrow(string tplId, bool mayMove)
    {
        if (buildData is not null || !_dictBuildingData.TryGetValue(tplId, out var sites) || ChooseSite(sites) is not { } chosen) return;
        var live = LiveSite(chosen);
        bool mustMove = live is not null && !IsWellInSight(live) && mayMove && IsAskedFor(chosen.resourceId);
        if (live is not null && !mustMove && !IsInSight(live, head: 0.25f)) return; // another time: the finger would lie on the counters
        EventManager.Instance.PostEvent(EventConfig.CLEAR_FINGER);
        EventManager.Instance.PostEvent(EventConfig.HIDE_ARROW_TASK);
        buildData = chosen;
        if (live is not null)
        {
            GuideArrow.Show(live, needOffset: false, mustMove, needHide: true);
            RemindNewcomer();
        }
        else if (chosen.mapId != curMapId)
        {
            moduleTask.SetHasNeedFingerAni(true);
            EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
        }
        sites.Remove(chosen);
    }

    /// <summary>Shows newcomers who have all that the first lamp costs where it is, whenever they are idle. The shop opens with it, and
    /// until then nothing else leads there.</summary>
    public void RemindNewcomer()
    {
        if (StoryDataManager.Instance.IsTold(Settings.ShopOpen)) return;
        var wanted = GetBuildDataByMapId(curMapId).Values.Where(static site => IsAskedFor(site.resourceId)).ToList();
        if (ChooseSite(wanted) is { } lamp && LiveSite(lamp) is { } live)
            PointOutTrigger.Remind(live, StoryDataManager.Instance.Telling).Forget();
    }

    /// <summary>The site on the screen; null if it lies in fog or on another map.</summary>
    BaseGameObject? LiveSite(RespCommon.BuildData site) =>
        site.mapId == curMapId
                && MapManager.Instance.GetGameObjectData(site.itemId.ToInt()) is { mBaseGameObject: { } live } data && !data.IsInFog()
            ? live
            : null;

    /// <summary>Whether a task asks for a building. The camera moves to no other.</summary>
    static bool IsAskedFor(string building) =>
        TaskDataManager.Instance.GetMainTaskList(0).SelectMany(TaskDataManager.Instance.GetSubTaskByMainTaskID).Any(goal => !goal.IsFinish
            && moduleTpl.GetTaskSubTpl(goal.ConfigId) is { logic: QMConfig.TASKSUB_LOGIC_BUILDINGFINISH } row
            && row.targetIds.Contains(building));

    /// <summary>Whether it can be seen with no button over it, and with room for the fog behind it.</summary>
    internal static bool IsWellInSight(BaseGameObject live) => IsInSight(live, side: 0.2f, foot: 0.2f, head: 0.35f);

    /// <param name="side">Shares of the screen that don't count: at each side, at the bottom and at the top.</param>
    internal static bool IsInSight(BaseGameObject live, float side = 0.05f, float foot = 0.1f, float head = 0.1f)
    {
        var place = MapCameraController.instance.main_camera.ToScreen(live.GetCenterWorldPos());
        return place.X > side * Screen.Width && place.X < (1 - side) * Screen.Width && place.Y > foot * Screen.Height
            && place.Y < (1 - head) * Screen.Height;
    }

    /// <summary>Chooses a site for which the player has everything.
    /// At home one on a chapter's map comes first, then one at home; elsewhere one on this map.</summary>
    RespCommon.BuildData? ChooseSite(List<RespCommon.BuildData> sites)
    {
        var affordable = sites.FindAll(site => site.status > 0 && !IsPicture(site.resourceId) && CanAfford(site));
        if (!IsHomeMap()) return affordable.Find(site => site.mapId == curMapId) ?? affordable.FirstOrDefault();
        return affordable.Find(static site => TypeOf(site) == QMConfig.MAP_TYPE_NORMAL)
            ?? affordable.Find(static site => TypeOf(site) is null or QMConfig.MAP_TYPE_HOME)
            ?? affordable.LastOrDefault();

        bool CanAfford(RespCommon.BuildData site) =>
            Construction.Cost(StageCosts(site), site.finishNum) is { } cost && IsMeetBuildingCreate(cost);

        static int? TypeOf(RespCommon.BuildData site) => moduleTpl.GetMapTpl(site.mapId)?.type;
    }

    // ---- the order board

    bool IsBeginnerAtHome =>
        PlayerDataManager.Instance.Player is { Level: <= BEGINNER_LEVEL }
        && moduleTpl.GetMapTpl(curMapId) is { type: QMConfig.MAP_TYPE_HOME };

    public bool CheckOrderBoardGuideArrow() =>
        IsBeginnerAtHome && !isShowOrderBoard && !isClickHide && Now - LastClickTime >= QUIET_SECONDS;

    /// <summary>Whether a beginner has left the board alone for a while, and nothing points at it yet.</summary>
    public bool IsOrderBoardForgotten =>
        IsBeginnerAtHome && !isShowOrderBoard && !isShowOrderBoardGuideArrow && LastClickTime != -1 && Now - LastClickTime >= QUIET_SECONDS;

    public void SetLastClickTime()
    {
        if (IsBeginnerAtHome) LastClickTime = Now;
    }
}
