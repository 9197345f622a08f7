namespace Town;

/// <summary>Asks before a run ends, because the player wants to leave or has no energy left.</summary>
public sealed class GuildMineEndView : LayoutBase
{
    public Node mask, btn_close, btn_ok, btn_cancel;
    public Text lbl_title, lbl_desc, lbl_btn_ok, lbl_btn_cancel;

    /// <summary>Whether energy can still be bought in this run.</summary>
    static bool CanBuy =>
        moduleGuildMine.GetTplGuildMine() is { } season && moduleGuildMine.GetBaseData() is { } data
            && season.buySpiritualTimes > data.buySpiritualTimes;

    [Sample("dream-hushless")] static void ShowUsedUp() => Show(QMConfig.DREAM_END_TYPE_SPIRITUAL);

    [Sample("dream-wake")] static void ShowWish() => Show(QMConfig.DREAM_END_TYPE_ACTIVE);

    /// <param name="type">1 if there is no energy (hush) left; otherwise the player wants to leave.</param>
    public static void Show(int type) => Open<GuildMineEndView>(view => view.SetData(type));

    void SetData(int type)
    {
        if (type == QMConfig.DREAM_END_TYPE_SPIRITUAL)
        {
            bool canBuy = CanBuy;
            Write("ui.guildmine.nomp", canBuy ? "ui.guildmine.nomp.desc" : "ui.guildmine.nomp.desc1", "ui.guildmine.buymp",
                "ui.guildmine.end");
            btn_ok.SetActive(canBuy);
            Answer(btn_ok, BuySpritualView.Show);
            Answer(btn_cancel, WakeUp);
        }
        else
        {
            Write("ui.guildmine.end", "ui.guildmine.end.desc", CommonTexts.ALL_RIGHT, "ui.btn.cancel");
            btn_ok.SetActive(true);
            Answer(btn_ok, WakeUp);
            Answer(btn_cancel, null);
        }
    }

    void Write(string title, string text, string ok, string cancel)
    {
        lbl_title.Value = UtilsFunc.I18n(title);
        lbl_desc.Value = UtilsFunc.I18n(text);
        lbl_btn_ok.Value = UtilsFunc.I18n(ok);
        lbl_btn_cancel.Value = UtilsFunc.I18n(cancel);
    }

    void Answer(Node button, Action? then) => button.OnTap(() =>
    {
        Hide();
        then?.Invoke();
    });

    static void WakeUp() => moduleGuildMine.GuildMineFinishMap().Forget();
}
