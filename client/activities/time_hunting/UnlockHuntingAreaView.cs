/*
 * Lists what an area costs to unlock, and unlocks it once the whole cost is covered. SetData fills
 * one UnlockAreaCostItem for each entry of the cost and runs again on a bag update, so that counts
 * and buy buttons follow what the player gains or spends. Unlock checks the cost through Bill
 * before it asks the module.
 */
namespace Town;

/// <summary>Opens a new hunting ground, and shows what that costs.</summary>
public sealed class UnlockHuntingAreaView : LayoutBase
{
    public GridView gvCost;
    public Node btnUnlock;

    string _areaId = "";

    public static void Show(string areaId) => Open<UnlockHuntingAreaView>(view => view.SetData(areaId), about: areaId);

    [Sample("cat-unlock")] static void ShowSample() => Show("2");

    protected override void OnCreated() => btnUnlock.OnTap(Unlock);

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () => SetData(_areaId));

    void SetData(string areaId)
    {
        _areaId = areaId;
        // Ids and amounts are matched by index, so there must be an amount for each id.
        if (moduleTpl.GetHuntingAreaTpl(areaId) is { } row)
            gvCost.Show<UnlockAreaCostItem>(row.unlockItemIds.Length,
                (cell, i) => cell.SetData(row.unlockItemIds[i], row.unlockItemNums[i]));
    }

    async Task Unlock()
    {
        if (moduleTpl.GetHuntingAreaTpl(_areaId) is not { } row) return;
        if (!Bill.Of(row.unlockItemIds, row.unlockItemNums).IsCovered)
            GUIManager.Instance.HUDController?.AddStaticTipsStay(
                UtilsFunc.I18n(CommonTexts.SOMETHING_MISSING), CommonTexts.SOMETHING_MISSING, "FFFFFF");
        else await HideIf(moduleTimeHunting.UnlockHuntingArea(_areaId));
    }
}

/// <summary>One thing that this costs. If the player has too few, the rest can be bought here.</summary>
public sealed class UnlockAreaCostItem : Component
{
    public Picture icon;
    public Text lbCount, lbCost;
    public Node btnBuy, enough;

    public void SetData(string itemId, int num)
    {
        if (moduleTpl.GetItemTpl(itemId) is not { } row) return;
        var items = moduleItem;
        // Zero or less means enough: with 5 needed, owning 3 leaves 2 missing, and owning 7 gives
        // -2.
        int own = items.GetItemCount(itemId), missing = num - own;
        icon.SetTexture(row.icon);
        moduleView.BindTipsForItem(icon.Node, itemId);
        enough.SetActive(missing <= 0);
        btnBuy.SetActive(missing > 0 && items.CheckBuyGoods(itemId));
        lbCount.Value = missing <= 0 ? $"{own}/{num}" : $"<color=#f13401>{own}</color>/{num}";
        // Only the missing part is priced. An item without a price record goes in at 0 each.
        int price = missing > 0 ? items.GetItemPrice(missing, items.GetItemPriceByItemId(itemId)?.value ?? 0) : 0;
        lbCost.Value = $"{price}";
        // The amount is passed as a function, so the bag is counted when it is called, not when
        // the cell is filled.
        btnBuy.OnTap(() => items.OfferMissing(itemId.ToInt(), () => num - items.GetItemCount(itemId), price));
    }
}
