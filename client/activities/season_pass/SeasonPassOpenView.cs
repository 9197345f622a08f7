/*
 * Announces a season under the name in its table row. The current pass is marked as seen when the
 * window is filled, not when the player closes it.
 */
namespace Town;

/// <summary>Says that a new season has begun.</summary>
public sealed class SeasonPassOpenView : LayoutBase
{
    public const string SEEN = "OpenSeasonPass";

    public Node btn_certain;
    public Text lbl_seasonpass_name;

    public static void Show(string seasonId) => Open<SeasonPassOpenView>(view => view.SetData(seasonId));

    [Sample("pass-new")] static void ShowSample() => Show("3501");

    protected override void OnCreated() => btn_certain.OnTap(Hide);

    void SetData(string seasonId)
    {
        if (moduleSeasonPass.GetSeasonPassData() is { } pass) ModuleSeasonPass.SetSeen(SEEN, pass);
        lbl_seasonpass_name.Value = UtilsFunc.I18n(moduleTpl.GetSeasonPassTpl(seasonId)?.nameId ?? "");
    }

    /// <summary>Closes the window when a story begins.</summary>
    protected override void Update()
    {
        // Without the check of isShow, Hide could be called again in each frame of the story.
        if (isShow && StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
    }
}
