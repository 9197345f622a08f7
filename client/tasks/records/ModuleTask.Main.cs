namespace Town;

// The main tasks of the town and the side tasks of event maps.
public sealed partial class ModuleTask
{
    /// <summary>A main task as the server sent it; null when the player hasn't got it.</summary>
    public RespCommon.TaskMainData? GetTaskMain(object id) => _dictTask.GetValueOrDefault($"{id}");

    /// <summary>Main tasks whose goals were reached. This is the list itself, not a copy.</summary>
    public List<string> GetFinishTaskIdList() => _finishTaskIDList;

    /// <summary>The event map to which a task belongs; 0 for a task of the town.</summary>
    public int GetOwnerMapId(object taskId)
    {
        if (moduleTpl.GetTaskMainTpl(taskId) is not { is_main_task: false, OwnerMapIds: var maps }) return 0;
        return (maps.Contains(moduleMap.curMapId) ? moduleMap.curMapId : maps[0]).ToInt();
    }

    /// <summary>Removes the tasks of a rift that has closed.</summary>
    public void ClearRiftTasks()
    {
        string[] gone = [.. _dictTask.Keys.Where(ModuleRift.IsRiftTask)];
        foreach (string id in gone) _dictTask.Remove(id);
        if (gone.Length > 0) _NotifyMainTaskUpdate();
    }

    /// <summary>Called when a building has changed. Tells its stage to the goals that want it finished.</summary>
    public void UpdateSubTaskParamByBuilding(RespCommon.BuildData buildingData)
    {
        if (buildingData.status == Construction.FINISHED) return;
        bool isMoved = false;
        foreach (var goal in _dictTask.Values.Where(IsOpen).SelectMany(static task => task.taskSubs ?? []))
        {
            if (moduleTpl.GetTaskSubTpl(goal.taskSubId) is not { logic: QMConfig.TASKSUB_LOGIC_BUILDINGFINISH } row
                    || !row.targetIds.Contains(buildingData.resourceId))
                continue;
            goal.param = $"{buildingData.status}";
            isMoved |= moduleMap.curMapId != $"{moduleActivity.GetOpenActivityMapID(true)}";
        }
        if (isMoved) _NotifyMainTaskUpdate();
    }

    static bool IsOpen(RespCommon.TaskMainData task) => task.status is not (TaskState.LOCKED or TaskState.OVER);

    // ---- what the server tells

    void _UpdateTask(RespCommon.TaskMainData mainData)
    {
        _dictTask[mainData.taskMainId] = mainData;
        if (mainData.status == TaskState.DONE) _AddFinishTaskId(mainData.taskMainId);
    }

    void _AddFinishTaskId(string id)
    {
        if (!_finishTaskIDList.Contains(id)) _finishTaskIDList.Add(id);
    }

    void _OnTaskCreate(RespTaskCreate push)
    {
        _UpdateTask(push.data);
        _NotifyTaskUpdate(push.data.taskMainId);
        if (moduleTpl.GetTaskMainTpl(push.data.taskMainId) is { } row) moduleAnalyze.TaskBegin(row.name);
        StoryDataManager.Instance.CheckReceiveTaskStoryById(push.data.taskMainId);
    }

    void _OnTaskMainUpdate(RespTaskMainUpdate push)
    {
        if (GetTaskMain(push.data.taskMainId) is { } task)
        {
            task.status = push.data.status;
            if (task.status == TaskState.DONE)
            {
                _AddFinishTaskId(task.taskMainId);
                if (moduleTpl.GetTaskMainTpl(task.taskMainId) is { } row) moduleAnalyze.TaskFinish(row.name);
            }
            _NotifyTaskUpdate(task.taskMainId);
        }
        DispatchEvent(EVENT_MAINTASK_DONE_UPDATE);
    }

    /// <summary>Takes over a goal. The last one is only shown with the news that the whole task is done.</summary>
    void _OnTaskSubUpdate(RespTaskSubUpdate push)
    {
        if (GetTaskMain(push.data.taskMainId) is not { } task) return;
        Replace(task.taskSubs, push.data, all: false);
        if (task.taskSubs?.Any(static goal => goal.status != TaskState.DONE) == true) _NotifyTaskUpdate(task.taskMainId);
    }

    void _OnFinishTaskIdsUpdate(RespFinishTaskOfMapUsed push)
    {
        if (push.mapId != moduleMap.curMapId) return;
        _finishTaskIDList.Clear();
        _finishTaskIDList.AddRange(push.finishTaskIds ?? []);
    }

    // ---- for the lists of windows and menu

    /// <param name="id">Empty for all of them.</param>
    void _NotifyTaskUpdate(string id)
    {
        if (id != "" && moduleTpl.GetTaskMainTpl(id) is null) return;
        bool? isMain = id == "" ? null : moduleTpl.GetTaskMainTpl(id)!.is_main_task;
        if (isMain != false) _NotifyMainTaskUpdate();
        if (isMain != true) _NotifyMapMainTaskUpdate();
    }

    void _NotifyMainTaskUpdate() => TaskDataManager.Instance.UpdateTaskDatas(_TaskAsPlayerTaskList(isMainTask: true));

    void _NotifyMapMainTaskUpdate() => TaskDataManager.Instance.UpdateMapMainTaskDatas(_TaskAsPlayerTaskList(isMainTask: false));

    Player.TaskList _TaskAsPlayerTaskList(bool isMainTask)
    {
        var list = new Player.TaskList();
        List<int> finished = [];
        foreach (var task in _dictTask.Values.Where(IsOpen))
        {
            if (moduleTpl.GetTaskMainTpl(task.taskMainId) is not { } row || row.is_main_task != isMainTask) continue;
            var goals = task.taskSubs ?? [];
            int id = task.taskMainId.ToInt();
            list.MainTasks.Add(new()
            {
                Id = id, ConfigId = id, SubTaskIds = [.. goals.Select(static goal => goal.taskSubId.ToInt())],
                MapIds = [.. row.OwnerMapIds.Select(static map => map.ToInt())], TaskType = 0, Sort = row.sort
            });
            if (task.status == TaskState.DONE) finished.Add(id);
            foreach (var goal in goals)
            {
                if (moduleTpl.GetTaskSubTpl(goal.taskSubId) is not { } goalRow) continue;
                list.SubTasks.Add(AsSubTask(goal));
                list.SubTaskIsFinish |= goal.current >= goalRow.count;
            }
        }
        list.MainTaskIdsNewFinishs = [.. finished];
        return list;
    }

    internal static Player.SubTask AsSubTask(RespCommon.TaskSubData goal) => new()
    {
        Id = goal.taskSubId.ToInt(), ConfigId = goal.taskSubId.ToInt(), CurrentProgress = goal.current,
        IsFinish = goal.status == TaskState.DONE, BuildingStage = goal.param
    };
}
