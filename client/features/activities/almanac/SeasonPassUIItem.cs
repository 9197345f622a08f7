namespace Town;

/// <summary>A prize of the season pass wherever there is no page around it.</summary>
public sealed class SeasonPassUIItem : Component
{
    public Picture icon_item;
    public Text lbl_num;
    public Node? obj_lock;

    /// <param name="tipsTop">It stands so high that its tip opens downwards.</param>
    /// <param name="isAdvance">The player has the golden pages; without them a cell with a lock shows it, and no tip.</param>
    public void SetData(RewardItemData itemData, bool tipsTop, bool isAdvance)
    {
        icon_item.SetTexture(itemData.icon);
        lbl_num.Value = $"{itemData.rewardCount}";
        bool isLocked = obj_lock is not null && !isAdvance;
        obj_lock?.SetActive(isLocked);
        if (!isLocked)
            ZOZire.moduleView.BindTipsForReward(icon_item.Node, itemData.rewardId, itemData.rewardType, itemData.rewardCount, tipsTop);
        else EventListener.Get(icon_item.Node).onPress = null;
        Node.OnTap(isLocked ? static () => ZOZire.moduleView.ShowStaticTipsWithId("ui.pass.golden") : null);
    }
}
