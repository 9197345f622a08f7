namespace Town;

/// <summary>Shows the first two things in a chest, or the first two prizes for a place.</summary>
public sealed class ScoreRewardTips : Component
{
    public Picture[] rawImages;
    public Node mask;

    /// <param name="rankReward">The prizes for a place, shown if there is no chest.</param>
    /// <param name="target">What was tapped.</param>
    public void SetData(RespCommon.RewardTargetList? reward, RespCommon.ActRankRewardList? rankReward, Node target)
    {
        var (ids, types, nums) = reward is not null
            ? (reward.rewardIds, reward.rewardTypes, reward.rewardNums)
            : (rankReward!.rewardIds, rankReward.rewardTypes, rankReward.rewardNums);
        Node.Position = target.Position;
        Node.SetActive(true);
        rawImages.Show(ids.Length, (cell, i) => cell.SetTexture(new RewardItemData(ids[i], types[i], nums[i]).icon));
        mask.Closes(Node);
    }
}
