/*
 * Works out how many purchases are left and passes each cell its goods id and whether buying is
 * still possible. It is redrawn on EVENT_BASE_UPDATE, so the count follows the base data.
 */
namespace Town;

/// <summary>Sells energy (hush) for gems during a run, a few times in each.</summary>
public sealed class BuySpritualView : LayoutBase
{
    public Node mask, btn_close;
    public Text lbl_times;
    public BuySpritualItem[] items;

    public static void Show()
    {
        // Refuses only if the layer is known to be below 1; without map info the window opens.
        if (moduleGuildMine.GetMapInfo() is { layer: < 1 }) moduleView.ShowStaticTipsWithId("ui.guildmine.cannot.buysp");
        else Open<BuySpritualView>();
    }

    public override void OnShow()
    {
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BASE_UPDATE, SetData);
        SetData();
    }

    public void SetData()
    {
        if (moduleGuildMine.GetTplGuildMine() is not { } season) return;
        // Missing base data count as no purchases yet.
        int left = season.buySpiritualTimes - (moduleGuildMine.GetBaseData()?.buySpiritualTimes ?? 0);
        lbl_times.Value = UtilsFunc.I18n("ui.guildmine.buy.times", left);
        for (int i = 0; i < items.Length; i++) items[i].SetData(season.buySpiritualGoodsIds.ElementAtOrDefault(i) ?? "", left > 0);
    }
}
