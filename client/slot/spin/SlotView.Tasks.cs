/*
 * Keeps the task bar and its basket in step with the module's task data. RefreshTask is the way
 * in: it either fills the bar to the current progress or, if tasks are completed, fills it to the
 * top and lets PayTask follow. PayTask sends off the rewards, puts up the next basket and calls
 * RefreshTask again, so baskets are emptied in a loop. _isPaying keeps other calls out meanwhile
 * and tells Release to leave the counters alone.
 */
using static Town.QMConfig;

namespace Town;

// The slot machine's tasks: special symbols (eggs) from the reels fill a basket. A full one pays, and the next one stands there; several
// are emptied one after the other.
public partial class SlotView
{
    const float FULL = 2; // seconds for a whole bar

    public Slider sld_task;
    public Text txt_task;
    public Picture img_task;
    public Node obj_task_rewards;
    public CommonItem[] task_rewards;

    string _task_id = "";
    /// <summary>
    /// The progress shown at this moment, which lags behind the task data while the bar runs.
    /// </summary>
    float _task_max, _task_progress;
    List<RespSlot.SpinReward> _curTaskReward = [];
    Tween? _taskTween;

    /// <summary>Whether a basket is being emptied.</summary>
    bool _isPaying;

    public void RefreshTask(bool isInit)
    {
        // A second call during payment would start another FillTo and kill the tween that carries
        // PayTask, so the basket would never pay. Only a fresh start may break in.
        if (moduleSlot.GetTaskData() is not { } task || (_isPaying && !isInit)) return;
        if (isInit)
        {
            _isPaying = false;
            SetCurTaskData(task.taskId, task.current);
            // On opening, the bar jumps to the current state and completed tasks are dropped
            // without a show. The branch below drops them too when there is no basket, because
            // OnClickSpin doesn't spin while any are counted.
            moduleSlot.ClearCompletedTask();
        }
        else if (_task_max <= 0) moduleSlot.ClearCompletedTask();
        else if (moduleSlot.GetCurCompletedTasksCount() > 0)
        {
            _isPaying = true;
            FillTo(_task_max).OnComplete(PayTask);
        }
        else
        {
            // A new task starts from an empty bar, so that its progress is seen to grow.
            if (task.taskId != _task_id) SetCurTaskData(task.taskId, 0);
            FillTo(task.current);
            // Automatic spins go on from here after the last basket, since OnClickSpin starts none
            // while baskets are due. It does nothing while taps are still blocked.
            _OnBlockUpdate();
        }
    }

    Tween FillTo(float progress)
    {
        _taskTween?.Kill();
        // The time follows the distance, so the bar always moves at the same speed: from 3 to 8 of
        // 10 takes 5 * 2 / 10 = 1 second.
        return _taskTween = Tweens.Value(sld_task, MathF.Abs(progress - _task_progress) * FULL / _task_max,
            () => _task_progress, ShowProgress, progress);
    }

    void ShowProgress(float progress)
    {
        _task_progress = progress;
        txt_task.Value = $"{(int)progress}/{(int)_task_max}";
        sld_task.Value = progress / _task_max;
    }

    void PayTask()
    {
        if (!isShow) return;
        string next = moduleSlot.GetNextCompletedTaskId(_task_id);
        bool isFinal = next == "";
        // Must come before SetCurTaskData, which replaces _curTaskReward with the rewards of the
        // next basket.
        PlayCurTaskRewardAnimation(isFinal);
        SetCurTaskData(isFinal ? moduleSlot.GetTaskData()!.taskId : next, 0);
        // Has to be cleared first, or RefreshTask would return at once and the loop would end
        // here.
        _isPaying = false;
        RefreshTask(isInit: false);
    }

    /// <summary>Shows the basket for a task. If the task has no row, or needs nothing, there is no basket.</summary>
    void SetCurTaskData(string taskId, int current)
    {
        var row = moduleTpl.GetSlotMachineTaskTpl(taskId);
        _task_id = taskId;
        _task_max = row?.count ?? 0;
        foreach (var piece in (Node[])[sld_task.Node, img_task.Node, obj_task_rewards]) piece.SetActive(_task_max > 0);
        if (row is null || _task_max <= 0) return;
        ShowProgress(current);
        img_task.SetTexture(_tpl?.specialIcon);
        // Keeps only items that stand for money or stamina; other rewards in the row are neither
        // shown nor flown.
        _curTaskReward =
        [
            .. from reward in row.RewardItems
               where reward.rewardType == MAPITEM_TYPE_ITEM
               let logic = moduleTpl.GetItemTpl(reward.rewardId)?.logic switch
               {
                   ITEM_LOGIC_SLOTMACHINE_MONEY => SLOT_SYMBOL_MONEY,
                   ITEM_LOGIC_SLOTMACHINE_STAMINA => SLOT_SYMBOL_STAMINA,
                   _ => ""
               }
               where logic != ""
               select new RespSlot.SpinReward { logic = logic, amount = reward.rewardCount }
        ];
        task_rewards.Show(_curTaskReward.Count,
            (cell, i) => cell.SetData(moduleSlot.GetSymbolIcon(_curTaskReward[i].logic), UtilsFunc.GetNumText(_curTaskReward[i].amount)));
    }

    /// <param name="isFinal">Whether it is the last basket, which brings the counters to what the player really has.</param>
    void PlayCurTaskRewardAnimation(bool isFinal)
    {
        int coinAtStart = _coin;
        for (int i = 0; i < Math.Min(_curTaskReward.Count, task_rewards.Length); i++)
        {
            // Copied into locals because the icons land after PayTask has already exchanged the
            // list.
            string logic = _curTaskReward[i].logic;
            int amount = _curTaskReward[i].amount;
            bool isMoney = logic == SLOT_SYMBOL_MONEY;
            var target = isMoney ? main.img_cash : img_coin;
            Fly(task_rewards[i].Node.Position, moduleSlot.GetSymbolIcon(logic), amount, [target.Node],
                task_rewards[i].item_icon?.Node.Rect.Width ?? ICON, target.Node.Rect.Width, () =>
                {
                    SoundManager.Instance.PlayEffect("slot_common_add");
                    if (_baseData is null) return;
                    if (isMoney)
                    {
                        // The last basket goes to the recorded money, so the tip may differ from
                        // the amount: from 1000 shown to 1600 recorded it says +600. Earlier
                        // baskets just add their own amount.
                        long money = isFinal ? _baseData.actualMoney : main.cash + amount;
                        ShowNumberTips(main.txt_cash.Node.Position, money - main.cash);
                        main.RefreshCash(money, isAnim: true);
                    }
                    else
                    {
                        int stamina = isFinal ? _baseData.stamina : coinAtStart + amount;
                        ShowNumberTips(txt_coin.Node.Position, isFinal ? stamina - _coin : amount);
                        RefreshCoin(stamina, isAnim: true);
                    }
                });
        }
    }
}
