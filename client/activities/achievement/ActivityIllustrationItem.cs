/*
 * Fills an album's row from two counts, the entries that the player has and those that exist, and
 * opens IllustrationView on a tap.
 */
namespace Town;

/// <summary>An album of the buildings that an activity can bring, and how full it is.</summary>
public sealed class ActivityIllustrationItem : Component
{
    public Picture icon_activity;
    public Text name_activity, desc, schedule_reward;
    public Slider slider;
    public Node obj_reward;

    public void SetData(string id)
    {
        int have = moduleAchievement.GetActivityIllustrationLib(id).Length, all = moduleTpl.GetActivityIllustrationStageList(id).Length;
        obj_reward.SetActive(moduleAchievement.IsAlbumClaimable(id));
        // Without a template the picture and texts stay as they were, but the counts are still
        // written.
        if (moduleTpl.GetActivityIllustrationTpl(id) is { } row)
        {
            icon_activity.SetTexture(row.icon);
            name_activity.Value = UtilsFunc.I18n(row.nameId);
            desc.Value = UtilsFunc.I18n(row.desc);
        }
        icon_activity.Color = Color.White with { A = have < all ? 0.6f : 1 };
        // Max prevents a division by zero: 0 of 0 gives 0, and 3 of 4 gives 0.75.
        slider.Value = (float)have / Math.Max(1, all);
        schedule_reward.Value = $"{have}/{all}";
        Node.OnTap(() => IllustrationView.Show(id));
    }
}
