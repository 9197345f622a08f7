/*
 * Counts down one running research and offers to shorten it for a number of items. Show opens the
 * view and SetResearchData fills it, ending with Begin, which starts the countdown. The countdown
 * depends on RemainTime and OnSecond, which read graduate_info and _needed, so both fields must be
 * set before Begin.
 */
namespace Town;

/// <summary>How long the research (a sleeping cloud) still takes, and a way to shorten that.</summary>
public sealed class ResearchInfoView : CountdownView
{
    public Text lbl_reseach_name, lbl_text, lbl_item_num;
    public Node btn_speedup;
    public Picture tex_icon_item;

    Player.GraduateInfo? graduate_info;

    /// <summary>How many items shorten it.</summary>
    float _needed;

    protected override int RemainTime => ResearchDataManager.GetRemainTime(graduate_info);

    public static void Show(Player.GraduateInfo research, BuildResearchGameObject building) =>
        Open<ResearchInfoView>(view => view.SetResearchData(research, building));

    public void SetResearchData(Player.GraduateInfo research, BuildResearchGameObject building)
    {
        graduate_info = research;
        // The price depends on the building, not on the research. A building without a row gives
        // 0, which hides the button below.
        _needed = moduleTpl.GetMapBuildingTpl(building.GetConfigID())?.composeItemSpeedUpRatio ?? 0;
        var item = moduleTpl.GetItemTpl(Settings.SpeedGraduateItemId);
        lbl_reseach_name.Value = UtilsFunc.I18n(moduleTpl.GetMapResourceTpl(research.ResourceId)?.nameId ?? "");
        lbl_text.Value = UtilsFunc.I18n("ui.researching", UtilsFunc.I18n("ui.researching"));
        tex_icon_item.SetTexture(item?.icon);
        btn_speedup.SetActive(_needed > 0 && item is not null);
        btn_speedup.OnTap(SpeedUp);
        Begin(building);
    }

    static int HurryItem => Settings.SpeedGraduateItemId.ToInt();

    protected override void OnSecond(int left) => Hourglasses.ShowPrice(lbl_item_num, HurryItem, _needed);

    /// <summary>The new time comes with a push.</summary>
    async Task SpeedUp()
    {
        // The request goes out only if the player has enough items; otherwise the view stays open
        // and the countdown goes on.
        if (Hourglasses.SufficeOrTell(HurryItem, _needed, "graduate_speed_up_item"))
            await HideAfter(moduleNet.SendOnceAsync(new ReqGraduateSpeed()));
    }
}
