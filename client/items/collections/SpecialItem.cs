/*
 * Draws one set of the cabinet from the claim count and status that moduleItem keeps. The status
 * decides on the button, the backgrounds and the reward area, while the count lights the stars. A
 * tap on the claim button only sends the request; the cabinet fills its cells again when the claim
 * event arrives. The cabinet passes the same reward_tips node to all its cells, so a cell moves it
 * to its own reward area before showing it.
 */
namespace Town;

/// <summary>A set in the cabinet. Each time it is complete it brings a reward and a star.</summary>
public sealed class SpecialItem : Component
{
    public Text lbl_name;
    public SpecialUIItem[] target_items;
    public Node bg_reward, bg_noreward, obj_reward;
    public Picture[] reward_icons;
    public Text[] reward_nums;
    public Node btn_claim, obj_reward_finish, obj_reward_area, obj_star;
    public Node[] reward_stars;

    public void SetData(int id, Node reward_tips)
    {
        if (moduleTpl.GetSpecialCollectionTpl(id) is not { } set) return;
        int claims = moduleItem.GetSpecialCollection(set.id), status = moduleItem.GetSpecialClaimStatus(set.id);
        bool canClaim = status == QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE,
            isFinished = status == QMConfig.COLLECTION_SPECIAL_REWARD_FINISH;
        lbl_name.Value = UtilsFunc.I18n(set.nameId);
        btn_claim.SetActive(canClaim);
        bg_reward.SetActive(canClaim);
        bg_noreward.SetActive(!canClaim);
        obj_reward_finish.SetActive(isFinished);
        obj_reward.SetActive(!isFinished);
        ShowReward(set);
        target_items.Show(set.castItemIds, static (cell, id) => cell.SetData(id));
        // After 2 claims, stars 0 and 1 are lit and the others are dark.
        for (int i = 0; i < reward_stars.Length; i++) reward_stars[i].SetActive(i < claims);

        btn_claim.OnTap(() => moduleItem.GetSpecialCollectionReward(set.id));
        obj_star.OnTap(static () => SpecialItemDetailsView.Show(""));
        // A finished set has no next reward to explain, so its area gets no handler.
        obj_reward_area.OnTap(isFinished ? null : () =>
        {
            reward_tips.Position = obj_reward_area.Position;
            reward_tips.SetActive(true);
            reward_tips.Children[0].LeadsBack(() => reward_tips.SetActive(false));
        });
    }

    void ShowReward(TplSpecialCollection set)
    {
        var rewards = set.RewardItems;
        for (int i = 0; i < reward_icons.Length; i++)
        {
            reward_icons[i].Node.SetActive(i < rewards.Length);
            reward_nums[i].Node.SetActive(i < rewards.Length);
            // Slots beyond the set's rewards are hidden above and must be skipped here, or the
            // array would be read past its end.
            if (i >= rewards.Length) continue;
            reward_icons[i].SetTexture(rewards[i].icon);
            reward_nums[i].Value = $"x{rewards[i].rewardCount}";
        }
    }
}
