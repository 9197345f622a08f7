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
