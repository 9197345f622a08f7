namespace Town;

/// <summary>Asks before an item is thrown into a whirlpool, and says what will come of it.</summary>
public sealed class GuildMineWhirlCertainView : LayoutBase
{
    const int SINKS = 300;

    public Node mask, btn_close, btn_cancel, btn_ok;
    public Text lbl_title, lbl_desc, lbl_awake;
    public Picture icon;

    /// <param name="eggNum">For how many eggs there is still room.</param>
    /// <param name="value">How much the danger level will rise.</param>
    /// <param name="callback">Called when the player is sure.</param>
    public static void Show(string itemId, string buildingId, int eggNum, string value, Action? callback) =>
        Open<GuildMineWhirlCertainView>(view => view.SetData(itemId, buildingId, eggNum, value, callback));

    public override void OnShow() => btn_cancel.OnTap(Hide);

    public void SetData(string itemId, string buildingId, int eggNum, string value, Action? callback)
    {
        var thing = moduleTpl.GetItemTpl(itemId);
        icon.SetTexture(thing?.icon);
        bool isEgg = thing is { logic: QMConfig.ITEM_LOGIC_DEVILEEGG };
        lbl_title.Value = UtilsFunc.I18n(isEgg ? "ui.guildmine.putegg" : "ui.guildmine.putitem");
        lbl_desc.Value = isEgg ? UtilsFunc.I18n("ui.guildmine.putegg.desc", eggNum) : UtilsFunc.I18n("ui.guildmine.putitem.desc1");
        lbl_awake.Value = isEgg ? "" : UtilsFunc.I18n("ui.guildmine.putitem.desc2",
            GuildMineRules.Stirring(value.ToInt(), moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEAWAKEVALUEADDRATIO)));
        btn_ok.OnTap(() => Throw(itemId, buildingId, callback).Forget());
    }

    async Task Throw(string itemId, string buildingId, Action? callback)
    {
        string mapId = moduleMap.curMapId;
        Hide();
        if (callback is not null)
        {
            callback();
            await Clock.Delay(SINKS);
        }
        await moduleWhirlPool.UseWhirlpool(mapId, buildingId, itemId);
    }
}
