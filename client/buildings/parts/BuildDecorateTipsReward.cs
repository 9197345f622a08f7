/*
 * Fills a fixed set of cells from the reward whose id comes as the first parameter, then lets the
 * base class show the tip at the target.
 */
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
        // A missing, empty or unknown id ends here, before any text or cell is touched.
        if (param is not [string { Length: > 0 } rewardId, ..] || moduleTpl.GetRewardLib(rewardId) is not { } reward) return;
        txtTitle.Value = UtilsFunc.I18n(reward.nameId);
        var rewards = reward.RewardItems;
        // With three cells and two rewards the third cell is hidden; rewards beyond the last cell
        // aren't shown.
        for (int i = 0; i < rewardItems.Length; i++)
        {
            rewardItems[i].cell.SetActive(i < rewards.Length);
            if (i >= rewards.Length) continue;
            rewardItems[i].icon.SetTexture(rewards[i].icon);
            rewardItems[i].count.Value = $"x{rewards[i].rewardCount}";
        }
        base.Show(target);
    }
}
