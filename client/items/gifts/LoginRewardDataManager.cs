namespace Town;

/// <summary>What the player gets for coming back every day.</summary>
public sealed class LoginRewardDataManager
{
    public static LoginRewardDataManager Instance { get; } = new();

    /// <summary>Opens the window if today's gift waits. At the guild mine it doesn't, as the results of the last run come first.</summary>
    /// <returns>True also if the gift has to wait for the end of the introduction.</returns>
    public bool CheckPopupLoginReward()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying() || moduleGift.signStatus != RespGiftSignData.SignInfo.WAITING
                || IsInGuildMine)
            return false;
        if (!IsAtLastPage) GUIManager.Instance.ShowLayout(LayoutType.LoginRewardView);
        return true;
    }

    const int HALF_A_DAY = 43200;

    bool _isPending;

    /// <summary>Opens the window after something else has greeted the player on this map: before they begin anything, as a short visit
    /// may have no pause. The gift of an event comes first. In somebody else's town both wait until the player is home again, and on their
    /// first day for the next map, unless the introduction is about to end.</summary>
    public async Task PopupLater()
    {
        const int OPENING_MS = 4000;
        if (_isPending || (IsNew && !IsAtLastPage)) return;
        _isPending = true;
        try
        {
            for (bool isOver = false; !isOver;)
            {
                await Delay(OPENING_MS); // the other greeting may still be opening
                await GUIManager.Instance.AtOnceOrLater(() =>
                {
                    isOver = !GuideArrow.IsLeading && !IsAtLastPage && !MainMenuView.IsSpeaking && !moduleOtherUser.Viewing;
                    if (isOver && !moduleGift.CheckActivityGiftSign()) CheckPopupLoginReward();
                });
            }
        }
        finally { _isPending = false; }
    }

    bool IsNew => GetLoginDays() < 2 && Now - moduleUser.account?.createTime < HALF_A_DAY;

    static bool IsInGuildMine =>
        moduleTpl.GetMapTpl(moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_GUILDMINE or QMConfig.MAP_TYPE_GUILDMINE_ENTER };

    /// <summary>Whether the player has the last task of the introduction, which nothing should interrupt.</summary>
    static bool IsAtLastPage =>
        TaskDataManager.Instance.IsHaveMainTask(moduleTpl.GetStoryTpl($"{ModuleStory.STORY_ID_GUIDE_END}")?.param1.ToInt() ?? 0);

    public bool IsTotalClaimed() => moduleGift.signStatus == RespGiftSignData.SignInfo.CLAIMED;

    public int GetNextSignRemainTime() => moduleGift.GetNextSignRemainTime();

    public int GetLoginDays() => moduleGift.signDays;

    public int GetLoopID() => moduleGift.signLoopId;

    [ForScripts] public List<int> GetAllLoginRewardIDList()
    {
        var ids = new List<int>();
        foreach (var day in moduleTpl.giftSigns)
            if (int.TryParse(day.id, out int id)) ids.Add(id);
            else Log.Error($"GiftSignTemplate--> id 无法正常解析: {day.id}");
        return ids;
    }
}
