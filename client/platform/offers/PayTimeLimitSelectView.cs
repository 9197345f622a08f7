/*
 * Shows an offer of two packs side by side, each on a card that can be bought separately.
 * PayTimeLimitView calls SetData when it opens and again after a payment update while the offer is
 * still running, so SetData has to rebuild the whole state, including which cards are sold. Each
 * card resets itself and then fills in its price and rewards.
 */
namespace Town;

/// <summary>An offer of two packs, of which the player can buy one or both.</summary>
public sealed class PayTimeLimitSelectView : Component
{
    public PayTimeLimitSelectOrderView orderView_1, orderView_2;
    public Text textTime, textTitle;
    public Node btnClose;
    public Picture imgNPC;

    RespPayTimeLimit.Info? _info;

    public void SetData(RespPayTimeLimit.Info info)
    {
        _info = info;
        textTitle.Value = UtilsFunc.I18n(info.title ?? "");
        btnClose.OnTap(static () => GUIManager.Instance.HideLayout(LayoutType.PayTimeLimitView));
        var packs = info.tpls ?? [];
        // The first pack whose npcIcon has at least two entries, a bundle and a picture, decides
        // who is shown; if no pack has that, ShowWho falls back to the given face.
        PayTimeLimitView.ShowWho(imgNPC,
            packs.Select(static pack => pack.npcIcon).FirstOrDefault(static icon => icon.Length > 1), "face-orlo");
        foreach (var (index, card) in ((PayTimeLimitSelectOrderView[])[orderView_1, orderView_2]).Index())
        {
            // A card without a pack is hidden, and packs after the second have no card.
            card.Node.SetActive(index < packs.Length);
            if (index >= packs.Length) continue;
            // If buyIds is null, nothing counts as bought.
            card.SetData(packs[index], isBought: info.buyIds?.Contains(packs[index].id) == true);
            card.ConfirmButton.OnTap(() => modulePayment.PayTimeLimitBuy(info.scheduleId, packs[index]));
        }
    }

    protected override void Update()
    {
        if (_info is { } offer) textTime.Value = PayTimeLimitView.TimeLeft(offer);
    }
}

/// <summary>One of the two, with its first three things.</summary>
public sealed class PayTimeLimitSelectOrderView : Component
{
    public Picture imgTop, leftIcon, rightIcon;
    public Text textTopCount, textLeftCount, textRightCount, textPrice, textGemPrice, textOldPrice, textOffPercent;
    public Node gemNode, ConfirmButton, sold;

    public void HideAll()
    {
        foreach (var part in (Component[])[imgTop, textTopCount, leftIcon, textLeftCount, rightIcon, textRightCount, textPrice])
            part.Node.SetActive(false);
        gemNode.SetActive(false);
    }

    public void SetData(TplPayTimeLimit tpl, bool isBought)
    {
        // Has to come first: ShowPrice and the loop below switch on only what this pack needs.
        // With two rewards, the right icon and its count stay hidden.
        HideAll();
        ConfirmButton.SetActive(!isBought);
        sold.SetActive(isBought);
        PayTimeLimitView.ShowPrice(tpl, gemNode, textGemPrice, textPrice, textOldPrice);
        textOffPercent.Value = UtilsFunc.GetDiscountStringSmall(tpl.discount);
        foreach (var (prize, (icon, count)) in tpl.rewards.Zip(((Picture, Text)[])[(imgTop, textTopCount), (leftIcon, textLeftCount),
            (rightIcon, textRightCount)]))
        {
            icon.Node.SetActive(true);
            count.Node.SetActive(true);
            icon.SetTexture(prize.icon);
            count.Value = $"x {prize.rewardCount}";
        }
    }
}
