/*
 * Shows the week's goods with their prices and sends a tap to the right window or tip. Opening
 * RiftShopView subscribes to the news, clears the shop's bubble and asks for the goods; when they
 * change, Refresh fills the RiftShopItem cells again. A cell decides between sold out, locked, too
 * expensive and buyable, and passes a buyable good to RiftShopBuyView. The advert good takes its
 * own path and has a countdown that the cell renews each second. RiftShopLooks holds the picture
 * helpers that the shop's windows share.
 */
namespace Town;

/// <summary>The rift shop, paid in the currency of the rifts (moonpennies), with other goods each week.</summary>
public sealed class RiftShopView : LayoutBase
{
    public Node mask, btnHelp, btnClose, imageCoin, btnSum;
    public LoopList scrollCtrl;
    public Text txtTime, txtCoin;
    public Picture rawCoin;
    public GuildActTipsText tips;

    public override bool HideMainMenu => true;

    public static void Show() => Open<RiftShopView>(static view => view.Refresh());

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.rift.shop.help"));
        txtTime.Node.OnTap(() => tips.Show(txtTime.Node, "ui.rift.shop.time.tip"));
        imageCoin.OnTap(() => tips.Show(imageCoin, "ui.rift.shop.coin.tip"));
        btnSum.OnTap(RiftShopSumView.Show);
        rawCoin.ShowCoin();
    }

    public override void OnShow()
    {
        // Goods can be locked by the level of the garden, so news from there may change which
        // cells are open.
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, Refresh);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_SHOP_UPDATE, Refresh);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_SHOP_HUD, Look);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        tips.Hide();
        moduleRift.HideShopHud();
        ModuleRift.NotifyRiftShopOpen();
        moduleRift.RequestGoodsList();
        // An advert that was watched while its present wasn't taken brings the present up again as
        // soon as the shop opens.
        if (moduleRift.adWatched) RiftShopRewardView.Show();
    }

    /// <summary>Loads new goods, and clears the bubble over the shop, as the player is in it already.</summary>
    static void Look()
    {
        // The flag is tested before HideShopHud, so it is seen as the event left it.
        if (moduleRift.shopRefreshed) moduleRift.RequestGoodsList();
        moduleRift.HideShopHud();
    }

    void Refresh()
    {
        var goods = moduleRift.GetGoodsList();
        scrollCtrl.Show<RiftShopItem>(goods.Count, (cell, index) => cell.SetData(index, goods[index]));
        txtCoin.Value = $"{ModuleRift.ShopCoinCount}";
        // Writes the time at once, as the text would otherwise stay old until the next second.
        UpdatePerSecond();
    }

    public override void UpdatePerSecond() =>
        txtTime.Value = UtilsFunc.I18n("ui.maze.countdown",
            UtilsFunc.FormatCooldownTime(TimeManager.Instance.GetRemainTime(moduleRift.shopRefreshTime)));
}

/// <summary>
/// ShowGoods uses a good's own icon only if it has at least two entries. With none or one it takes
/// the reward's picture, from bigRewardItem for the large view and from rewardItem elsewhere.
/// </summary>
static class RiftShopLooks
{
    public static void ShowCoin(this Picture picture) => picture.SetTexture(moduleTpl.GetItemTpl(ModuleRift.ShopCoinId)?.icon);

    /// <summary>Shows a good: by its own picture if it has one, else by that of what it gives.</summary>
    public static void ShowGoods(this Picture picture, TplRiftShopGoods tpl, bool isBig) =>
        picture.SetTexture(tpl.icon.Length > 1 ? tpl.icon : (isBig ? tpl.bigRewardItem : tpl.rewardItem).icon);
}

/// <summary>Something on a shelf of the rift shop, or a present for watching an advert.</summary>
public sealed class RiftShopItem : Component
{
    public Text txtName, txtNum, txtRemain, txtCost, txtTime, txtLevel, txtSoldOut;
    public Node imageAdBg, btnTips, imageCost, panelAd, panelGarden, imageFg, imageLock;
    public Picture rawIcon, rawCoin;

    /// <summary>One tip for cells at even places, and one for those at odd ones.</summary>
    public RiftShopTipsGoods[] tips;

    int _index = -1;
    TplRiftShopGoods _tpl;
    Repeat? _tick;

    protected override void OnCreated()
    {
        // Bound once, but the place and the good are read at the tap, so it fits whatever the cell
        // shows by then. The cell at index 3 uses the second tip.
        btnTips.OnTap(() => tips[_index % 2].Show(btnTips, _tpl));
        Node.OnTap(OnClick);
        rawCoin.ShowCoin();
    }

    protected override void OnEnabled() => _tick = Repeat(AdCountdown, 0, 1);

    protected override void OnDisabled() => _tick?.Stop();

    public void SetData(int index, TplRiftShopGoods tpl)
    {
        _index = index;
        _tpl = tpl;
        var reward = tpl.rewardItem;
        int left = moduleRift.GetRemainCount(tpl);
        // The advert good is never marked as locked or sold out, as its limits are the remaining
        // times and the countdown. For other goods a stock of 0 is sold out, while a negative one
        // means no limit. A good can be both sold out and locked.
        bool isAd = tpl.isAdGoods, isLocked = !isAd && ModuleRift.IsLocked(tpl), isSold = !isAd && left == 0;
        txtName.Value = UtilsFunc.I18n(reward.nameId);
        txtNum.Value = isAd ? "" : $"x{reward.rewardCount}";
        btnTips.SetActive(reward.desc != "");
        rawIcon.ShowGoods(tpl, isBig: false);
        txtCost.Value = $"{tpl.costNum}";
        txtCost.SetColorTo(ModuleRift.ShopCoinCount < tpl.costNum ? "nocoin" : "normal");
        txtLevel.Value = $"{tpl.unlockGardenMaxLevel}";
        txtRemain.Value = isAd
            ? UtilsFunc.I18n("ui.rift.shop.ads.remain", moduleRift.adRemainTimes)
            : UtilsFunc.I18n("ui.limitstore.instock") + (left < 0 ? UtilsFunc.I18n("ui.guild.act.shop.unlimit") : $"{left}");
        imageAdBg.SetActive(isAd);
        imageFg.SetActive(isSold || isLocked);
        imageLock.SetActive(isLocked);
        panelGarden.SetActive(isLocked);
        txtSoldOut.Node.SetActive(isSold);
        imageCost.SetActive(!isAd && !isLocked);
        // Both are switched off first, so that a cell which showed the advert good before doesn't
        // keep its panel or time. AdCountdown then turns the right one on if the new good needs
        // it.
        panelAd.SetActive(false);
        txtTime.Node.SetActive(false);
        AdCountdown();
    }

    void AdCountdown()
    {
        // The tick may start before SetData has given the cell a good; the pattern lets null pass
        // out here along with ordinary goods.
        if (_tpl is not { isAdGoods: true }) return;
        int left = moduleRift.adTimeRemain;
        // At 0 seconds the advert panel shows, and from 1 second on the time does, so never both.
        panelAd.SetActive(left < 1);
        txtTime.Node.SetActive(left > 0);
        if (left > 0) txtTime.Value = UtilsFunc.FormatCooldownTime(left);
    }

    /// <summary>
    /// The first reason that applies is the one told: a good that is both sold out and locked is
    /// reported as sold out. The coins are checked for a single piece here, and for the whole
    /// amount in RiftShopBuyView.
    /// </summary>
    void OnClick()
    {
        if (_tpl.isAdGoods) Listen();
        else if (moduleRift.GetRemainCount(_tpl) == 0) ShowTip("ui.guild.act.shop.noremain");
        else if (ModuleRift.IsLocked(_tpl)) ShowTip("ui.rift.shop.level.lock");
        else if (ModuleRift.ShopCoinCount < _tpl.costNum) ShowTip("ui.rift.shop.coin.poor");
        else RiftShopBuyView.Show(_tpl);
    }

    static void ShowTip(string key) => moduleView.ShowStaticTipsWithId(key);

    /// <summary>
    /// Chooses what a tap on the advert good does; it subscribes to nothing. A present still to be
    /// taken goes before the waiting time, and whether an advert is ready is asked last, when one
    /// could really be watched.
    /// </summary>
    static void Listen()
    {
        if (moduleRift.adWatched) RiftShopRewardView.Show();
        else if (!moduleRift.adCanBuyNow)
            moduleView.ShowStaticTips(UtilsFunc.I18n("ui.rift.shop.ads.wait", UtilsFunc.FormatCooldownTime(moduleRift.adTimeRemain)));
        else if (moduleSDK.IsAdRewardReady()) RiftShopAdBuyView.Show();
        else ShowTip("ui.rift.shop.ads.loading");
    }
}

/// <summary>A tip that says what a good is.</summary>
public sealed class RiftShopTipsGoods : GuildActTipsSimple
{
    public Text txtName, txtDesc;

    public override void Show(Node target, params object?[] param)
    {
        // Without a good as the first argument the texts stay as they are, and the tip is still
        // shown.
        if (param is [TplRiftShopGoods { rewardItem: var item }, ..])
        {
            txtName.Value = UtilsFunc.I18n(item.nameId);
            txtDesc.Value = UtilsFunc.I18n(item.desc);
        }
        base.Show(target, param);
    }
}
