namespace Town;

/// <summary>Explains which stage of an achievement a star stands for.</summary>
public sealed class AchievementStageTips : Component
{
    public Node mask;
    public Text lbl_name, lbl_desc;

    protected override void OnCreated() => mask.Closes(Node);

    /// <param name="target">The star that it points to.</param>
    public void SetData(TplAchievementStage stage, Node target)
    {
        lbl_name.Value = UtilsFunc.I18n(stage.nameId);
        lbl_desc.Value = UtilsFunc.I18n(stage.desc, stage.count);
        Node.SetActive(true);
        Node.Position = target.Position;
    }
}
