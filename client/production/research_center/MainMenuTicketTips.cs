/*
 * Shows a ticket's name and effect at the position of another node, with its remaining time.
 * SetData fills it and then switches the node on; a press outside switches it off again.
 */
namespace Town;

/// <summary>What a research ticket does, and how long it still works.</summary>
public sealed class MainMenuTicketTips : Component
{
    public Text lbl_ticket_name, lbl_ticket_desc, lbl_ticket_time;

    string _tplId = "";

    public void SetData(string tplId, Node target)
    {
        Node.Position = target.Position;
        _tplId = tplId;
        if (moduleTpl.GetResearchCenterTpl(tplId) is { } row)
        {
            lbl_ticket_name.Value = UtilsFunc.I18n(row.nameId);
            lbl_ticket_desc.Value = UtilsFunc.I18n(row.profile);
        }
        Node.SetActive(true);
    }

    protected override void OnEnabled() => HUDController.CloseOnPressOutside(Node, () => Node.SetActive(false));

    protected override void OnDisabled() => HUDController.Forget(Node);

    /// <summary>
    /// GetTicketRemainTime also removes a ticket that has run out and announces that, so this
    /// display can itself set off a redraw elsewhere.
    /// </summary>
    protected override void LateUpdate() => lbl_ticket_time.Value = moduleResearchCenter.GetTicketRemainTime(_tplId);
}
