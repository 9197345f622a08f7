/*
 * Fills a banner from a stage and the achievement it belongs to, and on a tap opens
 * AchievementView at that achievement.
 */
namespace Town;

/// <summary>A banner that says which stage of an achievement has just been reached.</summary>
public sealed class AchievementWindowView : BannerWindow
{
    public Picture icon_achievement;
    public Text lbl_name;
    public Node[] stage_bg_stars;

    public static void Show(string stageId, Action? callback) => Open<AchievementWindowView>(view => view.SetData(stageId, callback));

    [Sample("deed-done")] static void ShowSample() => Show("102", null);

    void SetData(string stageId, Action? callback)
    {
        // Comes before the lookup, so that the callback is passed on even if a template is
        // missing.
        Drop(callback);
        if (moduleTpl.GetAchievementStageTpl(stageId) is not { } stage || moduleTpl.GetAchievementTplByStageId(stageId) is not { } row)
            return;
        icon_achievement.SetTexture(row.icon);
        lbl_name.Value = UtilsFunc.I18n(stage.nameId);
        // The stage's number is the id's remainder by 100: "102" gives 2.
        stage_bg_stars.ShowStars(moduleTpl.GetAchievementStageTplList(row.id).Length, stageId.ToInt() % 100);
        bg.OnTap(() =>
        {
            // During a story a tap does nothing, and the banner isn't hidden by it.
            if (StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
            Hide();
            AchievementView.Show(1, row.id);
        });
    }
}
