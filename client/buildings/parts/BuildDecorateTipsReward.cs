namespace Town;

/// <summary>Says what a step of the reward strip brings.</summary>
public sealed class BuildDecorateTipsReward : GuildActTipsSimple
{
    public Text txtTitle;
    public RewardCell[] rewardItems;

    [Serializable]
    public sealed class RewardCell
    {
        public Node cell;
        public Image icon;
        public Text count;
    }

    /// <param name="param">The reward; empty for none.</param>
    public override void Show(Node target, params object?[] param)
    {
        if (param is not [string { Length: > 0 } rewardId, ..] || ZOZire.moduleTpl.GetRewardLib(rewardId) is not { } reward) return;
        txtTitle.Value = UtilsFunc.I18n(reward.nameId);
        for (int i = 0; i < rewardItems.Length; i++)
        {
            rewardItems[i].cell.SetActive(i < reward.rewardIds.Length);
            if (i >= reward.rewardIds.Length) continue;
            rewardItems[i].icon
                .SetTexture(new RewardItemData(reward.rewardIds[i], reward.rewardTypes[i], reward.rewardNums[i]).icon);
            rewardItems[i].count.Value = $"x{reward.rewardNums[i]}";
        }
        base.Show(target);
    }
}
