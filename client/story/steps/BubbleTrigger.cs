namespace Town;

/// <summary>A line in a bubble on the map. It stays until the player taps.</summary>
public abstract class BubbleTrigger : StoryTrigger
{
    /// <summary>Seconds in which the first line, and the first after a walk, takes no touches: they were meant for other things.</summary>
    const float TOO_EARLY = 1;

    public string talk_text = "";

    protected readonly PooledHud npc_talk_ui = new("npc_talk_ui_ex");

    bool _breaksSilence;

    /// <summary>Touches before this moment don't send the line away. Any line stays at least as long as a double click takes.</summary>
    double _answersFrom;

    public override bool IsTalkTrigger() => true;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        _breaksSilence = manager.IsSilent;
        base.OnEnterTrigger(manager);
        npc_talk_ui.Show(static hud => hud.TalkPanel, bubble =>
        {
            _answersFrom = Clock.Time + (_breaksSilence ? TOO_EARLY : QuickTaps.DOUBLE_TAP);
            Say(bubble);
        });
    }

    /// <summary>Called when the bubble is there, to say who speaks and in which pose.</summary>
    protected abstract void Say(Node bubble);

    protected void Say(Node bubble, int speaker, NPCTalkAnimationType pose)
    {
        var said = bubble.Get<NpcTalkHudEx>()!;
        said.SetData(speaker, talk_text, pose);
        NPCTalkView._GetTplData(speaker, out _, out string name);
        said.Mark(name == "" ? "" : UtilsFunc.I18n(name));
        if (pose >= NPCTalkAnimationType.Forward) trigger_manager.AddTalkActorList(speaker);
        bubble.GetOrAdd<TalkVoice>().Say(speaker, UtilsFunc.I18n(talk_text));
    }

    public override void OnTouch()
    {
        if (npc_talk_ui.Piece is not null && Clock.Time >= _answersFrom) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        npc_talk_ui.Hide();
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => npc_talk_ui.Hide();
}
