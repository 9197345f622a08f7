namespace Town;

/// <summary>A target of the adventurer, and the points that it gives.</summary>
public sealed class AdventureItem : Component
{
    public Picture icon;
    public Text lbl_score, lbl_name;
    public Node obj_done;

    /// <param name="explain">Shows the details of the target beside this node.</param>
    public void SetData(TplAdventurerTarget tpl, Action<Node> explain)
    {
        if (tpl.icon.Length > 0) icon.SetTexture(tpl.icon);
        lbl_score.Value = $"{tpl.score}";
        lbl_name.Value = UtilsFunc.I18n(tpl.nameId);
        obj_done.SetActive(moduleAchievement.IsReached(tpl));
        Node.OnTap(() =>
        {
            Node.Pulse();
            explain(Node);
        });
    }
}
