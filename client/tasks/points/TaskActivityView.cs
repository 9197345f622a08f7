namespace Town;

/// <summary>The goals of an event map. Each gives points, and a bar of points opens one chest after the other.</summary>
public sealed partial class TaskActivityView : LayoutBase
{
    const string TEMPLATE = "TaskActivityView";
    const float FAST = 2000;

    public Node btn_goto;
    public Text lbl_title, lbl_left_time;
    public LoopList lv_tasks;
    public Picture mapIcon;
    public Node rightImage, downImage;
    public Picture rightBgIcon, downBgIcon;

    /// <summary>For each group, whether it is open.</summary>
    public bool[] spreads = [];

    TplTaskScore _task_activity_config = new();
    List<List<string>> _list_task_sub = [];
    List<List<int>> _list_task_sub_point = [];
    bool _isAniStatus, _hasNews;

    string TaskId => _task_activity_config.id;

    RespCommon.TaskScoreData? Record => moduleTask.GetTaskScoreData(TaskId);

    /// <summary>Shows the goals of the event map on which the player is, else those of the one that is open.</summary>
    public static void Show([ForScripts] string scheduleId) =>
        RealShow(moduleTpl.GetMapTpl(moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_EVENT }
            ? MapChapterDataManager.Instance.GetCurActivityMapId()
            : moduleActivity.GetOpenActivityMapID(true));

    public static void RealShow(int map_id) =>
        Open<TaskActivityView>(view => view.Setdata(map_id),
            asset: moduleTpl.GetMapTpl(map_id) is { scoreTaskUI: { Length: > 0 } own } ? own : TEMPLATE);

    public override void OnShow()
    {
        btn_goto.OnTap(() =>
        {
            if (isShowingRewardAnim) return;
            Hide();
            MapChapterDataManager.Instance.RequestSwitchMap(_task_activity_config.ownerMapId.ToInt());
        });
        Listen(moduleTask, ModuleTask.EVENT_TASKSCORE_UPDATE, () =>
        {
            ShowGoals();
            RefreshTargetUI().Forget();
        });
    }

    public override void OnHide() => reward_tips.Node.SetActive(false);

    /// <summary>Closes the window, but not while chests open.</summary>
    protected override void CloseByHand()
    {
        if (!isShowingRewardAnim) Hide();
    }

    public void Setdata(int map_id)
    {
        if (moduleTpl.GetTaskScoreTplByMapId($"{map_id}") is not { } row || moduleTask.GetTaskScoreData(row.id) is null)
        {
            moduleView.ShowStaticTipsWithId("tips.notask");
            Hide();
            return;
        }
        _task_activity_config = row;
        btn_goto.SetActive($"{map_id}" != moduleMap.curMapId);
        lbl_title.Value = UtilsFunc.I18n(row.nameId);
        ShowGround(row);
        _reward_page = PageAt(moduleTask.GetCacheTaskActScore(row.id), otherwise: 0);
        _list_task_sub = []; // of another map
        UpdateDatas();
    }

    void ShowGround(TplTaskScore row)
    {
        bool isOwn = row.rightBgIcon.Length > 1 && row.downBgIcon.Length > 1;
        rightImage.SetActive(!isOwn);
        downImage.SetActive(!isOwn);
        rightBgIcon.Node.SetActive(isOwn);
        downBgIcon.Node.SetActive(isOwn);
        if (!isOwn) return;
        rightBgIcon.SetTexture(row.rightBgIcon);
        downBgIcon.SetTexture(row.downBgIcon);
    }

    void UpdateDatas()
    {
        ShowTimeLeft();
        mapIcon.SetTexture(moduleTpl.GetMapTpl(_task_activity_config.ownerMapId)?.icon);
        ShowGoals();
        RefreshTargetUI().Forget();
    }

    void ShowTimeLeft()
    {
        if (MapChapterDataManager.Instance.GetMapInfo(_task_activity_config.ownerMapId.ToInt()) is not { } info) return;
        int left = info.Timestamp - Now;
        lbl_left_time.Value = left > 0 ? UtilsFunc.formatH2M2S2Timer(left) : UtilsFunc.I18n("ui.timeout");
    }

    protected override void Update() => ShowTimeLeft();

    // ---- goals in groups

    void ShowGoals()
    {
        _hasNews = _isAniStatus; // taken in when the group that opens or closes has done so
        if (_hasNews) return;
        var open = _list_task_sub.Where((_, row) => spreads[row]).Select(static group => group.Min()).ToArray();
        _list_task_sub = moduleTask.GetTaskSubByGroup(_task_activity_config, out _list_task_sub_point);
        // Groups that are done have moved to the end; open ones stay open.
        spreads = [.. _list_task_sub.Select(group => open.Contains(group.Min()))];
        lv_tasks.Show<TaskActivityUIItem>(_list_task_sub.Count,
            (cell, row) => cell.SetData(TaskId, _list_task_sub[row], _list_task_sub_point[row], row, this));
    }

    /// <summary>Opens a group, or closes it.</summary>
    public async Task SetOpen(int index)
    {
        if (_isAniStatus || index >= spreads.Length) return;
        spreads[index] = !spreads[index];
        using (Meanwhile.On(on => _isAniStatus = on))
        {
            if (lv_tasks.CellOf(index)?.Get<TaskActivityUIItem>() is { } cell) await Here(cell.Spread(spreads[index]));
            if (spreads[index]) lv_tasks.ScrollTo(index, FAST); // so that all of it is in sight
        }
        if (_hasNews) ShowGoals();
    }
}
