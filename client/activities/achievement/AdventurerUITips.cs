namespace Town;

/// <summary>What there is to do for a target, and the progress.</summary>
public sealed class AdventurerUITips : Component
{
    public Node mask, bg, info;
    public Text lbl_name, lbl_desc, lbl_progress;

    protected override void OnCreated() => mask.Closes(Node);

    /// <param name="bTop">Whether it hangs below the target, as there is no room above.</param>
    public void SetData(TplAdventurerTarget tpl, Node target, bool bTop)
    {
        Node.SetActive(true);
        Node.Position = target.Position;
        bg.LocalScale = info.LocalScale = new(1, bTop ? 1 : -1, 1);
        string name = UtilsFunc.I18n(tpl.nameId);
        lbl_name.Value = name;
        lbl_desc.Value = UtilsFunc.I18n(tpl.desc, name, tpl.count);
        lbl_progress.Value = $"{Math.Min(moduleAchievement.GetAdvData(tpl.advId).curr, tpl.count)}/{tpl.count}";
    }
}
