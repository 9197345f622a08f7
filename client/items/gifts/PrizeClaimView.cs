/*
 * Lists the waiting prizes under two tabs, split by prizeType. A change of tab and ModuleGift's
 * update event both end in _RefreshView, which filters a fresh list and fills one PrizeClaimUIItem
 * per row.
 */
namespace Town;

/// <summary>Prizes that wait: some are taken, others placed in the town.</summary>
public sealed class PrizeClaimView : LayoutBase
{
    public Node mask, btnClose, lblEmpty;
    public ToggleTag btnPrize, btnGift;
    public LoopList gv_prizes;
    public RewardFlyAnimationPart animationPart;

    List<RespCommon.PrizeData> prizes = [];
    int cur_select_index = QMConfig.PRIZE_TYPE_PRIZE;

    protected override void OnCreated()
    {
        btnPrize.obj.OnTap(() => SetSelect(QMConfig.PRIZE_TYPE_PRIZE));
        btnGift.obj.OnTap(() => SetSelect(QMConfig.PRIZE_TYPE_GIFT));
    }

    public override void OnShow()
    {
        // With no prize of the first kind the gift tab opens, even if that is empty too.
        SetSelect(moduleGift.GetPrizeDataList().Exists(static prize => prize.prizeType == QMConfig.PRIZE_TYPE_PRIZE)
            ? QMConfig.PRIZE_TYPE_PRIZE
            : QMConfig.PRIZE_TYPE_GIFT);
        Listen(moduleGift, ModuleGift.EVENT_PRIZE_INFO_UPDATE, OnUpdate);
    }

    void OnUpdate(string name, object?[] param)
    {
        // An inactive window can skip this, since OnShow refreshes through SetSelect.
        if (Node.Active) _RefreshView();
    }

    void SetSelect(int index)
    {
        cur_select_index = index;
        btnPrize.Show(index == QMConfig.PRIZE_TYPE_PRIZE);
        btnGift.Show(index == QMConfig.PRIZE_TYPE_GIFT);
        _RefreshView();
    }

    void _RefreshView()
    {
        // The list is replaced together with the row count, so the row index used by the callback
        // fits it.
        prizes = moduleGift.GetPrizeDataList().FindAll(prize => prize.prizeType == cur_select_index);
        gv_prizes.Show<PrizeClaimUIItem>(prizes.Count, (cell, row) => cell.SetData(prizes[row], animationPart));
        lblEmpty.SetActive(prizes.Count == 0);
    }
}
