/*
 * Fills one card of the shop from a PayCard and fades it in. SetData switches on the panel that Id
 * and IsGoods select, switches off the other two, sets the width, and leaves the content to
 * ShowPass or to the panel's own SetData. Nothing is created or destroyed, so the same card can
 * take another PayCard later.
 */
namespace Town;

/// <summary>What a card of the shop is to show.</summary>
/// <param name="Id">"" for the pass, a gift of a level, or the number of goods.</param>
public sealed record PayCard(string Id, int Index, PaymentView View)
{
    public bool IsGoods { get; init; }
    public bool IsFirstGoods { get; init; }
    public bool EndsInMore { get; init; }
    public bool HasOfferWall { get; init; }
    public bool IsShort { get; init; }
    public int MoneyType { get; init; }
}

/// <summary>A card of the shop, which is one of three: the pass, a gift, or two goods above each other.</summary>
public sealed class CommonPayItem : Component
{
    const float _alphaTime = 0.2f, NARROW = 314, WIDE = 426, MORE = 120;

    public Node obj_pass, btn_pass_detail, obj_pass_tips;
    public Node[] obj_pass_items;
    public Picture[] icon_pass_items;
    public PaymentLevelItem obj_level;
    public PaymentNormalItem obj_normal;
    public AlphaGroup group_pass, group_level;

    public void SetData(PayCard card)
    {
        bool isPass = card.Id == "";
        obj_pass.SetActive(isPass);
        obj_level.Node.SetActive(!isPass && !card.IsGoods);
        obj_normal.Node.SetActive(!isPass && card.IsGoods);
        // Goods take 314, or 434 if the card ends in more; a pass or a gift takes 426.
        float width = card.IsGoods ? NARROW + (card.EndsInMore ? MORE : 0) : WIDE;
        Node.Rect.Width = width;
        Node.Get<LayoutSize>()?.Width = width;

        if (isPass) ShowPass();
        else if (card.IsGoods) obj_normal.SetData(card);
        else obj_level.SetData(card.Id);

        bool comesUp = card.View.ComesUp(card.Index);
        // Cards come up one after another: the card with index 3 waits 0.6 s, or 0.3 s if IsShort,
        // and its second goods 0.1 s longer.
        float delay = card.Index * (card.IsShort ? 0.1f : 0.2f);
        Fade(group_pass, isPass, 0);
        Fade(group_level, !isPass && !card.IsGoods, 0);
        Fade(obj_normal.group_normal1, card.IsGoods, 0);
        Fade(obj_normal.group_normal2, card.IsGoods, 0.1f);

        void Fade(AlphaGroup group, bool isShown, float later)
        {
            // A fade left from an earlier call would go on changing the alpha that is set next.
            Tweens.Kill(group);
            group.Alpha = isShown && comesUp ? 0 : 1;
            if (isShown && comesUp) group.Fade(1, _alphaTime).SetDelay(delay + later);
        }
    }

    void ShowPass()
    {
        if (moduleSeasonPass.GetSeasonPassData() is not { } pass || moduleTpl.GetSeasonPassTpl(pass.seasonId) is not { } row) return;
        for (int i = 0; i < obj_pass_items.Length; i++)
        {
            // Icons are stored in pairs, two entries for each item, so four entries fill items 0
            // and 1 and hide the rest.
            bool isShown = 2 * i + 1 < row.payRewardIcons.Length;
            obj_pass_items[i].SetActive(isShown);
            if (isShown) icon_pass_items[i].SetTexture(row.payRewardIcons[2 * i], row.payRewardIcons[2 * i + 1]);
        }
        btn_pass_detail.OnTap(pass.isAdvance != 0 ? SeasonPassUpExtraView.Show : SeasonPassBuyAdvanceView.Show);
        obj_pass.LeadsTo(btn_pass_detail);
        obj_pass_tips.OnTap(pass is { isAdvance: not 0, isExtra: 0 } ? SeasonPassUpExtraView.Show : SeasonPassBigPrizeView.Show);
    }
}
