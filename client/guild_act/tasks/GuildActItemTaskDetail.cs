/*
 * Fills the large panel beside the board for one entry: a waiting task, a task in a member's
 * hands, or nothing. SetData is the way in; it stops what the previous entry left running, then
 * hands over to ShowWaiting or ShowTaken, which both build on ShowTask and may set _tick for work
 * each second. The button handlers read _taskWait and _taskRecv at the moment of the tap. When the
 * player's own task has reached its target, the routine Finish locks selection on the page, plays
 * the effect and then hands the task in.
 */
using System.Collections;
using static Town.RespCommon;

namespace Town;

/// <summary>The chosen task, large, with everything that can be done about it.
/// When the player's own task is done, an invitation to choose the next one takes its place.</summary>
public sealed class GuildActItemTaskDetail : Component
{
    /// <summary>
    /// In seconds. Finish waits for it twice, so 2 seconds pass before a done task is handed in.
    /// </summary>
    const float FADE = 1;

    public Image imageBg, rawIcon, rawHead;
    public Node panelTask, panelBuy, btnBuy, panelDefault, panelFinish, panelDetail, panelFlag, imageGoto, txtDone, panelTime, panelScore,
        panelCoin, btnDelete, btnStart, btnReserve, panelSpeed, btnSpeed, panelEffect;
    public Image[] rawIcons;
    public Text txtTaskNum, txtBuyCost, txtTitle, txtCount, txtTaskTime, txtScore, txtCoin, txtWaitTime, txtSpeedCost;
    public GuildActTipsReserve tipsReserve;

    GuildActPageTask _ctrl;
    /// <summary>
    /// This and _taskRecv are casts of the one entry given to SetData. With null both are null, and
    /// Start, Delete, Reserve and Go do nothing.
    /// </summary>
    RespGuildActWaitTask? _taskWait;
    RespGuildActTasking? _taskRecv;
    Routine? _routine;

    /// <summary>Runs each second: a countdown, or a check whether the task can be reserved again.</summary>
    Action? _tick;
    /// <summary>
    /// Tells SetData that a Finish it has stopped left selection locked.
    /// </summary>
    bool _isPlayingAnim;

    static string Self => moduleUser.userId;

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    static string Price(int gems) => gems < 1 ? UtilsFunc.I18n("btn.free") : $"{gems}";

    protected override void OnCreated()
    {
        // Ends at the shorter of the two arrays; icons without a task id keep their texture.
        for (int i = 0; i < rawIcons.Length; i++)
            if (i < ModuleGuildAct.IconTaskIds.Length)
                rawIcons[i].SetTexture(moduleTpl.GetGuildActivityTaskTpl(ModuleGuildAct.IconTaskIds[i])?.icon);
        imageGoto.OnTap(Go);
        btnDelete.OnTap(Delete);
        btnStart.OnTap(Start);
        btnReserve.OnTap(Reserve);
        btnSpeed.OnTap(() =>
        {
            if (_taskWait is { status: QMConfig.GUILD_ACT_TASK_STATUS_DELETE } wait)
                GuildActConfirmView.Show(GuildActConfirmView.Type.SpeedTask, wait);
        });
        btnBuy.OnTap(static () => { if (moduleGuildAct.CanBuyTask()) GuildActConfirmView.Show(GuildActConfirmView.Type.BuyTaskTimes); });
        rawHead.Node.OnTap(() =>
        {
            if (IsKeptByOther)
                tipsReserve.Show(rawHead.Node, _taskWait!.time, moduleGuild.GetMemberInfo(_taskWait.retainPlayerId)?.name ?? "");
        });
        Repeat(() => _tick?.Invoke(), 1, 1);
    }

    /// <summary>
    /// False as well if nothing waits or the reservation is the player's own; when it is true,
    /// _taskWait is set.
    /// </summary>
    bool IsKeptByOther => _taskWait is { status: QMConfig.GUILD_ACT_TASK_STATUS_RETAIN } wait && wait.retainPlayerId != Self;

    /// <param name="data">Null: an invitation to choose something.</param>
    public void SetData(IGetHash? data, GuildActPageTask ctrl)
    {
        _taskWait = data as RespGuildActWaitTask;
        _taskRecv = data as RespGuildActTasking;
        _ctrl = ctrl;
        // The old tick and routine must go before anything is drawn, or they would write their
        // countdown and fades into the new entry's panel.
        _tick = null;
        _routine?.Stop();
        _routine = null;
        // A Finish stopped halfway doesn't reach its own unlock, so the page is released here;
        // otherwise no card could be chosen by a tap.
        if (_isPlayingAnim) ctrl.EnableSwitchSelect(true);
        _isPlayingAnim = false;
        tipsReserve.Hide();
        imageBg.SetSpriteTo("wait_normal");
        foreach (var part in (Node[])[panelFlag, panelDefault, panelFinish, panelDetail, panelSpeed, panelEffect]) part.SetActive(false);
        // Kills fades that a stopped Finish left running and restores full opacity, as these
        // panels are reused.
        foreach (var part in (Node[])[panelDefault, panelFinish, panelDetail]) Fade(part, 1, 0);
        bool canOnlyBuy = !moduleGuildAct.HasRecvCount() && moduleGuildAct.CanBuyTask();
        panelBuy.SetActive(canOnlyBuy);
        panelTask.SetActive(!canOnlyBuy);
        txtBuyCost.Value = Price(moduleGuildAct.GetActTpl()?.buyTaskCost ?? 0);
        // What is left of the maximum: with 5 allowed and 2 received it reads 3/5.
        txtTaskNum.Value = $"{moduleGuildAct.GetTaskMaxCount() - moduleGuildAct.GetTaskRecvCount()}/{moduleGuildAct.GetTaskMaxCount()}";
        // A taken entry with an empty taskId is the landing place that the page adds during a
        // flight; like null, it gets the invitation.
        if (_taskWait is { } wait) ShowWaiting(wait);
        else if (_taskRecv is { taskId: not "" } taken) ShowTaken(taken);
        else Invitation.SetActive(true);
    }

    /// <summary>What is shown when nothing is chosen: an invitation to choose a task, or to wait for the next round.</summary>
    Node Invitation => moduleGuildAct.HasRecvCount() ? panelDefault : panelFinish;

    static void Fade(Node part, float alpha, float time)
    {
        var whole = part.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        if (time <= 0) whole.Alpha = alpha;
        else whole.Fade(alpha, time);
    }

    /// <summary>
    /// Common to both kinds of entry. It switches the task's buttons off, so callers must run it
    /// first and then turn on what applies.
    /// </summary>
    void ShowTask(TplGuildActivityTask? task, bool isTaken)
    {
        panelDetail.SetActive(true);
        foreach (var part in (Node[])[panelScore, panelCoin, panelTime]) part.SetActive(true);
        foreach (var part in (Node[])[imageGoto, txtDone, rawHead.Node, btnDelete, btnStart, btnReserve]) part.SetActive(false);
        btnReserve.Grey(false);
        bool isSeason = task?.IsSeasonTask() == true, isRandom = task?.IsRandomTask() == true;
        string style = isTaken ? "recv" : "wait";
        panelFlag.SetActive(isSeason);
        imageBg.SetSpriteTo($"{style}_{(isSeason ? "season" : "normal")}");
        txtCoin.SetColorTo(isSeason ? "season" : style);
        txtTitle.Value = isRandom ? UtilsFunc.I18n("ui.guild.act.task.random") : task?.GetTaskDesc() ?? "";
        rawIcon.SetTexture(task?.icon);
        txtCount.Value = $"x{task?.targetNum}";
        // A random task gives away neither its amount nor its time, and has a general title.
        txtCount.Node.SetActive(!isRandom);
        panelTime.SetActive(!isRandom);
        txtScore.Value = $"{task?.score}";
        txtCoin.Value = $"{(task is null ? 0 : GuildContest.CoinsOf(task, moduleGuildAct.GetActTpl()))}";
    }

    void EverySecond(Action tick)
    {
        // Assigning replaces an earlier tick; the call at once spares the player a stale text for
        // the first second.
        _tick = tick;
        tick();
    }

    /// <summary>Shows the time left for a task, which is never more than the stage has left.</summary>
    void CountDown(Func<int> left)
    {
        // The end of the stage is read once and limits each later tick. With 600 seconds for the
        // task and 200 left in the stage, the text shows 200; at 0 or below it is empty.
        int key = moduleGuildAct.GetNextKeyTime();
        EverySecond(() =>
            txtTaskTime.Value = Math.Min(left(), key - Now) is > 0 and var seconds ? TimeManager.FormatCountdown2(seconds) : "");
    }

    // ---- on the board

    void ShowWaiting(RespGuildActWaitTask wait)
    {
        if (wait.status == QMConfig.GUILD_ACT_TASK_STATUS_DELETE)
        {
            panelSpeed.SetActive(true);
            EverySecond(() =>
            {
                // The price follows the time left, so it is worked out anew each second.
                int left = wait.time - Now;
                txtWaitTime.Value = left > 0 ? TimeManager.FormatCountdown2(left) : "";
                txtSpeedCost.Value = Price(GuildContest.HurryPrice(moduleGuildAct.GetActTpl(), left));
            });
            return;
        }
        if (wait.status > QMConfig.GUILD_ACT_TASK_STATUS_DELETE) return;
        var task = moduleTpl.GetGuildActivityTaskTpl(wait.taskId);
        ShowTask(task, isTaken: false);
        // The task hasn't begun, so its full time stands still until the stage has less than that
        // left.
        CountDown(() => task?.time ?? 0);
        // The held card is already taken and only awaits its flight. The page puts that very
        // object into its rows, so the comparison recognises it.
        bool isOpen = GuildActItemTaskInfo.LockOf(task) == "" && wait != moduleGuildAct.lastWaitTask;
        btnStart.SetActive(isOpen && moduleGuildAct.CanStartTask());
        btnReserve.SetActive(moduleGuild.CanRetainTask());
        // Returns before the cooldown checks below, which concern only a card without a
        // reservation.
        if (wait.status == QMConfig.GUILD_ACT_TASK_STATUS_RETAIN)
        {
            btnReserve.Grey(true);
            rawHead.Node.SetActive(IsKeptByOther);
            if (IsKeptByOther) rawHead.SetFace(moduleGuild.GetMemberInfo(wait.retainPlayerId)?.icon);
            btnDelete.SetActive(!IsKeptByOther && moduleGuild.CanDeleteTask());
            return;
        }
        btnDelete.SetActive(moduleGuild.CanDeleteTask());
        if (!isOpen) btnReserve.SetActive(false);
        else if (moduleGuildAct.CanReserveIndex(wait.index)) btnReserve.Grey(!moduleGuildAct.CanReserveTask());
        else
        {
            btnReserve.Grey(true);
            // Added to the countdown, so it must come after CountDown, which assigns _tick. Once
            // the place can be reserved, SetData rebuilds the panel and drops this check.
            _tick += () => { if (moduleGuildAct.CanReserveIndex(wait.index)) SetData(wait, _ctrl); };
        }
    }

    void Start()
    {
        if (_taskWait is { status: < QMConfig.GUILD_ACT_TASK_STATUS_DELETE } wait)
            GuildActConfirmView.Show(GuildActConfirmView.Type.StartTask, wait, (Action)_ctrl.PlayReceiveTaskAnim);
    }

    void Delete()
    {
        // A card on the board needs the guild right and mustn't be reserved by another member; the
        // player's own taken task needs no such right.
        if (_taskWait is { status: QMConfig.GUILD_ACT_TASK_STATUS_WAIT or QMConfig.GUILD_ACT_TASK_STATUS_RETAIN } wait && !IsKeptByOther
                && moduleGuild.CanDeleteTask())
            GuildActConfirmView.Show(GuildActConfirmView.Type.DeleteTask, wait);
        else if (_taskRecv is { } taken && taken.playerId == Self) GuildActConfirmView.Show(GuildActConfirmView.Type.DeleteTask, taken);
    }

    void Reserve()
    {
        if (_taskWait is not { status: < QMConfig.GUILD_ACT_TASK_STATUS_DELETE } wait) return;
        // The order decides the answer: cancelling one's own reservation comes first and asks for
        // no right, then a place on cooldown shows its time, then the missing right, the used-up
        // count and the lack of a received task each have their tip.
        if (wait.status == QMConfig.GUILD_ACT_TASK_STATUS_RETAIN && !IsKeptByOther)
            GuildActConfirmView.Show(GuildActConfirmView.Type.CancelReserve, wait);
        else if (wait.status == QMConfig.GUILD_ACT_TASK_STATUS_WAIT && !moduleGuildAct.CanReserveIndex(wait.index))
            tipsReserve.Show(btnReserve, moduleGuildAct.GetReserveCd(wait.index));
        else if (!moduleGuild.CanRetainTask()) Tip("ui.guild.act.task.lock.retain");
        else if (!moduleGuildAct.HasRecvCount()) Tip("ui.guild.act.task.lock.times");
        else if (!moduleGuildAct.HasReceivedTask()) Tip("ui.guild.act.task.lock.notask");
        else GuildActConfirmView.Show(GuildActConfirmView.Type.ReserveTask, wait);
    }

    // ---- in somebody's hands

    void ShowTaken(RespGuildActTasking taken)
    {
        var task = taken.GetTaskTpl();
        ShowTask(task, isTaken: true);
        CountDown(() => taken.time - Now);
        if (taken.playerId != Self)
        {
            panelCoin.SetActive(false);
            return;
        }
        // Without HUD data the progress counts as 0, and a target above that stays unfinished.
        int done = moduleGuildAct.GetActDataForHUD()?.curr ?? 0;
        imageGoto.SetActive(task is { gologicId: not "" });
        btnDelete.SetActive(true);
        txtCount.Value = $"{done}/{task?.targetNum}";
        if (task is null || done < task.targetNum) return;
        // Drops the tick that CountDown has just set, since the time panel disappears and Finish
        // takes over.
        _tick = null;
        foreach (var part in (Node[])[panelTime, imageGoto, btnDelete]) part.SetActive(false);
        txtDone.SetActive(true);
        moduleGuildAct.ResetTaskHud();
        _routine = StartRoutine(Finish());
    }

    /// <summary>Lets the finished task sparkle and fade into the next invitation, and only then hands it in.</summary>
    IEnumerator Finish()
    {
        // A SetData within the next two seconds stops this before the task is handed in; if the
        // entry is still the player's done task, ShowTaken starts it afresh.
        _isPlayingAnim = true;
        _ctrl.EnableSwitchSelect(false);
        panelEffect.SetActive(true);
        panelEffect.LocalScale = new(0.2f);
        panelEffect.Scale(1, FADE).SetEase(Ease.OutBack);
        SoundManager.Instance.PlayEffect("task_done");
        yield return Wait.Seconds(FADE);
        var next = Invitation;
        next.SetActive(true);
        // SetData left the alpha at 1, so it is set to 0 first; the invitation then appears while
        // the task fades.
        Fade(next, 0, 0);
        Fade(next, 1, FADE);
        Fade(panelDetail, 0, FADE);
        yield return Wait.Seconds(FADE);
        panelEffect.SetActive(false);
        _isPlayingAnim = false;
        _ctrl.EnableSwitchSelect(true);
        // Comes last because RefreshTaskList leads back into SetData, which stops this very
        // routine.
        if (moduleGuildAct.HasTaskReward()) moduleGuildAct.GuildFinishTask().Forget();
        else _ctrl.RefreshTaskList();
    }

    void Go()
    {
        // An unknown destination ends the method before the view is closed, so the player stays
        // where they are.
        if (_taskRecv is not { } taken || taken.playerId != Self || moduleTpl.GetGoLogicTpl(taken.GetTaskTpl()?.gologicId) is not { } way)
            return;
        GUIManager.Instance.HideLayout(LayoutType.GuildActView);
        moduleItem.GotoWithLogicParams(way);
    }
}
