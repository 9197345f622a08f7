/*
 * Runs the two windows through which a player opens the advert chest. AdChestWindow redraws them
 * on EVENT_ADCHEST_UPDATE and checks in Update whether they must close. AdChestView takes the
 * reward at once if the bag holds a key, and otherwise shows BuyAdChestView, where buying and
 * watching both end in Claim. The flags useItem and autoBuy tell GetAdChestReward which way was
 * taken.
 */
namespace Town;

/// <summary>What the windows of the advert chest have in common: they close when the chest is gone.</summary>
public abstract class AdChestWindow : LayoutBase
{
    protected static string KeyId => Settings.OpenAdChestItemId;

    /// <summary>
    /// Goes below zero once the end has passed, hence the tests for less than 1.
    /// </summary>
    protected static int Left => moduleItem.GetAdChestEndTime() - Now;

    /// <summary>
    /// A window that overrides this must call the base, or it no longer follows the chest.
    /// </summary>
    public override void OnShow() => Listen(moduleItem, ModuleItem.EVENT_ADCHEST_UPDATE, Refresh);

    /// <summary>Draws the window. Without adverts, closes it.</summary>
    protected void Refresh()
    {
        if (moduleUser.IsAdOpen() && moduleSDK.IsAdRewardReady()) Draw();
        else Hide();
    }

    protected abstract void Draw();

    protected override void Update()
    {
        // A chest with status WATCHED outlives its time: at Left 0 it stays open, while with
        // another status it expires.
        if (!moduleItem.IsAdChestAnimEnd() || (Left < 1 && moduleItem.GetAdChestStatus() != RespCommon.AdChestData.WATCHED)) Expire();
    }
}

/// <summary>The window of a chest that is opened by a key or an advert.</summary>
public sealed class AdChestView : AdChestWindow
{
    public Node mask, btnClose, btnUseItem;
    public Text lblTime;
    public Picture icon, keyIcon;

    /// <summary>
    /// OnShow only listens, so the first drawing has to come from this Refresh.
    /// </summary>
    public static void Show() => Open<AdChestView>(static view => view.Refresh());

    public override void OnShow()
    {
        base.OnShow();
        btnUseItem.OnTap(OpenChest);
        icon.Node.OnTap(OpenChest);
    }

    protected override void Draw()
    {
        if (moduleTpl.GetItemTpl(Settings.AdChestItemId) is { } chest) icon.SetTexture(chest.icon);
        if (moduleTpl.GetItemTpl(KeyId) is { } key) keyIcon.SetTexture(key.icon);
    }

    protected override void Update()
    {
        base.Update();
        lblTime.Value = Left < 1 ? "" : UtilsFunc.FormatCooldownTime(Left);
    }

    /// <summary>
    /// Without a key this window stays open behind the offer, and Claim closes it later. With one
    /// it closes first and doesn't wait for the reward.
    /// </summary>
    void OpenChest()
    {
        if (KeyId == "")
        {
            Hide();
            Log.Warning("无法获得宝箱钥匙的itemId");
        }
        else if (BagDataManager.Instance.GetItemCountById(KeyId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL) < 1) BuyAdChestView.Show();
        else
        {
            Hide();
            moduleItem.GetAdChestReward(useItem: true, autoBuy: false).Forget();
        }
    }
}

/// <summary>Offers a key and an advert to players who have no key.</summary>
public sealed class BuyAdChestView : AdChestWindow
{
    public Node mask, btn_buy, btn_watch, btn_close;
    public Text lbl_title, lbl_desc, lbl_cost_gem;
    public Picture keyIcon;

    /// <summary>The price of a key in gems; null if none are sold.</summary>
    static int? Price =>
        moduleTpl.GetGoodsTpl(moduleTpl.GetItemTpl(KeyId)?.goodsId) is { } goods ? moduleItem.GetItemPrice(1, goods.financeNum) : null;

    public static void Show() => Open<BuyAdChestView>(static view => view.Refresh());

    public override void OnShow()
    {
        base.OnShow();
        btn_buy.OnTap(Buy);
        btn_watch.OnTap(Watch);
    }

    protected override void Draw()
    {
        lbl_title.Value = UtilsFunc.I18n("ui.buyadchest.title");
        lbl_desc.Value = UtilsFunc.I18n("ui.buyadchest.desc");
        if (Price is { } price) lbl_cost_gem.Value = $"{price}";
        else Log.Warning("无法获得宝箱钥匙的itemTpl或goodsTpl");
        if (moduleTpl.GetItemTpl(KeyId) is { } key) keyIcon.SetTexture(key.icon);
    }

    void Buy()
    {
        // The price is looked up again on the tap, as it may have changed or gone since the window
        // was drawn.
        if (Price is not { } price)
        {
            Log.Warning("无法获得宝箱钥匙的itemTpl或goodsTpl");
            return;
        }
        // Nothing is bought before the player confirms; the purchase itself is left to
        // GetAdChestReward through autoBuy.
        CostGemConfirmView.Show(price, () => Claim(useItem: true, autoBuy: true));
    }

    async Task Watch()
    {
        // Awaited so that the advert starts only after this is done; if it throws, no advert is
        // played.
        await moduleItem.StartWatchAd();
        ModuleAd.PlayAdvert(() => Claim(useItem: false, autoBuy: false));
    }

    void Claim(bool useItem, bool autoBuy)
    {
        // Runs as a callback, by when Update may have closed this window, hence the check. The
        // other window is closed by its type, and the reward is requested in either case.
        if (this.Exists()) Hide();
        GUIManager.Instance.HideLayout(LayoutType.AdChestView);
        moduleItem.GetAdChestReward(useItem, autoBuy).Forget();
    }
}
