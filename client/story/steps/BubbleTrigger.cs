namespace Town;

/// <summary>A line in a bubble on the map. It stays until the player taps.</summary>
public abstract class BubbleTrigger : StoryTrigger
{
    public string talk_text = "";

    protected readonly PooledHud npc_talk_ui = new("npc_talk_ui_ex");

    public override bool IsTalkTrigger() => true;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        npc_talk_ui.Show(static hud => hud.TalkPanel, Say);
    }

    /// <summary>The bubble is there: who speaks, and how he stands.</summary>
    protected abstract void Say(Node bubble);

    public override void OnTouch()
    {
        if (npc_talk_ui.Piece is not null) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        npc_talk_ui.Hide();
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => npc_talk_ui.Hide();
}
