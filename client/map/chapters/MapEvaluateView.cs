/*
 * Collects star ratings in four categories and a message for one map, then swaps the form for the
 * average scores. Each tapped star goes through ChooseStar into ModuleMap, which holds the unsent
 * rating, and Submit has ModuleMap send it from there. The stars on screen and the stored scores
 * must therefore change together.
 */
namespace Town;

/// <summary>Asks how a map that has closed was, and shows what the others say.</summary>
public sealed class MapEvaluateView : LayoutBase
{
    public Node mask, btn_close, obj_evaluate, obj_info;
    public Image btn_submit;
    public Text lbl_map_name, lbl_pirze_score, lbl_image_score, lbl_story_score, lbl_difficulty_score;
    public Node[] star_prize_empty = [], star_image_empty = [], star_story_empty = [], star_difficulty_empty = [];
    public Node[] star_prize_full = [], star_image_full = [], star_story_full = [], star_difficulty_full = [];
    public Image[] avg_prize = [], avg_image = [], avg_story = [], avg_difficulty = [];
    public TextInput input_msg;

    string _mapId = "";
    /// <summary>
    /// Shared by submit, close and mask: a tap on one is dropped while another still awaits its
    /// answer.
    /// </summary>
    bool _isSending;

    public static void Show(string mapId) => Open<MapEvaluateView>(view => view.SetData(mapId));

    /// <summary>By category, from 1 on: the stars that are given, and the places for them.</summary>
    (Node[] Full, Node[] Empty)[] Stars =>
        [(star_prize_full, star_prize_empty), (star_image_full, star_image_empty), (star_story_full, star_story_empty),
            (star_difficulty_full, star_difficulty_empty)];

    protected override void OnCreated()
    {
        foreach (var (category, stars) in Stars.Index())
            for (int i = 0; i < stars.Full.Length; i++)
            {
                // A for variable is shared by all closures: without this copy each star would
                // report the index at which the loop ended.
                int star = i;
                stars.Full[i].OnTap(() => ChooseStar(category + 1, star));
                stars.Empty[i].OnTap(() => ChooseStar(category + 1, star));
            }
        btn_submit.Node.OnTap(() => Once(Submit));
        btn_close.OnTap(() => Once(() => Leave(true)));
        // The mask counts as skipping only while the form is up; once the averages show, it just
        // closes.
        mask.OnTap(() => Once(() => Leave(obj_evaluate.ActiveSelf)));
    }

    public override void OnShow()
    {
        obj_evaluate.SetActive(true);
        obj_info.SetActive(false);
        foreach (var (full, _) in Stars)
            foreach (var star in full) star.SetActive(false);
        btn_submit.Grey(true);
        input_msg.Text = "";
    }

    public void SetData(string mapId)
    {
        _mapId = mapId;
        // Stars from an earlier, unsent rating would still count in GetSubmitStatus although none
        // is lit.
        moduleMap.ForgetMapEvaluate(mapId);
        lbl_map_name.Value = UtilsFunc.I18n("ui.evaluate.likemap", UtilsFunc.I18n(moduleTpl.GetMapTpl(mapId)?.nameId ?? ""));
    }

    /// <summary>
    /// type counts from 1, starIdx from 0: a tap on index 2 lights three stars and stores 3.
    /// </summary>
    public void ChooseStar(int type, int starIdx)
    {
        var full = Stars[type - 1].Full;
        for (int i = 0; i < full.Length; i++) full[i].SetActive(i <= starIdx);
        moduleMap.SetMapEvaluate(_mapId, type, starIdx + 1);
        btn_submit.Grey(!moduleMap.GetSubmitStatus(_mapId));
    }

    async Task Once(Func<Task> action)
    {
        if (_isSending) return;
        using (Meanwhile.On(on => _isSending = on)) await action();
    }

    async Task Submit()
    {
        // SubmitMapEvaluate looks up the score of each category and would throw on a missing one.
        if (!moduleMap.GetSubmitStatus(_mapId))
        {
            moduleView.ShowStaticTipsWithId("ui.evaluate.disable");
            return;
        }
        // Null means that the request is already under way or got no answer; the form stays for
        // another try.
        if (await Here(moduleMap.SubmitMapEvaluate(_mapId, skip: false, input_msg.Text)) is not { } average) return;
        obj_evaluate.SetActive(false);
        obj_info.SetActive(true);
        ShowAverage(avg_prize, lbl_pirze_score, average.rewardScore);
        ShowAverage(avg_image, lbl_image_score, average.imageScore);
        ShowAverage(avg_story, lbl_story_score, average.storyScore);
        ShowAverage(avg_difficulty, lbl_difficulty_score, average.difficultyScore);
    }

    static void ShowAverage(Image[] stars, Text label, float score)
    {
        label.Value = $"{score}";
        // Each image fills with its share of the score: 3.4 gives three full ones, then 0.4, then
        // 0.
        for (int i = 0; i < stars.Length; i++) stars[i].FillAmount = Math.Clamp(score - i, 0, 1);
    }

    /// <summary>Closes the window. A player who skips the rating isn't asked again.</summary>
    async Task Leave(bool skips)
    {
        if (skips) await moduleMap.SubmitMapEvaluate(_mapId, skip: true, null);
        Hide();
    }
}
