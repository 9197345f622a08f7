/*
 * Shows the running tickets as a folded pile in the main menu. Redraw copies the list into
 * _tickets, fills the pictures and folds the pile; a tap spreads it, and a tap on the scene folds
 * it again. Redrawing follows the module's update event, and Tick catches tickets that have run
 * out in between. The one tips panel is shared by all pictures.
 */
namespace Town;

/// <summary>The research tickets that are in effect, one over the other. A tap spreads them out;
/// a long press on one shows what it does.</summary>
public sealed class ResearchTicketEntry : MainMenuEntry
{
    const float MOVES = 0.3f, SPREAD = -30, FOLDED = -100;

    public LayoutGroup ticket_group;
    public Picture[] image_research_tickets;
    public MainMenuTicketTips research_ticket_tips;

    List<ResearchCenterData> _tickets = [];

    public override bool IsOpen => moduleMap.IsHomeMap() && moduleResearchCenter.GetResearchList().Count > 0;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleResearchCenter, ModuleResearchCenter.EVENT_RESEARCHCENTER_UPDATE)];

    /// <summary>Spreads the tickets out. A single one shows at once what it does.</summary>
    protected override void OnTapped()
    {
        SetLayoutStatus(true);
        if (_tickets is not [var only]) return;
        // With a single ticket, a second tap closes the tips again.
        if (research_ticket_tips.Node.ActiveSelf) research_ticket_tips.Node.SetActive(false);
        else research_ticket_tips.SetData(only.tplId, image_research_tickets[0].Node);
    }

    public override void OnClickScene()
    {
        SetLayoutStatus(false);
        research_ticket_tips.Node.SetActive(false);
    }

    protected override void Redraw()
    {
        _tickets = moduleResearchCenter.GetResearchList();
        // Pictures without a ticket are hidden, and tickets beyond the number of pictures aren't
        // shown.
        for (int i = 0; i < image_research_tickets.Length; i++)
            ShowTicket(image_research_tickets[i], _tickets.ElementAtOrDefault(i)?.tplId);
        research_ticket_tips.Node.SetActive(false);
        SetLayoutStatus(false);
    }

    void ShowTicket(Picture image, string? ticket)
    {
        image.Node.SetActive(ticket is not null);
        if (ticket is null) return;
        if (moduleTpl.GetItemTpl(ticket) is { } item) image.SetTexture(item.icon);
        // Assigned, not added, so that a redraw replaces the handler that holds the previous
        // ticket's id.
        EventListener.Get(image.Node).onLongPress = (_, isHeld) =>
        {
            if (isHeld) research_ticket_tips.SetData(ticket, image.Node);
            else research_ticket_tips.Node.SetActive(false);
        };
    }

    /// <summary>Redraws the tickets when one has run out.</summary>
    public override void Tick()
    {
        // GetResearchList leaves out expired tickets by the clock, so its count falls even before
        // the module has dropped them. An exchange that keeps the count the same goes unnoticed
        // here and relies on the event.
        if (_tickets.Count != moduleResearchCenter.GetResearchList().Count) Redraw();
    }

    void SetLayoutStatus(bool open)
    {
        // The pictures react to presses only while spread out, so a long press can't pick one from
        // the folded pile.
        foreach (var image in image_research_tickets) image.Hits = open;
        // Ends a movement still under way, as two tweens would pull the same gap in different
        // directions. The new one starts from the present gap, so a quick change of mind doesn't
        // jump.
        Tweens.Kill(ticket_group);
        Tweens.Value(ticket_group, MOVES, () => ticket_group.Gap, gap => ticket_group.Gap = gap, new Vector2(open ? SPREAD : FOLDED, 0));
    }
}
