namespace Town;

// The go buttons of tasks. Their goals may lie on another map: then the way goes on once the player has arrived.
public partial class TaskDataManager
{
    static readonly LayoutType[] TaskWindows = [LayoutType.TaskView, LayoutType.TaskActivityView, LayoutType.TaskMapView];

    public readonly List<TaskGuide> task_guide_list = [];

    /// <summary>What the player wants to do on another map.</summary>
    (int Map, Action Go)? _errand;

    public void TaskGoto(TplTaskSub row, Player.SubTask task) =>
        _realGoToTask(row.id, row.logic, row.goMapId, row.goLogic, row.itemNums, row.goInFog != 0, row.goFogFirst != 0,
            row.goMultiTargets != 0, task.BuildingStage, row.wayPoints, row.wayPointStartIndexes, row.targetIds);

    public void TaskGoto(TplTaskMapSub row, RespCommon.TaskSubData task) =>
        _realGoToTask(row.id, row.logic, row.goMapId, row.goLogic, row.itemNums, row.goInFog != 0, row.goFogFirst != 0,
            row.goMultiTargets != 0, task.param, row.wayPoints, row.wayPointStartIndexes, []);

    public void TaskGoto(TplMarathonOrder row) => _realGoToTask("-1", row.logic, row.goMapId, row.goLogic, row.itemNums,
        row.goInFog != 0, goFogFirst: false, row.goMultiTargets != 0, "", row.wayPoints, [], [row.targetId]);

    /// <param name="stage">The stage of the building that is to be finished.</param>
    /// <param name="targets">What is to be made there, or the buildings that are to stand there.</param>
    void _realGoToTask(string id, string logic, string goMapId, string[] goLogic, int[] itemNums, bool goInFog, bool goFogFirst,
        bool goMultiTargets, string stage, int[] wayPoints, int[] wayPointStartIndexes, string[] targets)
    {
        ForgetErrands();
        string? word = goLogic.FirstOrDefault();
        int map = goMapId.ToInt(), scene = MapManager.Instance.GetSceneID(), target = targets.FirstOrDefault().ToInt();
        if (moduleTpl.GetMapTpl(goMapId) is { type: QMConfig.MAP_TYPE_RIFT })
        {
            if (!moduleRift.IsRiftMap(MapManager.CurMapId))
                GotoBuilding(moduleRift.entryTplId.ToInt(), goto_in_fog: true, go_fog_first: false);
            else
            {
                GUIManager.Instance.HideLayout(LayoutType.TaskView);
                if (word is not null) Go(0);
            }
            return;
        }

        bool isElsewhere = map != 0 && map != scene;
        if (isElsewhere && logic == QMConfig.TASKSUB_LOGIC_BUILDINGFINISH
            && word is QMConfig.GO_LOGIC_BUILDING or QMConfig.GO_LOGIC_UNFINISH_BUILDING or QMConfig.GO_LOGIC_BUILDINGPARTITION)
        {
            TaskGotoBuildView.Show(goMapId, itemNums, stage);
            return;
        }

        GUIManager.Instance.Hide(TaskWindows);
        if (!isElsewhere && logic == QMConfig.TASKSUB_LOGIC_BUILDINGFINISH
            && Array.Find(targets, static id => BagDataManager.Instance.GetBuildingIDsInBag().Contains(id.ToInt())) is { } owned)
        {
            MarketView.Show(owned.ToInt()); // it only has to be placed
            return;
        }
        int product = word is QMConfig.GO_LOGIC_BUILDING or QMConfig.GO_LOGIC_BUILDINGPARTITION ? target : 0;
        int made = itemNums is [var building, ..] && MapBuildingConfig.GetRow(building)?.compose_item_id.Contains(product) == true
            ? product
            : 0;
        if (!isElsewhere)
        {
            Go(made);
            return;
        }
        bool isBehindDoor = moduleTpl.GetMainMapId(goMapId) == $"{scene}";
        if (!isBehindDoor && logic == QMConfig.TASKSUB_LOGIC_PRODUCE && product != 0) AddTaskGuide(map, 0, product);
        else if (word is not (null or QMConfig.GO_LOGIC_MAP)) _errand = (map, () => Go(made));
        if (isBehindDoor) GotoSubMapEntry(map);
        else GotoMapID(map);

        void Go(int composeId) => GotoWithLogicParams(word, itemNums, goInFog, goFogFirst, goMultiTargets, goMapId, composeId, id.ToInt(),
            wayPoints, wayPointStartIndexes);
    }

    public void AddTaskGuide(int map_id, int building_id, int compose_id) =>
        task_guide_list.Add(new() { target_map_id = map_id, building_id = building_id, compose_id = compose_id });

    /// <summary>Forgets what the player wanted to do on other maps.</summary>
    public void ForgetErrands()
    {
        task_guide_list.Clear();
        _errand = null;
        _lamp = null;
        moduleTask.tplGoLogic = null;
        moduleTask.fingerAniPos = Vector2i.zero;
    }

    /// <summary>The map at which the chapter window has pointed last.</summary>
    public int PointedMap { get; set; }

    /// <summary>Called when the player goes to a map. Forgets what was to be pointed out on any other.</summary>
    public void ForgetOtherMaps(int map)
    {
        if (map == PointedMap) return;
        if (moduleTask.fingerAniMapId > 0) moduleTask.fingerAniMapId = moduleTask.fingerAniItemId = 0;
        moduleTask.tplGoLogic = null;
        moduleTask.fingerAniBuildingItemId = 0;
        moduleTask.fingerAniPos = Vector2i.zero;
        moduleMap.buildData = null;
    }

    /// <summary>Called when the player has arrived on a map. Goes on with what they wanted to do there.</summary>
    public void GoOn()
    {
        var errand = _errand;
        _errand = null;
        if (errand is var (map, go) && map == MapManager.CurMapId) go();
    }

    /// <summary>Opens the chapter window at a map, or leads to the door of a map that isn't in it.
    /// What is to be pointed out there has to be set before.</summary>
    public void GotoMapID(int target_map_id)
    {
        if (!MapManager.Instance.MayLeave()) return;
        switch (moduleTpl.GetMapTpl(target_map_id)?.type)
        {
            case QMConfig.MAP_TYPE_RIFT:
                if (!moduleRift.IsRiftMap(MapManager.CurMapId))
                    GotoBuilding(Settings.RiftBuildingId.ToInt(), goto_in_fog: true, go_fog_first: false);
                return;
            case QMConfig.MAP_TYPE_GARDEN when moduleTpl.GardenGate is { } gate:
                GotoBuilding(gate.id.ToInt(), goto_in_fog: true, go_fog_first: false);
                return;
            case QMConfig.MAP_TYPE_GUILDMINE_ENTER:
                moduleGuildMine.GoThroughGate();
                return;
        }
        // The main menu has nothing to point at any more.
        moduleTask.isNeedFingerAni = false;
        moduleTask.fingerAniBuildingId = 0;
        string? chapter = Array.Find(moduleTpl.chapters, row => row.mapIds.Contains($"{target_map_id}"))?.id;
        ChapterView.Show(view =>
            view.GotoMap(chapter?.ToInt() ?? MapChapterDataManager.Instance.GetCurChapterID(), target_map_id, autoHide: false));
    }

    /// <summary>Leads to the door of a sub-map.</summary>
    public void GotoSubMapEntry(int map_id)
    {
        if (MapManager.Instance.GetObjectDataByGotoMapId(map_id, find_in_fog: true) is { } door) GotoBuildByItemId(door.id, "");
        else TellToExplore();
    }
}
