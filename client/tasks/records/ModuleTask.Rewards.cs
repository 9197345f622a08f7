namespace Town;

// What main tasks pay, and what may come instead of it.
public sealed partial class ModuleTask
{
    /// <summary>Main tasks whose reward is on its way.</summary>
    readonly List<string> _waitingForGetRewardIdList = [];

    /// <param name="needConvertList">What is exchanged. If null, as nothing can be, the caller shows the reward.</param>
    public async Task<bool> GetReward(int id, List<TplReproductionConversion>? needConvertList)
    {
        string key = $"{id}";
        if (_waitingForGetRewardIdList.Contains(key)) return false;
        _waitingForGetRewardIdList.Add(key);
        bool isPaid = await moduleNet.SendAsync(new ReqGetTaskReward(key, BuildingsIn(needConvertList)));
        _waitingForGetRewardIdList.Remove(key);
        if (!isPaid) return false;
        if (_dictTask.Remove(key))
        {
            _NotifyTaskUpdate(key);
            CheckActMainTaskFinish(key);
        }
        if (needConvertList is null) return true;
        ShowExchanged(needConvertList);
        if (moduleTpl.GetTaskMainTpl(id) is { } row) await TaskView.ShowReward(id, Exchange(row, needConvertList));
        return true;
    }

    internal static Dictionary<string, int> BuildingsIn(List<TplReproductionConversion>? exchanged) =>
        (exchanged ?? []).Where(static row => row.resourceType == QMConfig.MAPITEM_TYPE_BUILD)
            .Select(static row => row.resourceId).Distinct().ToDictionary(static id => id, static _ => QMConfig.MAPITEM_TYPE_BUILD);

    /// <summary>Shows which badges and faces were exchanged, as the player wasn't asked about them.</summary>
    internal static void ShowExchanged(List<TplReproductionConversion> exchanged)
    {
        GUIManager.Instance.HideLayout(LayoutType.RewardConvertView);
        if (exchanged.FindAll(static row => row.resourceType != QMConfig.MAPITEM_TYPE_BUILD) is { Count: > 0 } marks)
            RewardConvertConfirmView.Show(marks);
    }

    public static List<RewardItemData> RewardsOf(TplTaskMain row) =>
        QMConvert.ConvertRewardTplData2RewardItemDataList(row.GetRewardTypes(), row.GetRewardIds(), row.GetRewardNums());

    static List<RewardItemData> Exchange(TplTaskMain row, List<TplReproductionConversion> exchanged) =>
        [.. from reward in RewardsOf(row)
            let other = exchanged.Find(other => other.resourceId == reward.rewardId && other.resourceType == reward.rewardType)
            select other is null
                ? reward
                : new RewardItemData(other.currencyId, QMConfig.MAPITEM_TYPE_ITEM, other.currencyNum)];

    /// <summary>The row by which a reward can be exchanged; null for none. A building always can be,
    /// a badge or a face only if the player has it already.</summary>
    public TplReproductionConversion? CheckReproductionRewardConversion(string mapId, string rewardId, int rewardType)
    {
        if (moduleTpl.GetReproductionConversionTpl(mapId + rewardId + rewardType) is not { } row) return null;
        return rewardType == QMConfig.MAPITEM_TYPE_BUILD
                || (rewardType == QMConfig.MAPITEM_TYPE_ITEM && moduleUser.HasMark(moduleTpl.GetItemTpl(row.resourceId)))
            ? row
            : null;
    }

    /// <summary>The rows by which some rewards of these maps are exchanged.</summary>
    public List<TplReproductionConversion> ConversionsOf(IEnumerable<RewardItemData> rewards, string[] mapIds) =>
        [.. rewards.Select(reward => mapIds.Select(map => CheckReproductionRewardConversion(map, reward.rewardId, reward.rewardType))
            .FirstOrDefault(static row => row is not null)).OfType<TplReproductionConversion>()];

    /// <summary>Ends a goal for gems. What it changes comes as news.</summary>
    public async Task FinishSubTaskByCost(int taskMainId, int taskSubId)
    {
        if (Goal(GetTaskMain(taskMainId), taskSubId) is not { status: TaskState.DOING } goal) return; // reached meanwhile
        int current = goal.current; // the push that fills it comes before the answer
        if (!await moduleNet.SendOnceAsync(new ReqTaskSubFinish($"{taskMainId}", $"{taskSubId}"))) return;
        TaskView.GiveWay();
        if (moduleTpl.GetTaskSubTpl(taskSubId) is { } row && (row.count - current) * row.speedCost is > 0 and var price)
            moduleAnalyze.ItemBuy("完成任务目标-" + row.name, 1, price);
    }

    void CheckActMainTaskFinish(string taskId)
    {
        int map = GetOwnerMapId(taskId);
        if (map == 0 || TaskDataManager.Instance.GetMainTaskList(map).Count > 0) return;
        isPlayFinishActivityMainTaskAni = true;
        Preferences.Set($"finishActMainTask_{moduleUser.userId}_{map}", Now);
    }

    /// <summary>Tells the first story that waits for a goal of a finished task.</summary>
    public bool CheckTriggerByTaskSub() =>
        _finishTaskIDList.Any(static task => moduleTpl.GetTaskMainTpl(task)
            ?.subTaskList.Any(goal => StoryDataManager.Instance.CheckStoryByTaskSubID(task, goal)) == true);
}
