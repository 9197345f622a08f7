/*
 * Lists the targets of one stacking game with the player's total score against each. SetData adds
 * one row to the fixed targets, and FlyingCakeRewardItem fills each row, showing a box instead of
 * the reward icons in that extra one.
 */
namespace Town;

/// <summary>The rewards for the total score in the stacking game, target by target. The last row stands for all later targets.</summary>
public sealed class FlyingCakeRewardView : LayoutBase
{
    public Node mask;
    public LoopList reward_list;

    public static void Show(string tplId) => Open<FlyingCakeRewardView>(view => view.SetData(tplId));

    void SetData(string tplId)
    {
        // The list pattern also turns away an entry without targets, so that a last one exists.
        if (moduleTpl.GetFlyingCakeTpl(tplId) is not { targetPoints: [.., var last] points } tpl) return;
        // Starting from at least the last fixed target makes the extra row look past the list:
        // with a score of 50 and a last target of 300, the search starts at 300.
        int score = moduleFlyingCake.GetFlyingCakeData().totalScore, next = FlyingCakeRules.NextTarget(tpl, Math.Max(score, last));
        reward_list.Show<FlyingCakeRewardItem>(points.Length + 1, (row, i) =>
        {
            if (i < points.Length) row.SetData(score, points[i], tpl.targetRewardIds[i], is_last: false);
            else row.SetData(score, next, tpl.loopId, is_last: true);
        });
    }
}

/// <summary>One target and its rewards.</summary>
public sealed class FlyingCakeRewardItem : Component
{
    public Node root_reward, root_box;
    public Picture[] reward_icon;
    public Text[] reward_num;
    public Slider schedule_score;
    public Text lbl_score;

    public void SetData(int cur_score, int max_score, string reward_id, bool is_last)
    {
        root_reward.SetActive(!is_last);
        root_box.SetActive(is_last);
        schedule_score.Value = (float)cur_score / max_score;
        lbl_score.Value = cur_score < max_score ? $"{cur_score}/{max_score}" : UtilsFunc.I18n("ui.slot.building.done");
        var rewards = moduleTpl.GetRewardLib(reward_id);
        for (int i = 0; i < reward_icon.Length; i++)
        {
            // Without a reward entry the comparison with null is false, which hides the icon and
            // keeps the lines below from reading null.
            bool isShown = i < rewards?.rewardIds.Length;
            reward_icon[i].Node.Parent!.SetActive(isShown);
            if (!isShown) continue;
            reward_icon[i].SetTexture(new RewardItemData(rewards!.rewardIds[i], rewards.rewardTypes[i], 1).icon);
            reward_num[i].Value = $"x{rewards.rewardNums[i]}";
        }
    }
}
