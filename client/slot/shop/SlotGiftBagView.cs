/*
 * Offers a timed pack, both as a window and as a button that opens it. In each of them _data also
 * tells whether the offer still runs: the check in Update sets it to null once the time is over.
 * The window then greys its buy button, while the small button disappears.
 */
namespace Town;

/// <summary>A pack that is offered for money at a certain moment, as long as its clock runs.</summary>
public sealed class SlotGiftBagView : LayoutBase
{
    public Node mask, btnClose;
    public Picture bg, centerIcon, btnBuy;
    public CommonItem[] rewardItems;
    public Text txtTime, txtTitle, txtDesc, txtOfferDesc, txtPrice;
    public ParticleParentHelper shine;

    RespSlot.GiftBag? _data;
    /// <summary>
    /// Kept apart from _data, which is null after the expiry, when OnHide still needs the id.
    /// </summary>
    string _tplId = "";

    public static void Show(RespSlot.GiftBag data) => Open<SlotGiftBagView>(view => view.SetData(data));

    [Sample("pack")]
    static void ShowAny() => Show(new() { tplId = "3121", expireTime = Now + 3000 });

    public void SetData(RespSlot.GiftBag data)
    {
        _data = data;
        _tplId = data.tplId;
        // Without a row in the tables the rest of the window stays unchanged.
        if (moduleTpl.GetSlotMachineGiftBagTpl(_tplId) is not { } row) return;
        btnBuy.SetGreyColor(false);
        // A picture is set only from a pair; anything else leaves the current one in place.
        if (row.trophyIcon is [_, _]) centerIcon.SetTexture(row.trophyIcon);
        if (row.bg is [_, _]) bg.SetTexture(row.bg);
        rewardItems.Show(row.RewardItems, static (cell, prize) => cell.SetData(prize, bindTips: false, num_prefix: "x"));
        txtTitle.Value = UtilsFunc.I18n(row.nameId);
        txtDesc.Value = UtilsFunc.I18n(row.desc);
        txtOfferDesc.Value = UtilsFunc.I18n(row.offerDesc);
        StorePrice.Show(txtPrice, row.payGoodsId);
        btnBuy.OnTap(() =>
        {
            // Checked at the moment of the tap, so a pack that ran out while the window was open
            // brings a message and no purchase.
            if (_data is null) RoomWork.Say("ui.expired.tips");
            else PlatformManager.Instance.PlatformSDK.SDKRecharge(row.payGoodsId, $"{Purchases.SLOT_BAG}|{row.id}");
        });
        shine.Restart();
        // Writes the clock at once instead of leaving an old text until the next Update.
        Count();
    }

    protected override void Update() => Count();

    void Count()
    {
        if (_data is null) return;
        int left = _data.expireTime - Now;
        txtTime.Value = left < 0 ? UtilsFunc.I18n("ui.expired.tips") : UtilsFunc.formatH2M2S2Timer(left);
        // A remainder of 0 still counts as running; the pack expires at -1.
        if (left >= 0) return;
        // From now on the first line of Count returns, so the expiry is handled once.
        _data = null;
        btnBuy.SetGreyColor(true);
    }

    /// <summary>Shows the next pack, but only when this one has really gone.</summary>
    public override void OnHide() => MainThread.Post(() => moduleSlot.CheckGiftBagAutoDisplay(_tplId));
}

/// <summary>The button for a pack beside the machine.</summary>
public sealed class SlotGiftBagItem : Component
{
    public Picture icon;
    public Text txt_time;

    RespSlot.GiftBag? _data;

    public void SetData(RespSlot.GiftBag data)
    {
        _data = data;
        icon.SetTexture(moduleTpl.GetSlotMachineGiftBagTpl(data.tplId)?.icon);
        Node.OnTap(() => SlotGiftBagView.Show(data));
        Update();
    }

    protected override void Update()
    {
        if (_data is null) return;
        int left = _data.expireTime - Now;
        if (left >= 0) txt_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        else
        {
            // Ends the countdown, so later updates don't touch the hidden button.
            _data = null;
            Node.SetActive(false);
        }
    }
}
