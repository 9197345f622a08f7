/*
 * Fills one row of the achievement list from the player's record and the stage templates. The row
 * shows the stage whose reward comes next, or the last one when all are collected, and each star
 * opens the shared tips for its own stage.
 */
namespace Town;

/// <summary>An achievement: the progress, the reward, and a star for each stage that was reached.</summary>
public sealed class AchievementItem : Component
{
    public Picture icon;
    public Text lbl_achievement_name, lbl_achievement_desc, lbl_achievement_schedule;
    public Slider slider;
    public Node reward_root, done_root, star_root, btn_claim, obj_no_stage;
    public Picture[] reward_icons;
    public Text[] reward_nums;
    public Node[] stage_bg_stars;

    public void SetData(TplAchievement tpl, AchievementStageTips stageTips)
    {
        var record = moduleAchievement.GetAchievementData(tpl.id);
        var stages = moduleTpl.GetAchievementStageTplList(tpl.id);
        bool isDone = record.rewardIdx >= stages.Length;
        // rewardIdx counts collected rewards and so points at the next stage. With 3 stages, 3
        // means done, and the index is held at 2. There must be at least one stage.
        var stage = stages[Math.Min(record.rewardIdx, stages.Length - 1)];
        // Caps the progress at the goal: 14 of 10 shows as 10/10, which also makes the comparison
        // below work. A finished achievement shows its last goal as full.
        long have = isDone ? stage.count : Math.Min(record.curr, stage.count);
        bool canClaim = !isDone && have == stage.count, goesOn = !isDone && !canClaim;

        if (tpl.icon.Length > 0) icon.SetTexture(tpl.icon);
        lbl_achievement_name.Value = UtilsFunc.I18n(stage.nameId);
        lbl_achievement_desc.Value = UtilsFunc.I18n(stage.desc, stage.count);
        lbl_achievement_schedule.Value = $"{have}/{stage.count}";
        // The divisor is at least 1, so a goal of 0 doesn't divide by zero.
        slider.Value = (float)have / Math.Max(1, stage.count);
        slider.Node.SetActive(tpl.hideSchedule != QMConfig.ACHIEVEMENT_SCHEDULE_HIDE_TYPE);
        btn_claim.SetActive(canClaim);
        btn_claim.OnTap(() => moduleAchievement.GetAchievementReward(tpl.id).Forget());
        done_root.SetActive(isDone);
        reward_root.SetActive(!isDone);
        var rewards = stage.RewardItems;
        // Runs over the icons, not the rewards: slots without a reward get null and are hidden,
        // and rewards beyond the last icon aren't shown.
        for (int i = 0; i < reward_icons.Length; i++) ShowReward(i, rewards.ElementAtOrDefault(i));

        star_root.SetActive(goesOn && stages.Length > 1);
        obj_no_stage.SetActive(goesOn && stages.Length == 1);
        stage_bg_stars.ShowStars(stages.Length, record.rewardIdx);
        for (int i = 0; i < Math.Min(stages.Length, stage_bg_stars.Length); i++)
        {
            // Locals inside the loop give each callback its own star and stage; capturing i would
            // leave them all with its final value.
            var star = stage_bg_stars[i];
            var told = stages[i];
            moduleView.BindTipsInWindow(star, stageTips.Node, () => stageTips.SetData(told, star));
        }
    }

    void ShowReward(int i, RewardItemData? reward)
    {
        reward_icons[i].Node.Parent!.SetActive(reward is not null);
        if (reward is null) return;
        reward_icons[i].SetTexture(reward.icon);
        reward_nums[i].Value = $"x{reward.rewardCount}";
    }
}
