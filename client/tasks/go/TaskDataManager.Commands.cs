namespace Town;

// What tables say about a go button: a command word, and where to look.
public partial class TaskDataManager
{
    /// <summary>Everything that stands beside the command word.</summary>
    /// <param name="Numbers">Their meaning depends on the word, see below.</param>
    /// <param name="InFog">Whether targets under fog count, too.</param>
    /// <param name="FogFirst">Whether those come first.</param>
    /// <param name="All">Whether each target that fits gets an arrow.</param>
    /// <param name="Product">What is to be made there.</param>
    /// <param name="Goal">The goal with which things must be marked; -1 for any.</param>
    sealed record Way(int[] Numbers, bool InFog, bool FogFirst, bool All, string Map, int Product, int Goal)
    {
        public int First => Numbers[0];
        public string Name => $"{First}";
    }

    static readonly Dictionary<string, Action<TaskDataManager, Way>> Alone = new()
    {
        [QMConfig.GO_LOGIC_MAP] = static (tasks, way) => tasks.GotoMapID(way.Map.ToInt()),
        [QMConfig.GO_LOGIC_FRIEND] = static (_, _) => FriendView.Show(QMConfig.FRIEND_TYPE_FRIEND),
        [QMConfig.GO_LOGIC_SLOT_MACHINE] = static (tasks, _) => tasks.GoSlotMachine(),
        [QMConfig.GO_LOGIC_MAZE_GOAL] = static (_, _) => GoMaze(MazeView.Tab.Goal),
        [QMConfig.GO_LOGIC_MAZE_SHOP] = static (_, _) => GoMaze(MazeView.Tab.Shop)
    };

    static readonly Dictionary<string, Action<TaskDataManager, Way>> WithNumbers = new()
    {
        // Kinds of things on the map.
        [QMConfig.GO_LOGIC_BUILDING] = GoBuilding,
        [QMConfig.GO_LOGIC_BUILDINGPARTITION] = GoBuilding,
        [QMConfig.GO_LOGIC_RIFT_SHOP] = GoBuilding,
        [QMConfig.GO_LOGIC_UNFINISH_BUILDING] = static (tasks, way) =>
            tasks.GotoUnfinishBuildings([.. way.Numbers], way.InFog, way.FogFirst),
        [QMConfig.GO_LOGIC_RESOURCE] = static (tasks, way) =>
            tasks.GotoResource(way.Numbers, way.InFog, way.FogFirst, way.All, way.Goal, isShowTip: false),
        [QMConfig.GO_LOGIC_ALL_RESOURCE] = static (tasks, way) =>
            tasks.GotoResource(way.Numbers, way.InFog, way.FogFirst, way.All, -1, isShowTip: false),
        [QMConfig.GO_LOGIC_CHEST] = static (tasks, way) => tasks.GotoChest(way.Numbers, way.InFog, way.FogFirst, way.All, is_goBomb: false),
        [QMConfig.GO_LOGIC_BOMB] = static (tasks, way) => tasks.GotoChest(way.Numbers, way.InFog, way.FogFirst, way.All, is_goBomb: true),
        [QMConfig.GO_LOGIC_NPC] = static (tasks, way) => tasks.GotoNPC(way.First, way.InFog),
        [QMConfig.GO_LOGIC_SUBMIT_NPC] = static (tasks, way) => tasks.GotoSubmitNPC(way.First, way.InFog),

        // An item, or what an order asks for.
        [QMConfig.GO_LOGIC_RESOURCEOFITEM] = GoSource,
        [QMConfig.GO_LOGIC_EXBOARD] = GoSource,
        [QMConfig.GO_LOGIC_RESOURCE_BY_ORDERTYPE] = static (tasks, way) =>
            tasks.GotoResourceByOrderType(way.First, way.InFog, way.FogFirst, way.All).Forget(),

        // Single places: x, y, x, y, and so on, or ids of objects.
        [QMConfig.GO_LOGIC_POSINFOG] = static (tasks, way) => tasks.GotoPosInFog(way.Numbers),
        [QMConfig.GO_LOGIC_UNIQUEID] = static (tasks, way) => tasks.GoUniqueId(way.Numbers, way.InFog, way.FogFirst, way.All),

        // Windows.
        [QMConfig.GO_LOGIC_TASK] = static (_, way) => TaskView.Show(way.First, moduleTask.GetOwnerMapId(way.Name)),
        [QMConfig.GO_LOGIC_SHOP] = static (_, way) => MarketView.Show(way.First),
        [QMConfig.GO_LOGIC_MAIL] = static (_, way) => OpenIf(moduleMail.GetGIdByMailId(way.Name), MailboxView.Show),
        [QMConfig.GO_LOGIC_LIMIT_STORE] = static (tasks, way) =>
            tasks.GoLimitStore(way.Name, way.Numbers is [_, var goods, ..] ? $"{goods}" : ""),
        [QMConfig.GO_LOGIC_MARATHON] = static (_, way) =>
            OpenIf(moduleActivity.GetOperationScheduleDataByActId(way.Name)?.scheduleId, MarathonView.Show),
        [QMConfig.GO_LOGIC_ACTIVITY] = static (_, way) => ActivityView.Show(way.Name),
        [QMConfig.GO_LOGIC_SURVEY] = static (_, way) => OpenIf(
            moduleTpl.GetSurveyTpl(way.First) is not null && moduleQuestionnaire.CanShowSurvey(way.Name) ? way.Name : "",
            QuestionnaireView.Show)
    };

    static void GoBuilding(TaskDataManager tasks, Way way) => tasks.GotoBuildings(way.Numbers, way.InFog, way.FogFirst, way.Product);

    static void GoSource(TaskDataManager tasks, Way way) => tasks.GotoResourceByOutput(way.First, way.InFog, way.FogFirst, way.All);

    /// <summary>Opens the window of a letter or an event, if that is there.</summary>
    static void OpenIf(string? id, Action<string> open)
    {
        if (string.IsNullOrEmpty(id)) TellToExplore();
        else open(id);
    }

    /// <summary>Carries out what a row says. Then marks the way there, as far as it still lies under fog.</summary>
    public void GotoWithLogicParams(string? goLogic, int[] itemNums, bool goInFog, bool goFogFirst, bool goMultiTargets, string goMapId,
        int composeId, int subTaskId, int[]? wayPoints, int[]? wayPointStartIndexs)
    {
        Go(goLogic ?? "", new(itemNums, goInFog, goFogFirst, goMultiTargets, goMapId, composeId, subTaskId));
        var first = ShowTaskWayPoint(wayPoints ?? [], wayPointStartIndexs ?? []);
        if (first == default) return;
        var camera = MapCameraController.instance;
        camera.KillCameraTween(invokeOnComplete: true); // the target keeps its arrow
        camera.TweenCameraPos(new(MapManager.Logic2WorldPos(first.X, first.Y), 0), null, ZoomType.Stay);
    }

    void Go(string word, Way way)
    {
        if (word == QMConfig.GO_LOGIC_RIFT_SHOP && moduleMap.IsGardenMap()) RiftShopView.Show();
        else if (Alone.TryGetValue(word, out var go)) go(this, way);
        else if (!WithNumbers.TryGetValue(word, out go)) TellToExplore();
        else if (way.Numbers.Length > 0) go(this, way);
    }

    /// <summary>Says that what the player wants can't be found yet.</summary>
    public static void TellToExplore() =>
        GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.continueexplore"), "ui.continueexplore", "FFFFFF");

    public void GoLimitStore(string shopId, string goodsId)
    {
        if (moduleLimitStore.GetScheduleId().Find(schedule => moduleLimitStore.GetStoreId(schedule) == shopId) is { } open)
            LimitStoreView.Show(open, goodsId);
        else TellToExplore();
    }

    void GoSlotMachine()
    {
        if (moduleSlot.GetBaseData() is { unlocked: QMConfig.COMMON_FUNC_STATUS_UNLOCK } && moduleSlot.CanOpenSlotView())
            moduleSlot.SelectSlotView();
        else TellToExplore();
    }

    static void GoMaze(MazeView.Tab tab)
    {
        if (moduleMaze.GetStatus() == ActivityState.RUNNING) MazeView.Show(tab);
        else TellToExplore();
    }
}
