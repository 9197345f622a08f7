/*
 * Fills one page of the task details: who asks, the rewards, and a row for each goal. TaskView
 * passes in the task, the page's index and the action that turns to it. Rewards and goals go into
 * fixed sets of cells, and those left over are hidden.
 */
namespace Town;

/// <summary>The details of a task, with everything that is to be done for it.</summary>
public sealed class TaskSubItem : Component
{
    const int SURE_OF_THE_WAY = 10;

    public Node Mask_item, bg;
    public Text lblName, lblDesc;
    public Picture tex_npc;
    public Picture[] rewardIcons;
    public Node[] reward_items;
    public Text[] rewardNums;
    public Node[] rewardConvertIcons;
    public TaskSubCondition[] sub_tasks_ui;

    [NonSerialized] public int subIndex;

    /// <param name="turn">Brings this page to the middle.</param>
    public void SetData(Player.MainTask task, int index, Action turn)
    {
        // Set before anything can return early, because TaskView reads it to learn which page has
        // reached the middle.
        subIndex = index;
        if (moduleTpl.GetTaskMainTpl(task.ConfigId) is not { } row) return;
        lblName.Value = UtilsFunc.I18n(row.nameId);
        lblDesc.Value = UtilsFunc.I18n(row.desc);
        tex_npc.SetTexture(moduleTpl.GetNPCTpl(row.npcId)?.icon);
        Mask_item.OnTap(static () => GUIManager.Instance.HideLayout(LayoutType.TaskView));
        bg.OnTap(turn);
        ShowRewards(row);

        var goals = TaskDataManager.Instance.GetSubTaskByMainTaskID(task);
        bool mayPulse = PlayerDataManager.Instance.Player is { Level: < SURE_OF_THE_WAY }, isExit = row.id == Settings.RiftExitTaskMainId;
        for (int i = 0; i < sub_tasks_ui.Length; i++)
        {
            // Goals are matched by id in the order of the config, not by their place in the
            // player's list; a row without a match is hidden.
            var goal = i < row.subTaskList.Length ? goals.Find(goal => goal.Id == row.subTaskList[i].ToInt()) : null;
            sub_tasks_ui[i].Node.SetActive(goal is not null);
            if (goal is null || moduleTpl.GetTaskSubTpl(goal.ConfigId) is not { } goalRow) continue;
            sub_tasks_ui[i].SetData(task.Id, goalRow, goal, isExit, mayPulse);
            // Only the first goal with a way to go pulses: if goal 1 is finished and 2 and 3 are
            // open with a button, just 2 does. This has to follow SetData, which supplies what
            // CanGo reads.
            mayPulse &= !sub_tasks_ui[i].CanGo;
        }
    }

    void ShowRewards(TplTaskMain row)
    {
        var rewards = ModuleTask.RewardsOf(row);
        for (int i = 0; i < reward_items.Length; i++)
        {
            reward_items[i].SetActive(i < rewards.Count);
            if (i >= rewards.Count) continue;
            rewardIcons[i].SetTexture(rewards[i].icon);
            rewardNums[i].Value = $"{rewards[i].rewardCount}";
            moduleView.BindTipsForReward(reward_items[i], rewards[i].rewardId, rewards[i].rewardType,
                rewards[i].rewardCount, isHide: false);
            // Rewards are tested one at a time, so the mark lands on the very one that would be
            // converted.
            rewardConvertIcons[i].SetActive(moduleTask.ConversionsOf([rewards[i]], row.OwnerMapIds).Count > 0);
        }
    }
}
