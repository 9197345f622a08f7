/*
 * Places one reward along the bar of points and shows whether it is out of reach, claimable or
 * claimed.
 */
namespace Town;

/// <summary>A reward on the bar of points.</summary>
public sealed class ComeBackScoreItem : Component
{
    public CommonItem reward;
    public Text lbl_score;
    public Node obj_received, obj_canreceive;

    /// <param name="share">Where it stands on the bar, 0 to 1.</param>
    public void SetData(TplComeBackBase row, int index, RespComeBackData data, float share)
    {
        reward.SetData(new RewardItemData(row.rewardIds[index], row.rewardTypes[index], row.rewardNums[index]),
            num_prefix: "x");
        int score = row.rewardScores[index];
        // The claimed mark is looked up only for a reached score. With 60 points, a reward at 50
        // and status 0 can be claimed, while one at 80 shows neither mark.
        bool isReached = data.score >= score, isClaimed = isReached && data.GetScoreRewardStatus(data.comeBackId, index) != 0,
            canClaim = isReached && !isClaimed;
        lbl_score.Value = $"{score}";
        obj_received.SetActive(isClaimed);
        obj_canreceive.SetActive(canClaim);
        // Both anchors meet in one point, so a share of 0.5 puts it halfway along its parent.
        Node.Rect.AnchorMin = Node.Rect.AnchorMax = new(share, 0.5f);
        obj_canreceive.OnTap(() => moduleComeBack.GetComeBackScoreRewards(index).Forget());
    }
}
