namespace Town;

/// <summary>Goods that something costs. Who has too few of them buys the rest for gems, if all of that is for sale.</summary>
public sealed class Bill(IEnumerable<Player.StructIDNum> needs)
{
    const string SOMETHING_MISSING = "1025";

    readonly List<Player.StructIDNum> _needs = [.. needs];

    public static Bill Of(string[] ids, int[] nums) =>
        new(ids.Zip(nums, static (id, num) => new Player.StructIDNum { ItemId = id.ToInt(), ItemNum = num }));

    /// <summary>What the player has too little of, and how much of it.</summary>
    public List<Player.StructIDNum> Missing =>
    [
        .. from need in _needs
           let missing = need.ItemNum - BagDataManager.Instance.GetItemCountById(need.ItemId)
           where missing > 0
           select new Player.StructIDNum { ItemId = need.ItemId, ItemNum = missing }
    ];

    /// <summary>Everything is there.</summary>
    public bool IsCovered => Missing.Count == 0;

    /// <summary>Everything is there, or can be had for gems now.</summary>
    public bool IsPayable => Missing.TrueForAll(static item => ZOZire.moduleItem.CheckBuyGoods(item.ItemId));

    /// <summary>Gems for all that is missing.</summary>
    public int GemPrice =>
        Missing.Sum(static item =>
            ZOZire.moduleItem.GetItemPrice(item.ItemNum, ZOZire.moduleItem.GetItemPriceByItemId(item.ItemId)?.value ?? 0));

    /// <summary>Pays at once, or asks about the gems first. Nothing happens when something is missing that nobody sells.</summary>
    /// <param name="pay">Sends the request; its argument is "autoBuy".</param>
    public void Pay(Action<bool> pay, string title = "ui.buymissing.title", string desc = "ui.buymissing.title")
    {
        if (IsCovered) pay(false);
        else if (IsPayable) BuyOrderItemView.Show(_needs, () => pay(true), title, desc);
    }

    /// <summary>
    /// A button that loads a place of a ship, and closes the panel in which it stands. What is missing it offers to buy; it is grey when
    /// nobody sells that.
    /// </summary>
    /// <param name="load">The key of its words when everything is there.</param>
    public void PutOn(Node button, string load, Component panel, Action<bool> pay)
    {
        button.Grey(!IsPayable);
        button.GetBelow<Text>()?.Value = UtilsFunc.I18n(IsPayable && !IsCovered ? "ui.ferry.buyrest" : load);
        button.OnTap(() =>
        {
            if (!IsPayable)
            {
                ZOZire.moduleView.ShowStaticTipsWithId(SOMETHING_MISSING);
                return;
            }
            Pay(pay, "tips.product.1", "button.order.buy.1");
            panel.Node.SetActive(false);
        });
    }
}
