namespace Town;

// New buildings and notable items are announced one after the other.
public partial class ModuleView
{
    const float PAUSE = 0.1f;

    readonly Queue<ShowBuildingData> _showBuildingData = new();
    bool _isShowBuildingReward;

    public override void ClearUserCache() => _isShowBuildingReward = false;

    /// <summary>Announces a new building or a notable item, at once or after the one that is shown.</summary>
    /// <param name="type">2 a building, 6 an item.</param>
    /// <param name="title">Key that replaces its own title; <paramref name="desc"/> and <paramref name="icon"/> do the same.</param>
    public void ShowBuildingReward(string id, int type, int num, string? title = null, string? desc = null, string[]? icon = null)
    {
        ShowBuildingData news = new(id, type, num, title, desc, icon);
        if (_isShowBuildingReward) _showBuildingData.Enqueue(news);
        else Announce(news);
    }

    /// <summary>Shows the next announcement after the last one has closed, or ends the series. Waits while a story is playing.</summary>
    /// <param name="showPrizeClaimView">Whether prizes that wait to be claimed are shown after the last one.</param>
    public void CheckShowBuildingReward(bool showPrizeClaimView)
    {
        bool isStory = StoryDataManager.Instance.IsCurrentStoryPlaying();
        if (isStory || _showBuildingData.Count > 0)
        {
            TimerManager.Instance.DelayCallFunc(_ => { if (isStory) CheckShowBuildingReward(showPrizeClaimView); else ShowNext(); }, PAUSE);
            return;
        }
        _isShowBuildingReward = false;
        if (showPrizeClaimView && !InputManager.IsMapAway && moduleGift.GetPrizeDataList().Count > 0)
            GUIManager.Instance.ShowLayout(LayoutType.PrizeClaimView);
    }

    /// <summary>Announces a new item that can upgrade a building, unless the player is busy.</summary>
    public void CheckItemSpecialLogicPopView(string itemId, int num, bool isUpdate)
    {
        if (!isUpdate || num < 1 || moduleTpl.GetItemTpl(itemId) is not { logic: QMConfig.ITEM_LOGIC_BUILDING_UPGRADECONPON }) return;
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying() && !GUIManager.Instance.HasViewOpenExceptMainMenu())
            ShowBuildingReward(itemId, QMConfig.MAPITEM_TYPE_ITEM, num);
    }

    void ShowNext()
    {
        if (_showBuildingData.TryDequeue(out var next)) Announce(next);
        else _isShowBuildingReward = false;
    }

    void Announce(ShowBuildingData news)
    {
        _isShowBuildingReward = true;
        ShowBuildingView.Show(news, () => CheckShowBuildingReward(news.type != QMConfig.MAPITEM_TYPE_ITEM));
    }
}
