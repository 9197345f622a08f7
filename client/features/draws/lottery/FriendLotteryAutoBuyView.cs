namespace Town;

/// <summary>What a draw in the lottery costs, in clovers.</summary>
public static class CloverPrice
{
    public static string Clover => Settings.FriendLotteryCostItemId;

    public static int Each => Settings.FriendLotteryCostNum;

    public static int Owned => moduleItem.CountInMainBag(Clover);
}

/// <summary>Offers the clovers that are missing for a draw, for gems.</summary>
public sealed class FriendLotteryAutoBuyView : LayoutBase
{
    public Node mask, btn_close, btn_buy;
    public Text lbl_clover_count, lbl_gem_count;

    Action? _callback;

    /// <param name="callback">Begins the draw once the player has agreed to pay the gems.</param>
    public static void Show(Action callback) => Open<FriendLotteryAutoBuyView>(view => view.SetData(callback));

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () => { if (_callback is not null) SetData(_callback); });

    /// <summary>Lets the player start again, however the window was closed.</summary>
    public override void OnHide() => moduleFriend.canStart = true;

    void SetData(Action callback)
    {
        _callback = callback;
        int missing = CloverPrice.Each - CloverPrice.Owned;
        if (missing <= 0)
        {
            Hide();
            return;
        }
        int price = moduleItem.GetItemPrice(missing, moduleItem.GetItemPriceByItemId(CloverPrice.Clover.ToInt())?.value ?? 0);
        lbl_clover_count.Value = $"{CloverPrice.Owned}/{CloverPrice.Each}";
        lbl_gem_count.Value = $"{price}";
        btn_buy.OnTap(() => CostGemConfirmView.Show(price, () =>
        {
            _callback = null;
            Hide();
            callback();
        }));
    }
}
