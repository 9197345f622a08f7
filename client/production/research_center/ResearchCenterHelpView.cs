/*
 * Holds two windows around research tickets. ResearchCenterHelpView shows either the explanation
 * or an offer, depending on whether it gets an empty ticket id, and an offer ends in Begin, which
 * starts the ticket and closes the window. ResearchCentercDeleteView asks before a running ticket
 * is deleted. Both leave the request and the list of running tickets to moduleResearchCenter.
 */
namespace Town;

/// <summary>Explains the research centre, or offers a ticket (a forecast) that the player doesn't have.</summary>
public sealed class ResearchCenterHelpView : LayoutBase
{
    public Node obj_help, obj_buy, bg_little, bg_middle, mask, actor_icon;
    public Text lbl_item_name, lbl_item_desc, lbl_gem_num;
    public Picture image_item;
    public Picture[] image_diamond;
    public Text[] lbl_diamond_num;

    /// <summary>Buys with goods, or with gems for what is missing of them.</summary>
    public Node btn_auto_buy, btn_buy_bygem;

    /// <param name="itemId">The ticket on offer; empty to explain the research centre.</param>
    /// <param name="diaEnough">Whether the player has all the goods that it costs.</param>
    public static void Show(string itemId, bool diaEnough) => Open<ResearchCenterHelpView>(view => view.SetData(itemId, diaEnough));

    [Sample("weather-help")]
    static void Sample() => Show("", diaEnough: false);

    public override void OnHide()
    {
        StopAllRoutines();
        Rest();
    }

    void Rest() => Explainer.Rest(actor_icon, bg_little, bg_middle, obj_help, obj_buy);

    void SetData(string itemId, bool diaEnough)
    {
        // Stops a lean-in that is still running and puts its parts back, so that the one started
        // at the end of this method begins from rest.
        StopAllRoutines();
        Rest();
        bool isOffer = itemId != "";
        if (isOffer && moduleTpl.GetResearchCenterTpl(itemId) is { } row)
        {
            ShowOffer(row, diaEnough);
            // The caller's diaEnough is only true for the moment of opening. Each change of the
            // bag works it out again, so that the right one of the two buttons shows.
            Listen(EventConfig.BAG_INFO_UPDATE, () => ShowOffer(row, Bill.Of(row.costIds, row.costNums).IsCovered));
        }
        obj_buy.SetActive(isOffer);
        obj_help.SetActive(!isOffer);
        StartRoutine(Explainer.LeanIn(actor_icon, bg_little, bg_middle, isOffer ? obj_buy : obj_help));
    }

    void ShowOffer(TplResearchCenter row, bool diaEnough)
    {
        btn_auto_buy.SetActive(diaEnough);
        btn_buy_bygem.SetActive(!diaEnough);
        lbl_item_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_item_desc.Value = UtilsFunc.I18n(row.desc);
        image_item.SetTexture(row.icon);
        for (int i = 0; i < image_diamond.Length; i++)
        {
            // The window has a fixed number of slots; those beyond the ticket's costs are hidden
            // with their parent node. With two costs, slots 0 and 1 show and the rest don't.
            image_diamond[i].Node.Parent!.SetActive(i < row.costIds.Length);
            if (i >= row.costIds.Length) continue;
            int owned = moduleItem.GetItemCount(row.costIds[i]), need = row.costNums[i];
            image_diamond[i].SetTexture(ItemConfig.GetRow(row.costIds[i].ToInt())?.icon);
            // Owning 3 of 5 shows "3/5" with the 3 in a colour of its own; owning 5 or more shows
            // just "5".
            lbl_diamond_num[i].Value = owned < need
                ? $"<color=#ff8736>{owned}</color>/<color=#917e63>{need}</color>"
                : $"<color=#917e63>{need}</color>";
        }

        // One cost that can't be bought is enough to grey the gem button, as gems must be able to
        // fill every gap.
        bool isForSale = row.costIds.All(static id => moduleItem.CheckBuyGoods(id));
        int gems = Bill.Of(row.costIds, row.costNums).GemPrice;
        lbl_gem_num.Value = $"{gems}";
        btn_buy_bygem.Grey(!isForSale);
        btn_auto_buy.OnTap(() => Begin(row.id, autoBuy: false));
        btn_buy_bygem.OnTap(() =>
        {
            // A lack of gems is handled first, whatever isForSale says. With enough gems, a tap on
            // a greyed button does nothing.
            if (PlayerDataManager.Instance.Player?.GemNum < gems) modulePayment.HandleGemNotEnough();
            else if (isForSale) CostGemConfirmView.Show(gems, () => Begin(row.id, autoBuy: true));
        });
    }

    void Begin(string itemId, bool autoBuy)
    {
        // Both buttons pay with the ticket's goods and not with a ticket from the bag, hence
        // useGem is true for both; they differ only in autoBuy.
        moduleResearchCenter.StartRsearch(itemId, useGem: true, autoBuy).Forget();
        Hide();
    }
}

/// <summary>Asks whether a ticket in effect should really make room for another one.</summary>
public sealed class ResearchCentercDeleteView : LayoutBase
{
    public Node mask, btn_close, btn_delete;
    public Picture image_voucher;
    public Text lbl_voucher_name;

    public static void Show(string itemId) => Open<ResearchCentercDeleteView>(view => view.SetData(itemId), about: itemId);

    void SetData(string itemId)
    {
        if (moduleTpl.GetResearchCenterTpl(itemId) is { } row)
        {
            image_voucher.SetTexture(row.icon);
            lbl_voucher_name.Value = UtilsFunc.I18n(row.nameId);
        }
        btn_delete.OnTap(() => HideAfter(moduleResearchCenter.DeleteRsearch(itemId)));
    }
}
