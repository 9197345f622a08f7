namespace Town;

/// <summary>The tabs that all windows of a contest share. Each leads to another window about the same contest.</summary>
public sealed class TogglesItem : Component
{
    static readonly Dictionary<string, Action<string>> Windows = new()
    {
        [nameof(MarathonView)] = MarathonView.Show,
        [nameof(ScoreRewardView)] = ScoreRewardView.Show,
        [nameof(ScoreActivityGroupRankView)] = ScoreActivityGroupRankView.Show,
        [nameof(ScoreActivityGlobalRankView)] = ScoreActivityGlobalRankView.Show,
        [nameof(ActivityView)] = static id => ActivityView.Show(moduleActivity.GetOperationSchedeleDataByScheduleId(id)?.actId)
    };

    public ToggleTag[] toggles;

    /// <summary>The window that each tab leads to, and the name of its class. A tab without a name only shows where one is.</summary>
    public LayoutType[] type;
    public string[] typeString;

    /// <summary>The window that these tabs are in.</summary>
    public LayoutType self_type;

    string _scheduleId = "";

    public void SetData(string scheduleId)
    {
        _scheduleId = scheduleId;
        SetSelecttoggle();
        bool[] shown = moduleActivity.GetScoreActivityToggleShow(scheduleId);
        var schedule = moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId);
        int reward = schedule is null ? 0 : moduleActivity.GetRewardStatus(schedule);
        for (int i = 0; i < toggles.Length; i++)
        {
            int index = i;
            // No jobs after the end.
            toggles[i].obj.SetActive(shown[i] && !(type[i] == LayoutType.MarathonView && schedule?.status == ActivityState.ENDED));
            toggles[i].obj.OnTap(() => { if (!moduleActivity.isPlayRewardStory) SetSelect(index); });
            toggles[i].NewFlag?.SetActive(type[i] != self_type && type[i] == WindowOf(reward));
        }
    }

    static LayoutType WindowOf(int reward) => reward switch
    {
        QMConfig.ACTIVITY_REWARD_STATUS_SCORE => LayoutType.ScoreRewardView,
        QMConfig.ACTIVITY_REWARD_STATUS_GROUP => LayoutType.ScoreActivityGroupRankView,
        QMConfig.ACTIVITY_REWARD_STATUS_GLOBAL => LayoutType.ScoreActivityGlobalRankView,
        _ => default
    };

    public void SetSelecttoggle()
    {
        for (int i = 0; i < toggles.Length; i++) toggles[i].Show(type[i] == self_type);
    }

    public void SetSelect(int index)
    {
        if (type[index] == self_type || index >= typeString.Length || typeString[index] == "") return;
        GUIManager.Instance.HideLayout(self_type);
        Show(typeString[index]);
    }

    public void Show(string viewType) => Windows.GetValueOrDefault(viewType)?.Invoke(_scheduleId);
}
