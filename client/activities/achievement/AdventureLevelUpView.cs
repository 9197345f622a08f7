namespace Town;

/// <summary>Says that the adventurer has reached a new level, another button on the coat.</summary>
public sealed class AdventureLevelUpView : LayoutBase
{
    public Text lbl_level;
    public Picture icon_level;
    public Node btn_certain;

    /// <param name="level">The level that was reached; 0 for the current one.</param>
    public static void Show(int level = 0) =>
        Open<AdventureLevelUpView>(view => view.SetData(level > 0 ? level : moduleAchievement.GetAdvLevelData().level));

    [Sample("button-new")] static void ShowSample() => Show(2);

    protected override void OnCreated() => btn_certain.OnTap(Hide);

    void SetData(int level)
    {
        lbl_level.Value = UtilsFunc.I18n(moduleTpl.GetAdventurerLevelTpl(level)?.nameId ?? "");
        icon_level.SetTexture(moduleTpl.GetAdventurerLevelTpl(level)?.icon);
        Unwrap([icon_level.Node], [btn_certain]);
    }
}
