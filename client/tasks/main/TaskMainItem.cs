/*
 * Fills one card of the task list from the player's task and its config row, and switches it
 * between open goals and claimable rewards. TaskView calls SetData for each card it shows and
 * later sets IsCenter as cards are dragged through the middle. A tap goes back to the view with
 * the card's index, so cards and main_task_list have to stay in step. Tweens run on the card
 * itself and on its two pulsing parts, and each is killed before its part is used anew.
 */
namespace Town;

/// <summary>The card of somebody who needs help: what they ask for, or the reward once it is done.</summary>
public sealed class TaskMainItem : Component
{
    const float ASIDE = 0.8f, COMES = 0.1f, PULSE = 1.2f, BEAT = 0.7f;
    const int BEGINNER = 3;

    public Picture tex_npc;
    public Text lbl_name;
    public Node bg_demand, mark_new;
    public Picture[] tex_demand;
    public Node[] spr_demand_mark;
    public Text[] lbl_demand;
    public Node btn_claim, obj_done_eff;

    /// <summary>What it gives, as soon as there is nothing left to do.</summary>
    public RewardItemEx[] gains;
    public Picture map_border_bg, map_border_up;
    public Node border_bg, guide_anim_obj, obj_task_lock;
    public Image[] obj_task_bg;

    bool isCenter;

    public int TaskIndex { get; private set; }

    /// <summary>Whether it stands in the middle, in full size.</summary>
    public bool IsCenter
    {
        get => isCenter;
        set
        {
            // A repeated notice of the same state must not restart the tween.
            if (isCenter == value) return;
            isCenter = value;
            Tweens.Kill(Node);
            // The guide is updated only when the scaling ends, so it appears on a card that has
            // reached its full size.
            Node.Scale(value ? 1 : ASIDE, COMES).SetEase(Ease.Linear).OnComplete(Point);
        }
    }

    public void SetData(Player.MainTask task_data, int index, TaskView view)
    {
        if (moduleTpl.GetTaskMainTpl(task_data.ConfigId) is not { } row) return;
        TaskIndex = index;
        // Sets the field, not the property: a freshly filled card takes its size at once instead
        // of growing into it.
        isCenter = task_data.Id == view.CurMainID;
        Node.LocalScale = new(isCenter ? 1 : ASIDE);
        Point();
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        tex_npc.SetTexture(moduleTpl.GetNPCTpl(row.npcId)?.iconRound);
        Frame(row);
        ShowGoals(task_data, row);
        ShowChain(view);
        Node.Find("btn_click")!.OnTap(() => view.OnClickTaskMainItem(index).Forget());
    }

    /// <summary>Event maps have frames of their own.</summary>
    void Frame(TplTaskMain row)
    {
        var map = row.OwnerMapIds is [var owner, ..] ? moduleTpl.GetMapTpl(owner) : null;
        Show(map_border_bg, map?.taskBorderIcon);
        Show(map_border_up, map?.taskBorderUpIcon);
        // The plain border stands in when the map has no border icon, or an empty one.
        border_bg.SetActive(map?.taskBorderIcon is not { Length: > 0 });

        static void Show(Picture border, string[]? icon)
        {
            border.Node.SetActive(icon is { Length: > 0 });
            if (icon is { Length: > 0 }) border.SetTexture(icon);
        }
    }

    void ShowGoals(Player.MainTask task, TplTaskMain row)
    {
        var goals = TaskDataManager.Instance.GetSubTaskByMainTaskID(task);
        // This is also true for an empty list, so a task without goals shows as done.
        bool isDone = goals.TrueForAll(static goal => goal.IsFinish);
        obj_done_eff.SetActive(isDone);
        btn_claim.SetActive(isDone);
        bg_demand.SetActive(!isDone);
        mark_new.SetActive(!isDone && TaskDataManager.Instance.IsNewTask(task.Id));
        var rewards = ModuleTask.RewardsOf(row);
        for (int i = 0; i < gains.Length; i++)
        {
            gains[i].Node.SetActive(isDone && i < rewards.Count);
            if (i < rewards.Count) gains[i].SetData(rewards[i].rewardType, rewards[i].rewardId, rewards[i].rewardCount, "ffffff");
        }
        if (isDone) return;
        if (row.subTaskList.Length != goals.Count)
            Log.Error($"config.subTaskList.Length{row.subTaskList.Length} != sub_task.Count{goals.Count}! for {task.Id}");
        // The smaller count keeps both lists in range when config and player data differ: 3
        // configured goals and 2 received ones give 2 cells.
        tex_demand.Show(Math.Min(row.subTaskList.Length, goals.Count), (cell, i) =>
        {
            cell.SetTexture(moduleTpl.GetTaskSubTpl(goals[i].ConfigId)?.icon);
            spr_demand_mark[i].SetActive(goals[i].IsFinish);
            int count = moduleTpl.GetTaskSubTpl(goals[i].ConfigId)?.count ?? 0;
            // Only an open goal that needs at least 2 shows numbers, such as 2/5; a single step
            // has nothing to count.
            lbl_demand[i].Value = goals[i].IsFinish || count < 2 ? "" : $"{goals[i].CurrentProgress}/{count}";
        });
    }

    /// <summary>If the player was sent to a later task, the cards behind this one show how far along its chain they are.</summary>
    void ShowChain(TaskView view)
    {
        // Both pulses stop before the early return below, or a card filled again without a chain
        // would go on beating.
        Beat(btn_claim, beats: false);
        Beat(bg_demand, beats: false);
        // The position of the player's task in the chain, or -1 if no task is locked or the chain
        // has just one link.
        int reached = view.lock_TaskID > 0 && view.Chain is { Count: > 1 } chain && view.CurrentOfChain() is { } current
            ? chain.IndexOf(current)
            : -1;
        obj_task_lock.SetActive(reached >= 0);
        if (reached < 0) return;
        for (int i = 0; i < obj_task_bg.Length; i++)
        {
            obj_task_bg[i].Node.SetActive(i <= reached);
            // Each layer is fainter than the one before: 4 layers get an alpha of 1, 0.75, 0.5 and
            // 0.25.
            obj_task_bg[i].Color = Color.White with { A = (obj_task_bg.Length - i) / (float)obj_task_bg.Length };
        }
        Beat(btn_claim, beats: true);
        Beat(bg_demand, beats: true);
    }

    static void Beat(Node part, bool beats)
    {
        Tweens.Kill(part);
        // A killed tween leaves the part at whatever size it had, so the scale is reset before a
        // new pulse starts.
        part.LocalScale = Vector3.One;
        if (beats) part.Scale(PULSE, BEAT).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <summary>
    /// Without an account the pattern fails and the guide stays hidden.
    /// </summary>
    void Point() =>
        guide_anim_obj.SetActive(isCenter && !StoryDataManager.Instance.IsCurrentStoryPlaying()
            && moduleUser.account is { level: <= BEGINNER });
}
