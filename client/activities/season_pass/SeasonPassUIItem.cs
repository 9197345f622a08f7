namespace Town;

/// <summary>A prize of the season pass, in lists outside its pages.</summary>
public sealed class SeasonPassUIItem : Component
{
    public Picture icon_item;
    public Text lbl_num;
    public Node? obj_lock;

    /// <param name="tipsTop">Whether it stands so high that its tip has to open downwards.</param>
    /// <param name="isAdvance">Whether the player has the golden pages. Otherwise a cell that has a lock shows it, and has no tip.</param>
    public void SetData(RewardItemData itemData, bool tipsTop, bool isAdvance)
    {
        icon_item.SetTexture(itemData.icon);
        lbl_num.Value = $"{itemData.rewardCount}";
        bool isLocked = obj_lock is not null && !isAdvance;
        obj_lock?.SetActive(isLocked);
        if (!isLocked) moduleView.BindTipsForReward(icon_item.Node, itemData.rewardId, itemData.rewardType, itemData.rewardCount, tipsTop);
        else EventListener.Get(icon_item.Node).onPress = null;
        Node.OnTap(isLocked ? static () => moduleView.ShowStaticTipsWithId("ui.pass.golden") : null);
    }
}
