namespace Town;

/// <summary>Says which target of the adventurer has just been reached.</summary>
public sealed class AdventureWindowView : BannerWindow
{
    public Picture icon_adventure;
    public Text lbl_name, lbl_desc, lbl_score;

    /// <param name="id">What was counted. The last target that this has reached is shown.</param>
    public static void Show(string id, Action? callback) => Open<AdventureWindowView>(view => view.SetData(id, callback));

    [Sample("button-target")] static void ShowSample() => Show("1", null);

    void SetData(string id, Action? callback)
    {
        Drop(callback);
        var module = moduleAchievement;
        if (Array.FindLast(moduleTpl.adventurerTarget, target => target.advId == id && module.IsReached(target)) is not { } target)
        {
            Hide();
            return;
        }
        icon_adventure.SetTexture(target.icon);
        string name = UtilsFunc.I18n(target.nameId);
        lbl_name.Value = name;
        lbl_desc.Value = UtilsFunc.I18n(target.desc, name, target.count);
        lbl_score.Value = $"+{target.score}";
        bg.OnTap(() =>
        {
            Hide();
            AdventureView.Show();
        });
    }
}
