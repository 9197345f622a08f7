/*
 * Fills one offer of the shop from its goods row and, after a confirmation, has moduleGuildMine
 * buy it. An id without a row hides the whole cell.
 */
namespace Town;

/// <summary>An offer of energy (hush) for gems.</summary>
public sealed class BuySpritualItem : Component
{
    public Text lbl_num, lbl_price;
    public Picture icon;
    public Node btn_buy;

    public void SetData(string id, bool canBuy)
    {
        var goods = moduleTpl.GetGoodsTpl(id);
        Node.SetActive(goods is not null);
        if (goods is null) return;
        icon.SetTexture(goods.icon);
        lbl_price.Value = $"{goods.financeNum}";
        lbl_num.Value = $"+{goods.itemNum}";
        btn_buy.Get<Graphic>()?.SetGreyColor(!canBuy);
        Node.PointsTo(btn_buy);
        btn_buy.OnTap(() =>
        {
            // The confirmation takes whole gems, rounded up: a price of 9.5 is asked for as 10.
            if (!canBuy) moduleView.ShowStaticTipsWithId("ui.guildmine.buymp.notimes");
            else CostGemConfirmView.Show((int)MathF.Ceiling(goods.financeNum), () => moduleGuildMine.GuildMineBuySpiritual(id).Forget());
        });
    }
}
