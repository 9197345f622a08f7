namespace Town;

/// <summary>Something that may be found, with a bar for how likely that is.</summary>
public sealed class HuntingRewardItem : Component
{
    const float GROWS = 0.5f;
    const int LIKELY = 51, CERTAIN = 100;

    public Picture icon;

    /// <summary>The bar. Its colours stand for hardly, likely and for sure.</summary>
    public MultiFillSlider progress;
    public HuntingRewardTipsItem? tips;

    public static int Grade(int percent) => percent >= CERTAIN ? 2 : percent >= LIKELY ? 1 : 0;

    /// <param name="withAnim">Whether the bar moves to its new length.</param>
    public void SetData(string itemId, int percent, bool withAnim)
    {
        icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        progress.SetActiveFill(Grade(percent));
        Tweens.Kill(progress);
        float share = Math.Clamp(percent / 100f, 0, 1);
        if (withAnim) Tweens.Value(progress, GROWS, () => progress.value, value => progress.value = value, share).SetEase(Ease.Linear);
        else progress.value = share;
        if (tips is null) return;
        moduleView.BindTipsInWindow(icon.Node, tips.Node, () =>
        {
            tips.Node.Position = icon.Node.Position;
            tips.SetData(itemId, percent);
        });
    }
}

/// <summary>A possible find in detail: what it is, how likely, and how many the player has.</summary>
public sealed class HuntingRewardTipsItem : Component
{
    static readonly string[] Grades = ["ui.hunting.normal", "ui.hunting.good", "ui.hunting.perfect"];

    public Text lblName, lblDesc, lblNum;
    public Node numObj;

    public void SetData(string itemId, int percent)
    {
        var row = moduleTpl.GetItemTpl(itemId);
        lblName.Value = UtilsFunc.I18n(row?.nameId ?? "");
        lblDesc.Value = UtilsFunc.I18n(percent < 1 ? "ui.hunting.none" : Grades[HuntingRewardItem.Grade(percent)]);
        numObj.SetActive(row is { autoUse: 0 });
        lblNum.Value = $"{moduleItem.GetItemCount(itemId)}";
    }
}
