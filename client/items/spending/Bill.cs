namespace Town;

/// <summary>Goods that something costs. If the player has too few, gems can buy the rest, as long as all of it is for sale.</summary>
public sealed class Bill(IEnumerable<Player.StructIDNum> needs)
{
    readonly List<Player.StructIDNum> _needs = [.. needs];

    public static Bill Of(string[] ids, int[] nums) =>
        new(ids.Zip(nums, static (id, num) => new Player.StructIDNum { ItemId = id.ToInt(), ItemNum = num }));

    /// <summary>What the player lacks, and how much of each.</summary>
    public List<Player.StructIDNum> Missing =>
    [
        .. from need in _needs
           let missing = need.ItemNum - BagDataManager.Instance.GetItemCountById(need.ItemId)
           where missing > 0
           select new Player.StructIDNum { ItemId = need.ItemId, ItemNum = missing }
    ];

    /// <summary>Whether the player has everything.</summary>
    public bool IsCovered => Missing.Count == 0;

    /// <summary>Whether the player has everything, or can buy the rest for gems now.</summary>
    public bool IsPayable => Missing.TrueForAll(static item => moduleItem.CheckBuyGoods(item.ItemId));

    /// <summary>How many gems everything that is missing costs.</summary>
    public int GemPrice =>
        Missing.Sum(static item => moduleItem.GetItemPrice(item.ItemNum, moduleItem.GetItemPriceByItemId(item.ItemId)?.value ?? 0));

    /// <summary>Pays at once, or asks about the gems first. Does nothing if something is missing that isn't for sale.</summary>
    /// <param name="pay">Sends the request; its argument is "autoBuy".</param>
    public void Pay(Action<bool> pay, string title = "ui.buymissing.title", string desc = "ui.buymissing.title")
    {
        if (IsCovered) pay(false);
        else if (IsPayable) BuyOrderItemView.Show(_needs, () => pay(true), title, desc);
    }

    /// <summary>
    /// Sets up a button that loads one place of a ship, and closes its panel. It offers to buy what is missing, and is grey if that isn't
    /// for sale.
    /// </summary>
    /// <param name="load">The key of its label if everything is there.</param>
    public void SetUpButton(Node button, string load, Component panel, Action<bool> pay)
    {
        button.Grey(!IsPayable);
        button.GetBelow<Text>()?.Value = UtilsFunc.I18n(IsPayable && !IsCovered ? "ui.ferry.buyrest" : load);
        button.OnTap(() =>
        {
            if (!IsPayable)
            {
                moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING);
                return;
            }
            Pay(pay, "tips.product.1", "button.order.buy.1");
            panel.Node.SetActive(false);
        });
    }
}
