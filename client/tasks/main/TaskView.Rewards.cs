using System.Collections;

namespace Town;

// What a task gives pops up in the middle and flies to where it counts.
public partial class TaskView
{
    const float POPS = 0.3f, STAYS = 0.7f, FLIES = 0.4f, SMALL = 0.5f;

    public Node exp_pos, gold_pos, power_pos, item_pos, reproduction_pos, prize_pos, score_pos;
    public LayoutGroup rewardLayout;
    public RewardItemEx[] rewardItemEx;

    Routine? _thanks;

    /// <summary>Whether a reward is on its way. Stories wait for it.</summary>
    public static bool IsPaying => moduleView.GetLayout(LayoutType.TaskView) is TaskView { isShow: true } view
        && (view._thanks is { IsOver: false } || IsAsking);

    static bool IsAsking => moduleNet.IsWaiting<ReqGetTaskReward>();

    /// <summary>Whether the window has shown a reward since it was opened.</summary>
    public bool HasPaid => _thanks is { IsOver: true };

    public IEnumerator RewardEffectCoroutine(int task_id) =>
        ExternalRewardEffectCoroutine(moduleTpl.GetTaskMainTpl(task_id) is { } row ? ModuleTask.RewardsOf(row) : []);

    public IEnumerator ExternalRewardEffectCoroutine(List<RewardItemData> rewards)
    {
        SoundManager.Instance.PlayEffect("task_done");
        rewardLayout.Enabled = true;
        for (int i = 0; i < rewardItemEx.Length; i++)
        {
            var cell = rewardItemEx[i];
            bool isShown = i < rewards.Count;
            Tweens.Kill(cell.Node);
            cell.Node.SetActive(isShown);
            cell.Node.GetOrAdd<AlphaGroup>().Alpha = 1;
            if (!isShown) continue;
            cell.SetData(rewards[i].rewardType, rewards[i].rewardId, rewards[i].rewardCount, "ffffff");
            cell.Node.LocalScale = new(SMALL);
            cell.Node.Scale(1, POPS).SetEase(Ease.OutBack);
        }
        yield return Wait.Seconds(STAYS);
        rewardLayout.Enabled = false; // now they may leave their places
        for (int i = 0; i < Math.Min(rewards.Count, rewardItemEx.Length); i++)
        {
            var cell = rewardItemEx[i].Node;
            cell.DOMoveParabola(CounterOf(rewards[i]).Position, FLIES);
            cell.GetOrAdd<AlphaGroup>().Fade(0, FLIES).SetEase(Ease.InQuint)
                .OnComplete(static () => CsNetworkHandler.CheckEnengyChange(false));
        }
        yield return Wait.Seconds(FLIES);
    }

    Node CounterOf(RewardItemData reward) => reward.rewardType switch
    {
        QMConfig.MAPITEM_TYPE_BUILD => prize_pos,
        QMConfig.MAPITEM_TYPE_FINANCE => gold_pos,
        QMConfig.MAPITEM_TYPE_STAMINA => power_pos,
        QMConfig.MAPITEM_TYPE_EXP => exp_pos,
        QMConfig.MAPITEM_TYPE_ITEM => moduleTpl.GetItemTpl(reward.rewardId)?.logic switch
        {
            QMConfig.ITEM_LOGIC_UNLOCK_BADGE or QMConfig.ITEM_LOGIC_UNLOCK_ICON => exp_pos,
            QMConfig.ITEM_LOGIC_SCORE_RANK => score_pos,
            _ => moduleTpl.IsReproductionCurrency(reward.rewardId) ? reproduction_pos : item_pos
        },
        _ => item_pos
    };

    /// <summary>Shows what a task gave after an exchange, if the window is open.</summary>
    public static async Task ShowReward(int taskId, List<RewardItemData> rewards)
    {
        if (moduleView.GetLayout(LayoutType.TaskView) is not TaskView view) return;
        if (view.isShow) await view.ShowReward(view.ExternalRewardEffectCoroutine(rewards), taskId);
        else if (RateView.CheckFirstShow($"{taskId}")) view.Hide();
    }

    async Task ShowReward(IEnumerator effect, int taskId)
    {
        StopAllRoutines();
        var thanks = _thanks = StartRoutine(effect);
        if (IsInterrupted) obj_main.SetActive(false);
        else ShowTaskList();
        try { await thanks.Task; }
        catch (OperationCanceledException) { return; } // the window has closed, or the next task was claimed
        if (RateView.CheckFirstShow($"{taskId}")) Hide();
        else if (IsInterrupted) GiveWay();
        else if (!obj_main.ActiveSelf && !obj_sub.ActiveSelf) ShowTaskList();
    }

    /// <summary>Whether a talk or a new level is about to replace the list, before the player could read it.</summary>
    static bool IsInterrupted => StoryDataManager.Instance.HasNext || moduleUser.OwesLevelUp;

    /// <summary>Closes the window if a story is waiting. Later it would interrupt the way to the next task.</summary>
    public static void GiveWay()
    {
        if (StoryDataManager.Instance.HasNext) GUIManager.Instance.HideLayout(LayoutType.TaskView);
    }
}
