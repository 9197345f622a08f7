/*
 * Shows what one shop in the mine has on offer and sells it for the season's gold item. Show hands
 * the window a map id and a shop id; Refresh then reads the shop's current stock from
 * moduleGuildMine, and does so again whenever the shop, the mine's base data or the bag changes.
 * It fills a fixed number of places, and each cell gets its goods and a new tap handler. A tap
 * goes through Ask, which refuses or asks for confirmation, and then through Buy, which sends the
 * request.
 */
namespace Town;

/// <summary>The shop inside the guild mine, paid in the mine's own currency. In the game, a sheep sells what it found.</summary>
public sealed class GuildMineShopView : LayoutBase
{
    public Node mask, btn_close, btn_help;
    public GridView list_view;
    public Image icon_gold;
    public Text lbl_gold;

    /// <summary>
    /// Both stay "" until SetData has run. Refresh checks _mapId, so an update event that comes
    /// earlier does nothing.
    /// </summary>
    string _mapId = "", _itemId = "";

    public override bool HideMainMenu => true;

    public static void Show(string mapId, string itemId) => Open<GuildMineShopView>(view => view.SetData(mapId, itemId));

    protected override void OnCreated() => btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.shop.help"));

    public override void OnShow()
    {
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_SHOP_UPDATE, Refresh);
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BASE_UPDATE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
    }

    void SetData(string mapId, string itemId)
    {
        _mapId = mapId;
        _itemId = itemId;
        Refresh();
    }

    void Refresh()
    {
        if (_mapId == "" || moduleGuildMine.GetTplGuildMine() is not { } season) return;
        icon_gold.SetTexture(moduleTpl.GetItemTpl(season.goldItemId)?.icon);
        moduleView.BindTipsForItem(icon_gold.Node, season.goldItemId);
        lbl_gold.Value = $"{moduleItem.GetItemCount(season.goldItemId)}";
        var shop = moduleGuildMine.GetShopData(_mapId, _itemId);
        // The number of places comes from the settings, not from the stock. With 6 places and 4
        // goods, indexes 4 and 5 get "" and are drawn as empty; without shop data all of them are.
        list_view.Show<GuildMineShopItem>(Settings.GMineShopSlotMaxCount, (cell, index) =>
            cell.SetData(shop?.goodsList.ElementAtOrDefault(index) ?? "", shop?.GetStatusByIdx(index) == 1, _mapId, _itemId, index));
    }
}

/// <summary>Something for sale: an item to take along, or a way to lower the danger level.</summary>
public sealed class GuildMineShopItem : Component
{
    public Node obj_item, obj_temp, obj_sellout, obj_tips, obj_awake_notbuy, obj_discount, obj_quality;
    public Text lbl_name, lbl_num, lbl_price, lbl_discount;
    public Image icon;

    /// <summary>
    /// The danger level, with missing data and negative values both counted as 0, so that a test
    /// for 0 is enough to know that there is nothing to lower.
    /// </summary>
    static int Awake => Math.Max(0, moduleGuildMine.GetBaseData()?.awakeValue ?? 0);

    /// <param name="tplId">The goods; "" if this place is empty.</param>
    public void SetData(string tplId, bool isSold, string mapId, string itemId, int index)
    {
        var goods = tplId == "" ? null : moduleTpl.GetGuildMineShopLibTpl(tplId);
        obj_item.SetActive(goods is not null);
        obj_temp.SetActive(goods is null);
        if (goods is null || moduleTpl.GetItemTpl(goods.goodsId) is not { } item)
        {
            Node.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.guildmine.shop.empty"));
            return;
        }
        // Type 0 is an item for the bag, and goodsNum is how many of it. With another type,
        // goodsNum is how far the danger level goes down, so the count and the item tip are
        // hidden.
        bool calms = goods.type != 0;
        icon.SetTexture(item.icon);
        lbl_name.Value = calms ? UtilsFunc.I18n("ui.guildmine.awake.reduce", goods.goodsNum) : UtilsFunc.I18n(item.nameId);
        lbl_num.Value = $"x{goods.goodsNum}";
        lbl_num.Node.SetActive(!calms);
        obj_tips.SetActive(!calms);
        moduleView.BindCommonTips(obj_tips, UtilsFunc.I18n(item.nameId), UtilsFunc.I18n(item.desc), isTop: index % 2 == 0);
        obj_awake_notbuy.SetActive(calms && Awake == 0);
        obj_quality.SetActive(moduleGuildMine.GetBuffValueByParam(QMConfig.GMINESHOPLIBID) != 0);
        // 100 means the full price, which is why the discount badge is hidden at that value. The
        // price itself comes from GetShopPrice, as it does in Ask, so the label and the check
        // agree.
        int left = GuildMineShopRules.Left(moduleGuildMine.GetBuffValueByParam), price = moduleGuildMine.GetShopPrice(goods);
        obj_discount.SetActive(left != 100);
        lbl_discount.Value = UtilsFunc.GetDiscountStringSmall(left);
        lbl_price.Value = $"{price}";
        lbl_price.Color = Gold < price ? SettingConfig.Instance.LackOnWood : Color.White;
        obj_sellout.SetActive(isSold);
        // The handler keeps isSold as it was at this refresh, while gold, danger level and price
        // are read again at the tap.
        Node.OnTap(() => Ask(goods, item, isSold, mapId, itemId));
    }

    static int Gold => moduleItem.GetItemCount(moduleGuildMine.GetTplGuildMine()?.goldItemId);

    /// <summary>
    /// The first reason that applies is the one shown: sold, then no danger to lower, then too
    /// little gold. Having exactly the price is enough.
    /// </summary>
    void Ask(TplGuildMineShopLib goods, TplItem item, bool isSold, string mapId, string itemId)
    {
        bool calms = goods.type != 0;
        string? refusal = isSold ? "ui.guildmine.shop.sold"
            : calms && Awake == 0 ? "ui.guildmine.awake.zero"
            : Gold < moduleGuildMine.GetShopPrice(goods) ? "ui.guildmine.money.lack"
            : null;
        if (refusal is not null)
        {
            moduleView.ShowStaticTipsWithId(refusal);
            return;
        }
        // Lowering by more than is left is allowed, but the question says so: at danger level 3,
        // goods that take off 5 get the warning. Level 0 was refused above.
        string question = calms && Awake < goods.goodsNum
            ? UtilsFunc.I18n("ui.guildmine.awake.lack", goods.goodsNum)
            : UtilsFunc.I18n("ui.limitstorebuygoods.desc", lbl_name.Value);
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), question, funcOK: () => Buy(goods, mapId, itemId).Forget(), tex_info: item.icon);
    }

    /// <summary>Buys something. It only flies to the bag once the server has agreed.</summary>
    async Task Buy(TplGuildMineShopLib goods, string mapId, string itemId)
    {
        // Goods that lower the danger level have nothing to fly. The cell may also be gone by the
        // time the answer arrives, and then its icon can't serve as the starting point.
        if (!await moduleGuildMine.GuildMineBuyShopGoods(mapId, itemId, goods.id) || goods.type != 0 || !this.Exists()) return;
        UIItemAnimationManager.Instance.PlayAnyItemFlyToAnim(new(goods.goodsId, QMConfig.MAPITEM_TYPE_ITEM, goods.goodsNum),
            icon.Node, showNum: false);
    }
}
