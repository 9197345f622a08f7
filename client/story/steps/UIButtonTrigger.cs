using System.Collections;

namespace Town;

/// <summary>Points at one element of the interface and waits until the player taps it, drags it, or slides over it.</summary>
public class UIButtonTrigger : StoryTrigger
{
    const float AFTER_TAP = 0.1f, BEFORE_NEXT = 0.3f;

    /// <summary>Name or path.</summary>
    public string button_name = "";

    /// <summary>What the finger shows. From the first drag on a tap is not enough.</summary>
    public UIFingerAnimType anim_type;

    /// <summary>Seconds between the tap and the next step.</summary>
    public int end_delay;

    /// <summary>After so many seconds it goes on by itself.</summary>
    public bool auto_end;
    public int waitting_time = 60;

    /// <summary>Without the short pauses after the tap.</summary>
    public bool no_wait;

    /// <summary>The pointer has to pass over the element.</summary>
    public bool is_slip;

    /// <summary>Lists stand still meanwhile.</summary>
    public bool is_forbid_scorll;

    /// <summary>Of the finger from the middle of the element.</summary>
    public Vector2 offset;

    readonly StoryFinger _finger = new();
    bool _isEnding, _holdsLists;

    protected static StoryDataManager Story => StoryDataManager.Instance;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _isEnding = false;
        Await();
        if (auto_end && waitting_time > 0) StartRoutine(GiveUpLater());
        StartRoutine(_finger.PointAt(button_name, anim_type, offset, OnFinger, OnEndTrigger));
    }

    void Await()
    {
        if (is_slip) (Story.current_slip_obj_name, Story.is_obj_slip_trigger) = (button_name, anim_type is not (UIFingerAnimType.drag_top or UIFingerAnimType.drag_bottom));
        else (Story.current_button_name, Story.is_button_dragging_trigger) = (button_name, anim_type >= UIFingerAnimType.drag_top);
    }

    void OnFinger()
    {
        if (is_forbid_scorll) HoldLists(true);
    }

    IEnumerator GiveUpLater()
    {
        yield return Wait.Seconds(waitting_time);
        OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        if (is_cancel || !Node.Active)
        {
            GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
            StopAllRoutines();
            CleanUp();
            base.OnEndTrigger();
        }
        else if (!_isEnding && !is_end)
        {
            _isEnding = true;
            StopAllRoutines();
            Story.AwaitNothing(); // one tap is enough
            StartRoutine(EndCo());
        }
    }

    /// <summary>What the tap has opened gets a moment to come.</summary>
    IEnumerator EndCo()
    {
        GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
        if (!no_wait) yield return Wait.Seconds(AFTER_TAP);
        _finger.Hide();
        if (!no_wait) yield return Wait.Seconds(BEFORE_NEXT);
        if (end_delay > 0) yield return Wait.Seconds(end_delay);
        HoldLists(false);
        base.OnEndTrigger();
    }

    void CleanUp()
    {
        _finger.Hide();
        HoldLists(false);
    }

    void HoldLists(bool hold)
    {
        if (_holdsLists == hold) return;
        _holdsLists = hold;
        ZOZire.moduleStory.DispatchEvent(ModuleStory.EVENT_BTNTRIGGER_SLIDE, !hold);
    }

    protected override void OnDisabled() => CleanUp();
}
