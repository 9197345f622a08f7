namespace Town;

/// <summary>The list of events, drawn as a street with a door for each. A tap opens a door, which shows what there is to do.</summary>
public sealed class ActivityView : LayoutBase
{
    public const float CLOSED = 410, OPEN = 1264;

    public Node btnClose, mask;
    public LoopList scrollRect;

    /// <summary>Which doors are open; the last one only says that there is more to come.</summary>
    List<bool> spreads = [];

    /// <summary>Whether a door is opening or closing. No other can do so meanwhile.</summary>
    bool _isAniStatus;

    /// <summary>Whether events have changed since the street was built.</summary>
    bool _isStale;

    readonly float _slidingTime = 0.8f;

    public override bool HideMainMenu => true;

    /// <summary>Whether the building that opens this window has been built.</summary>
    public static bool CanShow() =>
        Array.Find(moduleTpl.mapBuildings, static row => row.logic == QMConfig.LOGIC_TYPE_ACTIVITY_ENTRY) is { } post
        && moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), post.id);

    /// <param name="actId">The event whose door to open.</param>
    public static void Show(string? actId = null)
    {
        Open<ActivityView>(view =>
        {
            view.SetData();
            if (!string.IsNullOrEmpty(actId)) view.GoToAct(actId);
        });
        moduleActivity.SetCheck(true);
    }

    public override void OnShow() => Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE, () => _isStale = true);

    protected override void Update()
    {
        if (_isStale && !_isAniStatus) SetData();
    }

    public void SetData()
    {
        _isStale = false;
        int count = moduleActivity.GetActivityInfoList(includeNotShow: false).Count;
        spreads = [.. Enumerable.Repeat(false, count + 1)];
        scrollRect.Show<ActivityTotalItem>(count + 1,
            (door, index) => door.SetData(this, moduleActivity.GetOperationScheduleData(index), index, spreads[index]));
        scrollRect.Refill();
    }

    public void GoToAct(string actId)
    {
        var found = moduleActivity.GetOperationScheduleDataByActId(actId, ignoreStatus: true);
        int index = moduleActivity.GetActivityInfoList(includeNotShow: false).FindIndex(schedule => schedule.actId == actId);
        if (index >= 0) SetOpen(index, go: true).Forget();
        else if (found is { status: not (ActivityState.PENDING or ActivityState.RUNNING) })
            moduleView.ShowStaticTipsWithId(CommonTexts.IS_OVER, CommonTexts.IS_OVER);
        else moduleView.ShowStaticTipsWithId(CommonTexts.NOT_PUT_UP, CommonTexts.NOT_PUT_UP);
    }

    /// <param name="go">Whether to open the door in any case; otherwise a closed one opens and an open one closes.</param>
    public async Task SetOpen(int index, bool go)
    {
        if (_isAniStatus || spreads.Count == 0) return;
        using var sliding = Meanwhile.On(on => _isAniStatus = on);
        spreads[index] = go || !spreads[index];
        if (scrollRect.CellOf(index) is null) await Here(scrollRect.ScrollAsync(index, 4 * OPEN)); // too far away to have a cell yet
        if (scrollRect.CellOf(index)?.Get<ActivityTotalItem>() is { } door)
        {
            bool opens = spreads[index];
            float speed = MathF.Max(CLOSED, spreads.Take(index).Sum(static isOpen => isOpen ? OPEN : CLOSED)) / _slidingTime;
            if (opens) scrollRect.ScrollAsync(index, speed).Forget();
            await Here(door.Spread(opens, _slidingTime));
            if (opens) scrollRect.ScrollAsync(index, speed).Forget(); // a second tap may have stopped it halfway
        }
    }

    protected override void CloseByHand()
    {
        if (!_isAniStatus) Hide();
    }
}
