namespace Town;

/// <summary>Says that the adventurer has reached a new level, another button on the coat.</summary>
public sealed class AdventureLevelUpView : LayoutBase
{
    public Text lbl_level;
    public Picture icon_level;
    public Node btn_certain;

    public static void Show(int level) => Open<AdventureLevelUpView>(view => view.SetData(level));

    [Sample("button-new")] static void ShowSample() => Show(2);

    protected override void OnCreated() => btn_certain.OnTap(Hide);

    void SetData(int level)
    {
        lbl_level.Value = UtilsFunc.I18n(ZOZire.moduleTpl.GetAdventurerLevelTpl(level)?.nameId ?? "");
        icon_level.SetTexture(ZOZire.moduleTpl.GetAdventurerLevelTpl(level)?.icon);
        Unwrap([icon_level.Node], [btn_certain]);
    }
}
