namespace Town;

/// <summary>What is to be done for a target, and how far it is.</summary>
public sealed class AdventurerUITips : Component
{
    public Node mask, bg, info;
    public Text lbl_name, lbl_desc, lbl_progress;

    protected override void OnCreated() => mask.TakesAway(Node);

    /// <param name="bTop">There is no room above: it hangs below, and its picture stands on its head.</param>
    public void SetData(TplAdventurerTarget tpl, Node target, bool bTop)
    {
        Node.SetActive(true);
        Node.Position = target.Position;
        bg.LocalScale = info.LocalScale = new(1, bTop ? 1 : -1, 1);
        string name = UtilsFunc.I18n(tpl.nameId);
        (lbl_name.Value, lbl_desc.Value) = (name, UtilsFunc.I18n(tpl.desc, name, tpl.count));
        lbl_progress.Value = $"{Math.Min(ZOZire.moduleAchievement.GetAdvData(tpl.advId).curr, tpl.count)}/{tpl.count}";
    }
}
