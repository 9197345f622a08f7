/*
 * Decides which panel the page shows and, while a round runs, turns the guild's tasks and log into
 * rows for scrollTask. Module events lead to _RefreshPanels, or to RefreshTaskList for the rows
 * alone. _selectedHash names the chosen entry across redraws, and SetSelectedData passes that
 * entry to taskDetail and tells the cards. While moduleGuildAct.lastWaitTask holds a card that was
 * just taken, _GetDatas keeps it in its old place, until _ShowReceiveTaskAnim has moved it to the
 * player's own.
 */
using System.Collections;
using static Town.RespCommon;

namespace Town;

/// <summary>The guild's board of tasks, who does what, and what was done; or why there is no board now.
/// The chosen task is shown large beside it.</summary>
public sealed class GuildActPageTask : GuildActPageBase
{
    const int PER_ROW = 3;
    const float TO_OWN = 4000, TO_TAKEN = 3000, TO_PLACE = 1000, PAUSE = 0.2f, FLIGHT = 1;

    public Node panelRunnning, panelAnim, panelNotRun, panelNoMatch, panelRanking;
    public LoopList scrollTask;
    public GuildActItemTaskDetail taskDetail;
    public GuildActItemTaskNoGuild panelNoGuild;
    public GuildActItemTaskNotSet panelNotSet;
    public GuildActItemTaskNotJoin panelNotJoin;
    public GuildActItemTaskWaiting panelWaiting;
    public Text txtRankDesc;

    /// <summary>Raised when another entry is chosen.</summary>
    public event Action? selectChangeEvent;

    List<GuildActItemTaskLine.LineData> _datas = [];
    string _selectedHash = "";
    bool _firstRefresh = true, _canSwitch = true;
    Routine? _routine;
    Node? _tempObj;

    static string Self => moduleUser.userId;

    protected override void OnPageShow()
    {
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE, _RefreshPanels);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_JOIN_CHANGE, _RefreshPanels);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_TASK_CHANGE, RefreshTaskList);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_LEVEL_CHANGE, RefreshTaskList);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_GET_DETAIL, RefreshTaskList);
        moduleGuildAct.ResetStartHud();
        _RefreshPanels();
    }

    protected override void OnPageHide()
    {
        HidePanels();
        EndFlight();
        // Without the held card, the next redraw shows the taken task in its place with no flight.
        moduleGuildAct.lastWaitTask = null;
    }

    /// <summary>
    /// Hiding the page keeps the choice; hiding the view forgets it, so the next redraw turns to
    /// the player's own row.
    /// </summary>
    public override void OnViewHide() => (_selectedHash, _firstRefresh) = ("", true);

    // ---- which panel

    void HidePanels()
    {
        foreach (var panel in (Node[])[panelRunnning, panelAnim, panelNotRun, panelNoMatch, panelRanking, panelNoGuild.Node,
                panelNotSet.Node, panelNotJoin.Node, panelWaiting.Node])
            panel.SetActive(false);
    }

    void _RefreshPanels()
    {
        HidePanels();
        var stage = moduleGuildAct.GetSeasonStatus();
        var joined = moduleGuildAct.GetJoinStatus();
        // Counts from 1. A truce after any round counts as last, and so does a settlement when the
        // round equals times: with 4 rounds, settling round 4 shows panelNoMatch, settling round 2
        // panelWaiting.
        int round = moduleGuildAct.GetActIndex();
        bool isBetween = stage is ModuleGuildAct.SeasonStatus.Settle or ModuleGuildAct.SeasonStatus.Truce,
            isLast = round > 0 && (stage == ModuleGuildAct.SeasonStatus.Truce || round == moduleGuildAct.GetActTpl()?.times);
        // The first match wins, so the order matters: a missing guild goes before every other
        // reason, and the board is reached only when all of them are ruled out.
        if (joined == ModuleGuildAct.JoinStatus.NoGuild) Instead(panelNoGuild.Show);
        else if (isBetween && !moduleGuildAct.IsJoinAct() && !moduleGuildAct.HasCheckedJoinAct())
            Instead(() => panelNotSet.Node.SetActive(true));
        else if (stage == ModuleGuildAct.SeasonStatus.Ranking)
        {
            txtRankDesc.Value = moduleLang.FormatText("ui.guild.act.ranking.tips", round);
            Instead(() => panelRanking.SetActive(true));
        }
        else if (isBetween && isLast) Instead(() => panelNoMatch.SetActive(true));
        else if (isBetween || round < 1) Instead(panelWaiting.Show);
        else if (joined != ModuleGuildAct.JoinStatus.Joined) Instead(panelNotJoin.Show);
        else
        {
            panelRunnning.SetActive(true);
            // Without a board RefreshTaskList returns at once and would leave old rows standing,
            // hence ClearBoard; a later task event fills them.
            if (moduleGuildAct.HasBoard) RefreshTaskList();
            else ClearBoard();
            // The view is looked up when the deferred call runs, as it may have closed by then;
            // TriggerStory is reached only if it is shown.
            Tweens.Call(Node, 0, static () =>
            {
                if (moduleView.GetLayout(LayoutType.GuildActView) is { isShow: true }
                        && moduleGuildAct.TriggerStory(ModuleGuildAct.StoryIdForFirstOpen))
                    GuildActView.Show((int)GuildActView.Tab.Task);
            }).InRealTime();
        }
    }

    void Instead(Action show)
    {
        panelNotRun.SetActive(true);
        show();
    }

    // ---- rows

    List<GuildActItemTaskLine.LineData> _GetDatas()
    {
        // While a taken card is held, the rows show the state before its flight: the card stands
        // at its old index, and the player's own entry is emptied to keep the landing place.
        var held = moduleGuildAct.lastWaitTask;
        var waits = moduleGuildAct.GetWaitTasks().Select(task => task.index == held?.index ? held : task);
        var recv = moduleGuildAct.GetRecvTasks();
        bool isOwn = recv.Exists(static task => task.playerId == Self);
        if (!isOwn && moduleGuildAct.GetLastTaskInfo() is { taskId: not "" } done) recv.Insert(0, done.ToTaskingData());
        else if (isOwn && held is not null)
        {
            recv.RemoveAll(static task => task.playerId == Self);
            recv.Insert(0, new() { playerId = Self }); // where the card will land
        }
        var logs = moduleGuildAct.GetTaskLogs();
        return
        [
            .. Rows(GuildActItemTaskLine.Type.TaskWait, waits), .. Rows(GuildActItemTaskLine.Type.TaskRecv, recv),
            new() { type = GuildActItemTaskLine.Type.LogTitle, last = logs.Count == 0 },
            .. logs.Select((entry, i) => new GuildActItemTaskLine.LineData
            {
                type = GuildActItemTaskLine.Type.TaskLog, num1 = i == 0, last = i == logs.Count - 1, taskLog = entry
            })
        ];
    }

    static IEnumerable<GuildActItemTaskLine.LineData> Rows(GuildActItemTaskLine.Type type, IEnumerable<IGetHash> tasks)
    {
        // Seven tasks give rows of 3, 3 and 1, with num1 on the first and last on the third. No
        // tasks give no rows.
        var rows = tasks.Chunk(PER_ROW).ToArray();
        return rows.Select((row, i) =>
            new GuildActItemTaskLine.LineData { type = type, num1 = i == 0, last = i == rows.Length - 1, tasks = row });
    }

    /// <summary>Shows an empty board, and nothing chosen, until the guild's own has come.</summary>
    void ClearBoard()
    {
        _datas = [];
        scrollTask.Show<GuildActItemTaskLine>(0, static (_, _) => { });
        SetSelectedData(null);
    }

    /// <summary>Redraws the board. What was chosen stays so, unless it is gone or the player's own task is done.</summary>
    public void RefreshTaskList()
    {
        if (!moduleGuildAct.HasBoard) return;
        int before = _datas.Count;
        _datas = _GetDatas();
        // The rows are renewed even while the panel is off, but nothing is drawn or chosen.
        if (!panelRunnning.ActiveSelf) return;
        bool isDone = moduleGuildAct.GetActDataForHUD() is { } own && own.GetTaskTpl() is { } task && own.curr >= task.targetNum;
        var chosen = _firstRefresh
            ? null
            : _datas.SelectMany(static row => row.tasks).FirstOrDefault(entry => entry.GetHash() == _selectedHash);
        // A done task of the player's own takes over the choice, because taskDetail hands it in
        // only when it is shown there.
        if (isDone && (chosen as RespGuildActTasking)?.playerId != Self) chosen = null;
        _firstRefresh = false;
        // If the number of rows changes, the list is refilled from the row that was on top,
        // limited to the new last one: index 10 becomes 7 when 8 rows are left. The log's title is
        // always there, so the count is at least 1.
        int top = before == _datas.Count ? 0 : Math.Max(0, scrollTask.InSight.First);
        scrollTask.Show<GuildActItemTaskLine>(_datas.Count, (line, row) => line.SetData(_datas[row], this));
        if (before != _datas.Count && before > 0) scrollTask.Refill(Math.Min(top, _datas.Count - 1));
        if (chosen is not null) SetSelectedData(chosen);
        else if (OwnRow is >= 0 and var row)
        {
            scrollTask.ScrollTo(row, TO_OWN);
            SetSelectedData(_datas[row].tasks[0]);
        }
        else SetSelectedData(null);
    }

    /// <summary>
    /// Finds the player's entry only at the start of a row, and gives -1 otherwise. Where _GetDatas
    /// inserts that entry itself, it goes to the very front.
    /// </summary>
    int OwnRow =>
        _datas.FindIndex(static row => row.type == GuildActItemTaskLine.Type.TaskRecv
            && row.tasks is [RespGuildActTasking { playerId: var who }, ..] && who == Self);

    // ---- what is chosen

    /// <param name="data">An entry of the board; null: an invitation to choose one.</param>
    public void SetSelectedData(IGetHash? data)
    {
        // Set before the event, as the cards compare their own hash with it.
        _selectedHash = data?.GetHash() ?? "";
        taskDetail.SetData(data, this);
        selectChangeEvent?.Invoke();
    }

    public string GetSelectedHash() => _selectedHash;

    /// <summary>Whether another entry can be chosen, which isn't so while something moves.</summary>
    public bool CanSwitchSelect() => _canSwitch;

    public void EnableSwitchSelect(bool enable)
    {
        // panelAnim also carries the flying copy, so a flight has to lock selection first.
        panelAnim.SetActive(!enable);
        _canSwitch = enable;
    }

    // ---- a taken card flies to the player's own place

    public void PlayReceiveTaskAnim()
    {
        if (moduleGuildAct.lastWaitTask is not { } held) return;
        EndFlight();
        _routine = StartRoutine(_ShowReceiveTaskAnim(held));
    }

    void EndFlight()
    {
        _routine?.Stop();
        _routine = null;
        if (_tempObj.Exists()) _tempObj.Destroy();
        _tempObj = null;
        EnableSwitchSelect(true);
    }

    GuildActItemTaskInfo? CellOf(string hash) => scrollTask.Node.All<GuildActItemTaskInfo>().FirstOrDefault(cell => cell.HasData(hash));

    /// <summary>Lets a taken card fly to the player's own place. If one of the two places isn't on the board by now,
    /// the task comes there without a flight.</summary>
    IEnumerator _ShowReceiveTaskAnim(RespGuildActWaitTask held)
    {
        EnableSwitchSelect(false);
        scrollTask.StopMovement();
        yield return Wait.Seconds(PAUSE);
        int from = _datas.FindIndex(row => row.tasks.Any(task => task.GetHash() == held.GetHash()));
        var (first, last) = scrollTask.InSight;
        // Rows at the edge count as out of sight, since they may be cut off: with rows 2 to 5 in
        // view, only 3 and 4 need no scrolling.
        if (from >= 0 && (from <= first || from >= last))
        {
            scrollTask.ScrollTo(from, TO_TAKEN);
            yield return Wait.Seconds(PAUSE * 2);
        }
        if (CellOf(held.GetHash()) is { } cell)
        {
            // The mark goes off before the copy is made, and SwitchToWait comes after it, so the
            // copy shows the task and no reservation. It hangs on panelAnim, outside the list, and
            // scrolling doesn't carry it along.
            cell.imageReserve.Node.SetActive(false);
            _tempObj = cell.Node.Copy(panelAnim);
            _tempObj.Position = cell.Node.Position;
            cell.SwitchToWait();
            if (OwnRow is >= 0 and var row && row > scrollTask.InSight.Last - 1)
            {
                scrollTask.ScrollTo(Math.Max(0, row - 1), TO_PLACE);
                yield return Wait.Seconds(PAUSE * 2);
            }
            if (CellOf("recvTask@" + Self) is { } place)
            {
                // The two easings bend the path: x starts slowly, y fast.
                var end = panelAnim.ToLocal(place.Node.Position);
                _tempObj.LocalMoveX(end.X, FLIGHT).SetEase(Ease.InQuad);
                _tempObj.LocalMoveY(end.Y, FLIGHT).SetEase(Ease.OutCubic);
                yield return Wait.Seconds(FLIGHT);
            }
        }
        // Reached without a flight too. The held card must be cleared before the redraw, or
        // _GetDatas would put the empty landing place back; the hash keeps the new task chosen.
        // EndFlight stops this very routine, so no yield may follow it.
        _selectedHash = "recvTask@" + Self;
        moduleGuildAct.lastWaitTask = null;
        EndFlight();
        RefreshTaskList();
    }
}
