namespace Town;

/// <summary>What the player gets for coming back every day.</summary>
public sealed class LoginRewardDataManager
{
    public static LoginRewardDataManager Instance { get; } = new();

    /// <summary>Opens the window when today's gift waits. Nobody is woken for it, and the night's report comes first.</summary>
    public bool CheckPopupLoginReward()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || ZOZire.moduleGift.signStatus != 1 || IsAsleep) return false;
        GUIManager.Instance.ShowLayout(LayoutType.LoginRewardView);
        return true;
    }

    bool _isPending;

    /// <summary>A story has greeted the player instead: whoever stays at home gets today's gift as soon as he rests. The very first one waits for a journey's end.</summary>
    public async Task PopupAfterStory()
    {
        const float REST = 4;
        const int LOOK_AGAIN_MS = 500;
        if (_isPending || GetLoginDays() < 2 || ZOZire.moduleGift.signStatus != 1) return;
        _isPending = true;
        try
        {
            for (bool isOver = false; !isOver;)
            {
                await ZOZire.Delay(LOOK_AGAIN_MS);
                await GUIManager.Instance.WhenFree(() =>
                {
                    isOver = !GuideArrow.IsLeading;
                    if (isOver) CheckPopupLoginReward();
                }, REST);
            }
        }
        finally { _isPending = false; }
    }

    static bool IsAsleep => ZOZire.moduleTpl.GetMapTpl(ZOZire.moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_GUILDMINE or QMConfig.MAP_TYPE_GUILDMINE_ENTER };

    public bool IsTotalClaimed() => ZOZire.moduleGift.signStatus == 2;

    public int GetNextSignRemainTime() => ZOZire.moduleGift.GetNextSignRemainTime();

    public int GetLoginDays() => ZOZire.moduleGift.signDays;

    public int GetLoopID() => ZOZire.moduleGift.signLoopId;

    public List<int> GetAllLoginRewardIDList()
    {
        var ids = new List<int>();
        foreach (var day in ZOZire.moduleTpl.giftSigns)
            if (int.TryParse(day.id, out int id)) ids.Add(id);
            else Log.Error($"GiftSignTemplate--> id 无法正常解析: {day.id}");
        return ids;
    }
}
