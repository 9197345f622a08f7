/*
 * Draws one row of a ranking, either as a plain row with or without prizes, or as the shared row
 * of the town's best three. FitHeight and SetData each choose from the same row data, so their
 * conditions have to agree. SetData resets the cell and leaves the shared row to ShowTopThree.
 * Fill writes a band's prizes, also for the header in FixedBand.
 */
namespace Town;

/// <summary>A row of a ranking: a player, the first player of a band with its prizes, or the best three on their steps.</summary>
public sealed class ScoreActivityRankItem : Component
{
    const float WITH_PRIZES = 150, ALONE = 88, TOP_THREE = 450;

    public Node obj_normal, obj_top_three;
    public ScoreActivityUserItem obj_user_rank;
    public RankPrizeItem obj_prize;

    /// <summary>One for each of the best three.</summary>
    public Node[] root_top_three;
    public Text[] top_three_name, top_three_score;
    public Picture[] top_three_icon, top_three_score_icon;
    public RankPrizeItem[] prize_top_three;
    public Picture reward_chest;
    public ScoreRewardTips scoreRewardTips;

    /// <summary>Its place in the list.</summary>
    [ForScripts, NonSerialized] public int index;

    /// <param name="isTown">Whether it is the ranking of all players, whose first row holds three players.</param>
    public void FitHeight(List<ScoreRankData> datas, bool isTown)
    {
        // The row must not be empty. In the town, a band that starts at 1 gives 450; otherwise the
        // first row of a band gets 150 and the rest 88.
        float height = isTown && datas[0].actTpl?.start == 1 ? TOP_THREE : datas[0].type == ScoreRankType.Reward ? WITH_PRIZES : ALONE;
        Node.Get<LayoutSize>()?.Height = height;
        Node.Rect.Height = height;
    }

    /// <param name="type">1: all players, 2: those of the player's group.</param>
    public void SetData(List<ScoreRankData> datas, int type, string scheduleId, int index, bool isNormal)
    {
        if (datas is []) return;
        this.index = index;
        // Hidden first, so that a cell filled before keeps nothing of its last row.
        obj_top_three.SetActive(false);
        obj_normal.SetActive(true);
        obj_prize.Node.SetActive(false);
        obj_user_rank.SetData([.. datas.Select(static data => data.userData)], type, scheduleId, self: false, isNormal: true);
        // The town's closing row has no player, and players ahead of the first band have no
        // prizes, so both end here.
        if (datas[0] is not { userData: not null, actTpl: { } band } first) return;
        bool isTown = type == QMConfig.ACTIVITY_RANK_TYPE_GLOBAL;
        if (isTown && band.start == 1) ShowTopThree(datas, type, scheduleId, isNormal);
        else if (first.type == ScoreRankType.Reward)
        {
            // Later players of a band carry it too, so the type decides: with bands from 4 and 11,
            // place 4 shows prizes and place 5 does not.
            obj_prize.Node.SetActive(true);
            Fill(obj_prize, band, isTown, index, tipsTop: false);
        }
    }

    void ShowTopThree(List<ScoreRankData> datas, int type, string scheduleId, bool isNormal)
    {
        obj_top_three.SetActive(true);
        obj_normal.SetActive(false);
        string[]? points = moduleActivity.GetActIcon(scheduleId);
        for (int i = 0; i < root_top_three.Length; i++)
        {
            var player = datas.ElementAtOrDefault(i)?.userData;
            // With fewer than three players, the steps left over are hidden.
            root_top_three[i].SetActive(player is not null);
            if (player is null) continue;
            top_three_name[i].Value = player.name;
            top_three_score[i].Value = $"{player.score}";
            top_three_icon[i].SetFace(player.icon);
            if (points is not null && i < top_three_score_icon.Length) top_three_score_icon[i].SetTexture(points);
            else if (points is not null) Log.Error($"top three score icon array error! {i}");
            top_three_icon[i].OnTap(player.gId == moduleUser.userId ? null
                : isNormal ? () => RankOtherInfoView.Show(player.gId, type, scheduleId, isActivity: scheduleId != "")
                : () => RankOtherInfoView.Show(player.gId));
            if (datas[i].actTpl is { } won) Fill(prize_top_three[i], won, isTown: true, index, tipsTop: true);
        }
        // Not null, as SetData comes here only with a band that starts at 1.
        var band = datas[0].actTpl!;
        if (band.icon is { Length: >= 2 }) reward_chest.SetTexture(band.icon);
        reward_chest.OnTap(() => scoreRewardTips.SetData(null, band, reward_chest.Node));
    }

    public static void Fill(RankPrizeItem prize, RespCommon.ActRankRewardList band, bool isTown, int index, bool tipsTop) =>
        prize.SetData(band.rewardIds, band.rewardTypes, band.rewardNums, NameOf(band, isTown), band.icon, index, band.chestDesc, tipsTop);

    /// <summary>
    /// A town band without a description is named by its last place, but at least 3, as three
    /// players share the first row: an end of 1 gives 3, an end of 10 gives 10.
    /// </summary>
    static string NameOf(RespCommon.ActRankRewardList band, bool isTown) =>
        band.rankDesc == "" && isTown ? UtilsFunc.I18n("ui.marathon.globalranking", Math.Max(band.end, 3)) : UtilsFunc.I18n(band.rankDesc);
}
