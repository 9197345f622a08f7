namespace Town;

/// <summary>The header that stays at the top of a ranking and shows the prizes for the rows that pass below it.</summary>
/// <param name="isTown">Whether it is the ranking of all players, whose first row shows its own prizes.</param>
sealed class FixedBand(LoopList scroll, RankPrizeItem header, bool isTown)
{
    const float QUICK = 5000, MOVED = 0.1f;

    public LoopList Scroll => scroll;

    RespCommon.ActRankRewardList? _shown;

    /// <summary>Shows the prizes for the top row. To be called once a frame.</summary>
    public void Follow(List<List<ScoreRankData>> list)
    {
        var (row, gone) = scroll.Top;
        if (row < 0) return;
        var band = list.ElementAtOrDefault(row)?[0].actTpl;
        bool isSeen = band is not null && (row > 0 || gone > MOVED) && !(isTown && band.start == 1);
        header.Node.SetActive(isSeen);
        if (!isSeen || band == _shown) return;
        _shown = band;
        ScoreActivityRankItem.Fill(header, band!, isTown, index: 0, tipsTop: false);
        // Not by place: the best three share a row.
        header.OnTap(() => scroll.ScrollTo(list.FindIndex(row => row[0].actTpl == band), QUICK));
    }
}
