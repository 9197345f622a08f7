using System.Collections;

namespace Town;

/// <summary>Points at one element of the interface until the player has done there what the finger shows.</summary>
public abstract class FingerTrigger : StoryTrigger
{
    /// <summary>Name or path.</summary>
    public string button_name = "";

    /// <summary>What the finger shows. From the first drag on a tap is not enough.</summary>
    public UIFingerAnimType anim_type;

    /// <summary>Seconds between the tap and the next step.</summary>
    public int end_delay;

    /// <summary>After so many seconds it goes on by itself.</summary>
    public bool auto_end;
    public int waitting_time = 60;

    readonly StoryFinger _finger = new();

    protected static StoryDataManager Story => StoryDataManager.Instance;

    /// <param name="ready">The finger is there.</param>
    protected void PointAtIt(Vector2 offset, Action ready)
    {
        if (auto_end && waitting_time > 0) DelayEndTrigger(waitting_time);
        StartRoutine(_finger.PointAt(button_name, anim_type, offset, ready, OnEndTrigger));
    }

    /// <summary>From now on the element answers, and nothing else.</summary>
    protected void AwaitIt() =>
        (Story.current_button_name, Story.is_button_dragging_trigger) = (button_name, anim_type >= UIFingerAnimType.drag_top);

    public override string? Correct(Vector2 touch) => is_ending ? null : _finger.Correct(touch, anim_type >= UIFingerAnimType.drag_top);

    /// <summary>After the tap, what it has opened gets a moment to come. A story that is cancelled has none.</summary>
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
            Story.AwaitNothing(); // one tap is enough
            // What a lesson places has room.
            if (MapCameraController.instance.OrNull() is { InputStatus: MapInputStatus.Creating } map) map.MoveToFreePlace(isChosen: true);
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
