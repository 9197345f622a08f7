/*
 * Fills a window with the offers for one kind of shortage. Show opens it and hands the kind to
 * SetShowType, which picks goods and title, adds an advert for workers or the offer wall for
 * stamina, fills a cell for each id and sets the width of the content. The kind is kept in
 * cur_type, so that advert events can rebuild the window through the same method if they concern
 * what it shows.
 */
namespace Town;

/// <summary>Offers more of what runs out, for gems or for an advert: stamina, bombs or workers.</summary>
public sealed class GemChargeView : LayoutBase
{
    public enum GemCostType { power, bomb, worker }

    const float CELL = 305, RIMS = 97;

    public Node mask, btn_close, Content;
    public Text lbl_title;
    public GemChargeItem ad_item;
    public GemChargeItem[] items;
    public Node tapjoy_item, btn_tapjoy, obj_tapjoy_new;
    public Picture img_tapjoy;
    public Node tips_item;
    public Text tips_title, tips_desc;

    GemCostType cur_type;

    public static void Show(GemCostType type) => Open<GemChargeView>(view => view.SetShowType(type));

    public override void OnShow()
    {
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, _OnAdUpdate);
        Listen(moduleAd, ModuleAd.EVENT_OFFER_WALL_UPDATE, _OnTapjoyUpdate);
    }

    void _OnAdUpdate(string name, object?[] param)
    {
        // Other adverts don't appear in this window, so their events are ignored; the first
        // argument tells which advert changed.
        if (cur_type == GemCostType.worker && param is [QMConfig.AD_LOGIC_WORKER, ..]) SetShowType(cur_type);
    }

    void _OnTapjoyUpdate(string name, object?[] param)
    {
        if (cur_type == GemCostType.power) SetShowType(cur_type);
    }

    public void SetShowType(GemCostType type)
    {
        cur_type = type;
        // This method runs again on events, and ShowAdvert and ShowOfferWall only switch their
        // cells on. Without this reset, an offer that has ended would stay visible.
        foreach (var part in new[] { ad_item.Node, tapjoy_item, tips_item }) part.SetActive(false);
        (string[] ids, string title) = type switch
        {
            GemCostType.power => (Settings.StaminaGoodsIds, "ui.more.energy"),
            GemCostType.bomb => (Settings.BombGoodsIds, "ui.more.barrel"),
            GemCostType.worker => (Settings.WorkerGoodsIds, "ui.gembuying.worker"),
            _ => ([], "")
        };
        if (title == "")
        {
            Log.Error("Gem ChargeLayout show error");
            return;
        }
        lbl_title.Value = UtilsFunc.I18n(title);
        if (type == GemCostType.worker) ShowAdvert();
        if (type == GemCostType.power) ShowOfferWall();

        items.Show(ids.Length, (cell, i) =>
        {
            // The empty advert logic makes the cell sell goods for gems.
            cell.SetData(ids[i].ToInt(), "", type);
            if (moduleTpl.GetGoodsTpl(ids[i]) is { } row)
                BindTip(cell.Node, row.nameId == "" ? $"+{row.itemNum}" : UtilsFunc.I18n(row.nameId), row.desc);
        });
        // Counts the extra cells by whether they are switched on, so it has to come after
        // ShowAdvert and ShowOfferWall. Three goods and an advert make 4 cells, and 4 * 305 + 97 =
        // 1317.
        int cells = ids.Length + (ad_item.Node.ActiveSelf ? 1 : 0) + (tapjoy_item.ActiveSelf ? 1 : 0);
        Content.Rect.Width = cells * CELL + RIMS;
    }

    void ShowAdvert()
    {
        // Either condition is enough: an advert that can't be watched now still gets its cell
        // while UsingTempAdWorker holds.
        if (!moduleAd.CanWatch(QMConfig.AD_LOGIC_WORKER, "") && !moduleAd.UsingTempAdWorker()) return;
        ad_item.SetData(0, QMConfig.AD_LOGIC_WORKER, GemCostType.worker);
        ad_item.Node.SetActive(true);
        if (moduleTpl.GetAdFunctionTpl(QMConfig.AD_LOGIC_WORKER) is { } row)
            BindTip(ad_item.Node, row.nameId == "" ? $"+{row.amount}" : UtilsFunc.I18n(row.nameId), row.desc);
    }

    void ShowOfferWall()
    {
        var platform = PlatformManager.Instance.PlatformSDK;
        if (!moduleAd.IsAdEnabled(QMConfig.AD_LOGIC_OFFER_WALL) || !platform.TapJoyIsAdReady(QMConfig.OFFERWALL_STAMINA)) return;
        tapjoy_item.SetActive(true);
        img_tapjoy.SetTexture("multipathadicon", "ma_icon8");
        obj_tapjoy_new.SetActive(moduleAd.GetOfferWallNew(QMConfig.OFFERWALL_STAMINA));
        btn_tapjoy.OnTap(() => moduleAd.OpenOfferWall(QMConfig.OFFERWALL_STAMINA, obj_tapjoy_new));
        tapjoy_item.LeadsTo(btn_tapjoy);
    }

    /// <summary>Shows a tip above a cell while it is held.</summary>
    void BindTip(Node cell, string title, string desc) => EventListener.Get(cell).onLongPress = (_, isHeld) =>
    {
        tips_item.SetActive(isHeld);
        if (!isHeld) return;
        // All cells share this one tip. It moves sideways to the held cell and keeps its height.
        tips_item.Position = tips_item.Position with { X = cell.Position.X };
        tips_title.Value = title;
        tips_desc.Value = UtilsFunc.I18n(desc);
    };
}
