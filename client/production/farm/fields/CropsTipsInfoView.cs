namespace Town;

/// <summary>What a seed costs, how long it grows, and how much of it lies in the bag.</summary>
public sealed class CropsTipsInfoView : LayoutBase
{
    /// <summary>The frame, which is turned over where there is no room above the seed, and the text in it, which is turned back.</summary>
    public Node Image_bg, obj_text;

    public Node Image_icon, bg_total_time;
    public Text lbl_name, lbl_cost, lbl_total_time, lbl_unlock, lbl_own;

    Component? root_obj;

    public override bool IsStaticDepth => true;

    public static void Show(ItemConfig config, Component root, int fieldId) =>
        Open<CropsTipsInfoView>(view => view.OnShow(config, root, fieldId));

    public void OnShow(ItemConfig config, Component root, int fieldId)
    {
        root_obj = root;
        bool isKnown = PlayerDataManager.Instance.Player is { } player && player.Level >= config.unlock;
        lbl_name.Value = UtilsFunc.I18n(config.name);
        Image_icon.SetActive(isKnown);
        lbl_cost.Node.SetActive(isKnown);
        lbl_cost.Value = $"{config.seed_price}";
        bg_total_time.SetActive(isKnown);
        lbl_total_time.Value = UtilsFunc.FormatH2M2S2Trim(new CropsData { item_id = fieldId, crop_id = config.id }.GetTotalTime(), -1);
        Write(lbl_unlock, isKnown ? "" : UtilsFunc.I18n("ui.crops.level") + config.unlock);
        Write(lbl_own, isKnown ? UtilsFunc.I18n("ui.researchcenter.own") + BagDataManager.Instance.GetItemCountById(config.id) : "");
        LateUpdate();
    }

    /// <summary>Fills a line, or hides it if there is nothing to say.</summary>
    static void Write(Text line, string text)
    {
        line.Node.SetActive(text != "");
        line.Value = text;
    }

    public override void OnShow()
    {
        GUIManager.Instance.HUDController?.HideUITipsStay(); // what a tap on a seed has said would lie over it
        Listen(EventConfig.BAG_INFO_UPDATE, FillAgain);
    }

    public override void OnHide() => root_obj = null;

    protected override void LateUpdate()
    {
        if (root_obj.Exists()) BubbleExtension.StandOrHang(Image_bg, obj_text, root_obj.Node.Position, hangs: false);
    }
}
