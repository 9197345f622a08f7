using System.Collections;

namespace Town;

/// <summary>Points at one element of the interface until the player has done there what the finger shows.</summary>
public abstract class FingerTrigger : StoryTrigger
{
    /// <summary>Name or path.</summary>
    public string button_name = "";

    /// <summary>The gesture that the finger shows. For drag_top and all that follow it, a tap is not enough.</summary>
    public UIFingerAnimType anim_type;

    /// <summary>Seconds between the tap and the next step.</summary>
    public int end_delay;

    /// <summary>Whether the story goes on by itself after waitting_time seconds.</summary>
    public bool auto_end;
    public int waitting_time = 60;

    readonly StoryFinger _finger = new();

    protected static StoryDataManager Stories => StoryDataManager.Instance;

    /// <param name="ready">Called when the finger is there.</param>
    protected void PointAtIt(Vector2 offset, Action ready)
    {
        if (auto_end && waitting_time > 0) DelayEndTrigger(waitting_time);
        StartRoutine(_finger.PointAt(button_name, anim_type, offset, ready, OnEndTrigger));
    }

    /// <summary>From now on, only this element answers.</summary>
    protected void AwaitIt() =>
        (Stories.current_button_name, Stories.is_button_dragging_trigger) = (button_name, anim_type >= UIFingerAnimType.drag_top);

    public override string? HintFor(Vector2 touch) => is_ending ? null : _finger.HintFor(touch, anim_type >= UIFingerAnimType.drag_top);

    /// <summary>Ends the step after a moment in which whatever the tap has opened can appear. A cancelled story doesn't wait.</summary>
    public override void OnEndTrigger()
    {
        if (is_cancel || !Node.Active)
        {
            GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
            StopAllRoutines();
            PutAway();
            base.OnEndTrigger();
        }
        else if (!is_ending && !is_end)
        {
            is_ending = true;
            StopAllRoutines();
            Stories.AwaitNothing(); // one tap is enough
            // What the player places in a lesson moves to where there is room.
            MapCameraController.instance.OrNull()?.MakeFit();
            StartRoutine(End());
        }
    }

    IEnumerator End()
    {
        yield return Leave();
        if (end_delay > 0) yield return Wait.Seconds(end_delay);
        PutAway();
        base.OnEndTrigger();
    }

    /// <summary>What happens between the tap and the next step.</summary>
    protected abstract IEnumerator Leave();

    protected virtual void PutAway() => _finger.Hide();

    protected override void OnDisabled() => PutAway();
}
