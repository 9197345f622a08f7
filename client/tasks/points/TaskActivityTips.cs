/*
 * SetData opens the tip at the tapped node, fills its fixed slots from a reward library and fits
 * the width to them; a tap on the mask closes it.
 */
namespace Town;

/// <summary>What lies in a chest.</summary>
public sealed class TaskActivityTips : Component
{
    const float WIDTH = 250, MORE = 100;

    public Node bg, mask;
    public Picture[] icon_reward;
    public Text[] text_reward;
    public Node[] obj_convert;

    /// <param name="rewardId">A reward library.</param>
    public static List<RewardItemData> RewardsOf(string rewardId) =>
        [.. moduleTpl.GetRewardLib(rewardId)?.RewardItems ?? []];

    protected override void OnCreated() => mask.Closes(Node);

    public void SetData(string rewardId, Node target, string ownerMapId)
    {
        Node.SetActive(true);
        bg.Position = target.Position;
        var rewards = RewardsOf(rewardId);
        for (int i = 0; i < icon_reward.Length; i++)
        {
            icon_reward[i].Node.Parent!.SetActive(i < rewards.Count);
            if (i >= rewards.Count) continue;
            icon_reward[i].SetTexture(rewards[i].icon);
            text_reward[i].Value = $"<color=#ffffff>x{rewards[i].rewardCount}</color>";
            // The key is map, id and type without a separator, in this order: map 101, id 20 and
            // type 3 ask for 101203.
            obj_convert[i].SetActive(moduleTpl.GetReproductionConversionTpl(ownerMapId + rewards[i].rewardId
                + rewards[i].rewardType) is not null);
        }
        // Up to two rewards keep the width of 250, and four make 450. Rewards beyond the slots add
        // nothing.
        bg.Rect.Size = bg.Rect.Size with { X = WIDTH + MORE * Math.Max(0, Math.Min(rewards.Count, icon_reward.Length) - 2) };
    }
}
