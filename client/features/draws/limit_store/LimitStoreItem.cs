/*
 * Fills one cell of a shop's list and answers its taps. SetData stores the good and its schedule,
 * converts the good into what the player would get, and draws picture, price and stock from the
 * counts in moduleLimitStore and moduleItem. A tap leads to Buy, which checks the state again and
 * either explains a refusal or opens BuyLimitGoodsView. SetData has to run before a tap can be
 * answered, because Buy reads the good it stored; the static helpers hold no state.
 */
namespace Town;

/// <summary>How something that is sold looks: the good itself, how many, and what a special building makes.</summary>
public static class LimitGoodsLooks
{
    /// <summary>What the player gets: some goods are a building for those who lack it, and something else for those who have it.</summary>
    public static RewardItemData GoodsOf(TplLimitStoreGoods tpl, bool isBig) =>
        new RewardItemData(tpl.rewardId, tpl.rewardType, tpl.rewardNum, isBig).GetBuildingConvertData(isBig);

    public static void Draw(RewardItemData goods, Picture main, Picture sub, Node subGround, Text num)
    {
        main.SetTexture(goods.icon);
        num.Node.SetActive(goods.rewardCount > 1);
        num.Value = $"x{goods.rewardCount}";
        // The small picture needs an event building that makes exactly one item: the list pattern
        // fails for none or for two, and the ground is then hidden.
        var product = goods.rewardType == QMConfig.MAPITEM_TYPE_BUILD
                && moduleTpl.GetMapBuildingTpl(goods.rewardId) is { tag: QMConfig.BUILD_TAG_EVENT, composeItemIds: [var only] }
            ? moduleTpl.GetItemTpl(only)
            : null;
        subGround.SetActive(product is not null);
        if (product is not null) sub.SetTexture(product.icon);
    }

    /// <summary>
    /// Takes the result of GetRemainCount, where -1 means no limit. With a maximum of 5, 3 bought
    /// leaves 2 and shows that number, while 5 bought leaves 0 and reads as sold out.
    /// </summary>
    public static string StockOf(int left) => left switch
    {
        < 0 => UtilsFunc.I18n("ui.limitstore.unlimited"),
        0 => UtilsFunc.I18n("ui.limitstore.allsold"),
        _ => UtilsFunc.I18n("ui.limitstore.instock") + $"{left}"
    };

    /// <summary>
    /// Each currency is checked by itself, so one that falls short is enough to refuse. A price of
    /// 30 with a count of 3 needs 90 in the main bag.
    /// </summary>
    public static bool CanPay(this TplLimitStoreGoods tpl, int count = 1) =>
        tpl.costItemIds.Zip(tpl.costItemNums)
            .All(cost => moduleItem.CountInMainBag(cost.First) >= cost.Second * count);
}

/// <summary>A good of a little shop, with its price on the button.</summary>
public sealed class LimitStoreItem : Component
{
    public Picture imageMain, imageSub, btnBuy;
    public Node bgSub, mask, imageLocked, btnTips;
    public CommonItem[] costItems;
    public Text title, txtNum, txtInStock;

    string _scheduleId = "";
    TplLimitStoreGoods _tpl;

    /// <summary>
    /// Worked out at each read, so a tap sees the purchases counted by then, not those at the last
    /// drawing.
    /// </summary>
    int Left => moduleLimitStore.GetRemainCount(_tpl, _scheduleId);

    protected override void OnCreated()
    {
        btnBuy.OnTap(Buy);
        // The mask lies over locked and sold out goods; it leads to Buy too, so that a tap there
        // still gets the reason.
        mask.OnTap(Buy);
    }

    public void SetData(TplLimitStoreGoods tpl, string scheduleId)
    {
        _tpl = tpl;
        _scheduleId = scheduleId;
        var goods = LimitGoodsLooks.GoodsOf(tpl, isBig: true);
        title.Value = UtilsFunc.I18n(goods.nameId);
        LimitGoodsLooks.Draw(goods, imageMain, imageSub, bgSub, txtNum);
        costItems.Show(tpl.costItemIds.Length, (cell, i) =>
        {
            cell.SetData(tpl.costItemIds[i], $"{tpl.costItemNums[i]}", bindTips: 0);
            // Coloured per currency: with 40 of 50 and 10 of 10, only the first price is marked as
            // lacking, though the button goes grey for the whole good.
            cell.item_num!.Color =
                moduleItem.CountInMainBag(tpl.costItemIds[i]) < tpl.costItemNums[i]
                    ? SettingConfig.Instance.LackColor
                    : Color.White;
        });
        moduleView.BindTipsForReward(btnTips, goods.rewardId, goods.rewardType, goods.rewardCount);
        // Compares with 0 exactly, since -1 stands for unlimited stock and must not count as sold.
        bool isLocked = !tpl.IsUnlocked, isSold = Left == 0;
        btnBuy.SetSpriteTo(isLocked || isSold || !tpl.CanPay() ? "unavailable" : "available");
        mask.SetActive(isLocked || isSold);
        imageLocked.SetActive(isLocked);
        txtInStock.Value = isLocked ? UtilsFunc.I18n("ui.seasonpass.tounlock") : LimitGoodsLooks.StockOf(Left);
    }

    /// <summary>Why the good is locked: the player needs a higher level, or a certain building first.</summary>
    string Reason() => moduleUser.GetLevel() < _tpl.unlockLevel
        ? UtilsFunc.I18n("barrage.unlock.level.1", _tpl.unlockLevel)
        : UtilsFunc.I18n("ui.limitstore.needs",
            UtilsFunc.I18n(moduleTpl.GetMapBuildingTpl(_tpl.unlockBuilding)?.nameId ?? ""));

    /// <summary>
    /// Being locked is tested before being sold out, as in the stock text, so a good that is both
    /// gives the reason for its lock.
    /// </summary>
    void Buy()
    {
        if (!_tpl.IsUnlocked) moduleView.ShowStaticTips(Reason());
        else if (Left == 0) moduleView.ShowStaticTipsWithId("ui.limitstore.allsold");
        else if (_tpl.CanPay()) BuyLimitGoodsView.Show(_tpl, _scheduleId);
        else moduleView.ShowStaticTipsWithId("ui.limitstorebuygoods.insufficient");
    }
}
