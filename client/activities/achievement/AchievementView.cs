/*
 * Shows achievements and albums as two pages of one window, chosen by an index of DEEDS or ALBUMS.
 * SetSelect switches toggles and pages, then has Refresh fill the chosen grid from the module.
 * Begin draws what the module already holds, awaits GetAsyncAchievementData, and then draws the
 * achievements again. The listeners redraw a page only while it is active, since SetSelect fills
 * the other one anew when the player turns to it.
 */
namespace Town;

/// <summary>Achievements and albums, each on a page of its own.</summary>
public sealed class AchievementView : LayoutBase
{
    const int DEEDS = QMConfig.ACHIEVEMENT_TYPE_COMMON, ALBUMS = QMConfig.ACHIEVEMENT_TYPE_ACTIVITY;

    public ToggleTag toggle_common, toggle_activity;
    public Node obj_done_common, obj_done_activity, obj_common, obj_activity, lbl_no_activity;
    public GridView gridView_common, gridView_activity;
    /// <summary>
    /// One instance that Refresh hands to each achievement cell, so OnHide has a single node to
    /// switch off.
    /// </summary>
    public AchievementStageTips stage_tips;

    /// <param name="index">1: achievements, 2: albums.</param>
    /// <param name="tplId">The achievement to begin at.</param>
    public static void Show(int index, string tplId = "") => Open<AchievementView>(view => view.Begin(index, tplId).Forget());

    [Sample("albums")] static void ShowAlbums() => Show(ALBUMS);

    public override void OnShow()
    {
        Listen(moduleAchievement, ModuleAchievement.EVENT_ACHIEVEMENT_UPDATE, () => { if (obj_common.Active) Refresh(DEEDS, ""); });
        Listen(moduleAchievement, ModuleAchievement.EVENT_ACTIVITYILLUSTRATION_UPDATE,
            () => { if (obj_activity.Active) Refresh(ALBUMS, ""); });
        foreach (var way in (Node[])[toggle_common.obj, obj_done_common]) way.OnTap(() => SetSelect(DEEDS, ""));
        foreach (var way in (Node[])[toggle_activity.obj, obj_done_activity]) way.OnTap(() => SetSelect(ALBUMS, ""));
    }

    public override void OnHide() => stage_tips.Node.SetActive(false);

    async Task Begin(int index, string tplId)
    {
        SetSelect(index, tplId);
        // The page is tested after the await, as the player may have turned to the albums
        // meanwhile.
        if (await Here(moduleAchievement.GetAsyncAchievementData()) && obj_common.Active) // the player may have scrolled
            Refresh(DEEDS, "");
    }

    void SetSelect(int index, string tplId)
    {
        toggle_common.Show(index == DEEDS);
        toggle_activity.Show(index == ALBUMS);
        obj_common.SetActive(index == DEEDS);
        obj_activity.SetActive(index == ALBUMS);
        Refresh(index, tplId);
    }

    void Refresh(int index, string tplId)
    {
        // Both marks are set before the branch, because the albums return early.
        obj_done_common.SetActive(moduleAchievement.GetRewardStatus());
        obj_done_activity.SetActive(moduleAchievement.GetHasIllustrationReward());
        if (index == ALBUMS)
        {
            var albums = moduleAchievement.GetActivityIllustrationIdList();
            lbl_no_activity.SetActive(albums.Count == 0);
            gridView_activity.Node.SetActive(albums.Count > 0);
            gridView_activity.Show<ActivityIllustrationItem>(albums.Count, (cell, i) => cell.SetData(albums[i]));
            return;
        }
        var deeds = moduleAchievement.GetShowAchievementList();
        gridView_common.Show<AchievementItem>(deeds.Count, (cell, i) => cell.SetData(deeds[i], stage_tips));
        // FindIndex gives -1 for an id that isn't listed, which Max turns into 0, the first row.
        // An empty tplId skips the move.
        if (tplId != "") gridView_common.MoveToItemPos(Math.Max(0, deeds.FindIndex(row => row.id == tplId)), tween: false);
    }
}
