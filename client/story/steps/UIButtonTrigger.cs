using System.Collections;

namespace Town;

/// <summary>Waits until the player taps an element of the interface, drags it, or slides over it.</summary>
public sealed class UIButtonTrigger : FingerTrigger
{
    const float AFTER_TAP = 0.1f, BEFORE_NEXT = 0.3f;

    /// <summary>Whether to leave out the short pauses after the tap.</summary>
    public bool no_wait;

    /// <summary>Whether the pointer has to pass over the element.</summary>
    public bool is_slip;

    /// <summary>Whether lists stand still meanwhile.</summary>
    public bool is_forbid_scorll;

    /// <summary>From the middle of the element to where the finger points.</summary>
    public Vector2 offset;

    bool _holdsLists;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (is_slip)
        {
            Stories.current_slip_obj_name = button_name;
            Stories.is_obj_slip_trigger = anim_type is not (UIFingerAnimType.drag_top or UIFingerAnimType.drag_bottom);
        }
        else AwaitIt();
        PointAtIt(offset, () => { if (is_forbid_scorll) HoldLists(true); });
    }

    protected override IEnumerator Leave()
    {
        HoldLists(false); // now, as the tap may close their window
        GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
        if (!no_wait) yield return Wait.Seconds(AFTER_TAP);
        base.PutAway();
        if (!no_wait) yield return Wait.Seconds(BEFORE_NEXT);
    }

    protected override void PutAway()
    {
        base.PutAway();
        HoldLists(false);
    }

    void HoldLists(bool hold)
    {
        if (_holdsLists == hold) return;
        _holdsLists = hold;
        moduleStory.DispatchEvent(ModuleStory.EVENT_BTNTRIGGER_SLIDE, !hold);
    }
}
