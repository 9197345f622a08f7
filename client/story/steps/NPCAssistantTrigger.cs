using System.Collections;

namespace Town;

/// <summary>A remark by a small head, somewhere on the screen. It stays during the next steps, unless it waits for a tap.</summary>
public sealed class NPCAssistantTrigger : StoryTrigger
{
    const float OPENING = 0.5f, CLOSING = 0.2f;

    public string text = "";
    public bool click_end;

    /// <summary>From the middle of the screen.</summary>
    public Vector3 position;

    /// <summary>See <see cref="NPCAssistantView.SetData"/>.</summary>
    public string icon = "";
    public NPCAssitantOri ori;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (click_end) StoryDataManager.Instance.current_button_name = NPCAssistantView.MASK;
        StartRoutine(EnterCo());
    }

    IEnumerator EnterCo()
    {
        bool isOpen = false;
        GUIManager.Instance.ShowLayout(LayoutType.NPCAssistantView, window =>
        {
            (window as NPCAssistantView)?.SetData(position, ori, text, icon, click_end, this);
            isOpen = true;
        });
        yield return Wait.Seconds(OPENING);
        yield return WaitFor(() => isOpen, "the window of the remark");
        if (!click_end) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        if (is_ending) return;
        is_ending = true;
        StopAllRoutines();
        if (is_cancel || !Node.Active) base.OnEndTrigger();
        else StartRoutine(EndCo());
    }

    IEnumerator EndCo()
    {
        yield return Wait.Seconds(CLOSING);
        base.OnEndTrigger();
    }
}
