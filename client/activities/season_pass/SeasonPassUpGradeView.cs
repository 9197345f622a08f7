namespace Town;

/// <summary>A notice that says which level (page) of the season pass has just been reached.
/// It goes by itself; a tap leads to the page.</summary>
public sealed class SeasonPassUpGradeView : LayoutBase
{
    const float STAYS = 2, FADES = 2;
    const string TOLD = "seasonLevelStory_";

    public Text lbl_reward_count;
    public Picture icon_card;
    public AlphaGroup canvas_group;

    /// <param name="level">The page that is open now.</param>
    public static void Show(int level) => Open<SeasonPassUpGradeView>(view => view.SetData(level));

    [Sample("pass-page")] static void ShowSample() => Show(8);

    void SetData(int level)
    {
        if (moduleSeasonPass.Season is { } season)
            icon_card.SetTexture(SeasonPassView.CardOf(moduleSeasonPass.GetSeasonPassData(), season) ?? season.passCommonIcon);
        lbl_reward_count.Value = UtilsFunc.I18n("ui.seasonpass.upgrade", level);
        var pass = moduleSeasonPass.GetSeasonPassData();
        canvas_group.OnTap(() =>
        {
            Hide();
            if (!TellStory(pass, level)) SeasonPassView.Show(); // the story leads there, too
        });
        SoundManager.Instance.PlayEffect("pass_level");
        canvas_group.Node.Grow();
        Tweens.Kill(canvas_group);
        canvas_group.Alpha = 1;
        canvas_group.Fade(0, FADES).SetDelay(STAYS).OnComplete(Go);
        Node.LeadsBack(Go);

        void Go()
        {
            Hide();
            TellStory(pass, level);
        }
    }

    public override void OnHide() => Tweens.Kill(canvas_group);

    /// <summary>Tells the story that belongs to a certain page, once a season.</summary>
    /// <returns>Whether it plays now.</returns>
    static bool TellStory(SeasonPassData? pass, int level)
    {
        if (pass is null || ModuleSeasonPass.StoryInfoReceiveSeasonLevel is not [var story, var page, ..] || level < page.ToInt()
                || ModuleSeasonPass.IsSeen(TOLD, pass))
            return false;
        if (!StoryDataManager.Instance.TriggerStoryById(story)) return false;
        ModuleSeasonPass.SetSeen(TOLD, pass);
        return true;
    }
}
