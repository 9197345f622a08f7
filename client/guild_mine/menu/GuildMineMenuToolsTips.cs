/*
 * Fills the tip from a tool's row and moves it to the tapped node before KeepOnScreen corrects the
 * bubble, which depends on that position.
 */
namespace Town;

/// <summary>Explains what a tool is good for.</summary>
public sealed class GuildMineMenuToolsTips : Component
{
    public Node bubble;
    public Text lbl_name, lbl_desc;

    public void SetData(TplGuildMineToolsAttr tpl, Node target)
    {
        lbl_name.Value = UtilsFunc.I18n(tpl.nameId);
        lbl_desc.Value = UtilsFunc.I18n(tpl.desc);
        Node.SetActive(true);
        Node.Position = target.Position;
        bubble.KeepOnScreen();
    }
}
