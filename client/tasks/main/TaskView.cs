namespace Town;

/// <summary>The main tasks as cards, side by side. A tap on a card claims the reward of a finished task, or shows the details.</summary>
public sealed partial class TaskView : LayoutBase, IKeptFromStories
{
    const float FAST = 5000;

    public Node mask;
    public Node obj_main;
    public GridView gv_main_list;

    /// <summary>If this isn't 0, only one task is shown: the one in the same chain as this that the player has now.</summary>
    public int lock_TaskID { get; private set; }

    public int map_id { get; private set; }

    public List<Player.MainTask> main_task_list = [];
    List<int>? temp_main_tasks;
    int _curShowMapId, cur_select_index;

    public override bool HideMainMenu => true;

    /// <summary>False while the window of a new level is open, as that hides the menu, too.</summary>
    protected override bool BringsMenuBack => moduleView.GetLayout(LayoutType.LevelUpView) is not { isShow: true };

    /// <summary>The task that stands in the middle.</summary>
    public int CurMainID
    {
        get;
        set
        {
            field = value;
            cur_select_index = main_task_list.FindIndex(task => task.Id == value);
        }
    }

    /// <param name="lockTaskID">The task to which the player was sent; 0 for none.</param>
    /// <param name="mapId">0 for the tasks of the town.</param>
    public static void Show(int lockTaskID, int mapId) => Open<TaskView>(view =>
    {
        view.lock_TaskID = lockTaskID;
        view.map_id = mapId;
        view.SetData(mapId);
        if (lockTaskID > 0) view.setlockTaskItem(lockTaskID);
        view.ShowTaskList();
    });

    public override void OnShow()
    {
        StopAllRoutines();
        _thanks = null;
        foreach (var cell in rewardItemEx) cell.Node.SetActive(false);
        btn_back_to_main.OnTap(ShowTaskList);
        gv_main_list.onDragCenter = Center;
        gv_main_list.onClickContent = gv_sub_list.onClickContent = CloseByHand; // the lists lie over the mask
        gv_sub_list.onDragCenter = CenterPage;
        Listen(EventConfig.TASK_INFO_UPDATE, EventRefresh);
        Listen(EventConfig.TASK_MAP_INFO_UPDATE, EventRefresh);
    }

    void EventRefresh(object?[] args)
    {
        if (isShow && !IsAsking && !(IsPaying && IsInterrupted)) ShowTaskList();
    }

    public void SetData(int mapId) => _curShowMapId = mapId;

    /// <summary>Selects the locked task itself, else the first one of its map.</summary>
    void setlockTaskItem(int lockID)
    {
        main_task_list = TaskDataManager.Instance.GetMainTaskList(_curShowMapId);
        if (moduleTpl.GetTaskMainTpl(lockID) is not { } locked) return;
        var beside = main_task_list.FindAll(task => moduleTpl.GetTaskMainTpl(task.ConfigId)?.relatedMapId == locked.relatedMapId);
        if (beside.Count > 0)
            CurMainID = beside.Exists(task => task.ConfigId == lockID) ? lockID : beside.Min(static task => task.ConfigId);
    }

    // ---- the row of cards

    void RefreshTaskListData()
    {
        main_task_list = TaskDataManager.Instance.GetMainTaskList(_curShowMapId);
        unfinished_main_task_list = main_task_list.FindAll(static task => !IsDone(task));
        if (lock_TaskID > 0 && CurrentOfChain() is null) lock_TaskID = 0; // the player is through with that chain, or not yet there
    }

    internal static bool IsDone(Player.MainTask task) =>
        TaskDataManager.Instance.GetSubTaskByMainTaskID(task).TrueForAll(static goal => goal.IsFinish);

    internal List<TplTaskMain> Chain => moduleTpl.GetTaskChainByTaskId($"{lock_TaskID}");

    /// <summary>The task of the chain at which the player is.</summary>
    internal TplTaskMain? CurrentOfChain() => Chain.FindLast(static row => TaskDataManager.Instance.IsHaveMainTask(row.id.ToInt()));

    public void ShowTaskList()
    {
        const int BOTH_SIDES = 3; // from this many cards on, the middle one isn't the first
        RefreshTaskListData();
        int chosen = CurMainID;
        List<int> ids = main_task_list.ConvertAll(static task => task.Id);
        bool isSame = temp_main_tasks is null || temp_main_tasks.SequenceEqual(ids);
        temp_main_tasks = ids;
        obj_main.SetActive(true);
        obj_sub.SetActive(false);
        Tweens.Kill(gv_sub_list.Content); // a page that still turns would pass those of tasks that are done now
        if (lock_TaskID > 0 && CurrentOfChain() is { } current && main_task_list.Find(task => $"{task.Id}" == current.id) is { } only)
            main_task_list = [only];
        gv_main_list.Show<TaskMainItem>(main_task_list.Count, (card, index) => card.SetData(main_task_list[index], index, this));
        if (main_task_list.Count == 0)
        {
            moduleView.ShowStaticTipsWithId(NothingToDo(), "task_no_main_task");
            return;
        }
        int index = main_task_list.FindIndex(task => task.Id == chosen);
        if (index < 0) index = Math.Clamp(cur_select_index, main_task_list.Count < BOTH_SIDES ? 0 : 1, main_task_list.Count - 1);
        if (!isSame) gv_main_list.MoveToItemPos(Math.Max(0, index - 2), tween: false);
        if (lock_TaskID > 0) index = 0;
        else if (lock_TaskID == 0 && main_task_list.FindIndex(IsDone) is >= 0 and var done) index = done;
        gv_main_list.MoveToItemPos(index, tween: true, speed: FAST);
    }

    string NothingToDo() =>
        moduleRift.IsRiftMap(MapManager.CurMapId) ? "ui.rift.notask"
        : map_id != 0 && moduleTpl.GetMapTpl(map_id) is { noTaskDesc: { Length: > 0 } own } ? own
        : "tips.notask";

    void Center(Node? card, bool isCentered)
    {
        if (card?.Get<TaskMainItem>() is not { } item) return;
        item.IsCenter = isCentered;
        if (isCentered && item.TaskIndex < main_task_list.Count) CurMainID = main_task_list[item.TaskIndex].Id;
    }

    internal async Task OnClickTaskMainItem(int index)
    {
        var task = main_task_list[index];
        TaskDataManager.Instance.ClearNewTaskBuffer(task.Id);
        if (!IsDone(task)) ShowTaskDetail(index);
        else if (moduleTpl.GetTaskMainTpl(task.Id) is { } row
                && moduleTask.ConversionsOf(ModuleTask.RewardsOf(row), row.OwnerMapIds) is { Count: > 0 } exchanged)
            RewardConvertView.Show(exchanged, chosen => moduleTask.GetReward(task.Id, chosen).Forget(), noClose: false);
        else
        {
            bool isPaid = await Here(moduleTask.GetReward(task.Id, null));
            if (isPaid)
            {
                QuickTaps.IgnoreTapsBelow(gv_main_list.Node, makesRoom: true); // the next one moves up
                await ShowReward(RewardEffectCoroutine(task.ConfigId), task.Id);
            }
            else ShowTaskList(); // news has waited for the answer
        }
    }
}
