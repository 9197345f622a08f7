using System.Collections;

namespace Town;

/// <summary>One step of a story. Playback enters it; the step itself says when it is over.</summary>
public abstract class StoryTrigger : Component
{
    /// <summary>Seconds after which a step goes on without what it waits for: until then the player can do nothing else.</summary>
    protected const float PATIENCE = 10;

    /// <summary>Whether the story counts as told once this step is over.</summary>
    public bool save_end_trigger;

    /// <summary>The step is left out while this page of the diary is closed. Empty or 0: it never is.</summary>
    public string diary_id = "";

    /// <summary>Whether the prices on the map are hidden at its end.</summary>
    public bool hide_cost_info;

    /// <summary>Whether it belongs to a talk, during which the menu is hidden.</summary>
    public bool isTalkTrigger;

    /// <summary>Whether the next step begins at once, while this one goes on.</summary>
    public bool goes_on;

    [NonSerialized] public bool is_end, is_cancel;
    [NonSerialized] public StoryTriggerManager trigger_manager = null!;

    /// <summary>Whether its end has begun, which takes a moment.</summary>
    protected bool is_ending;

    public virtual bool IsTalkTrigger() => isTalkTrigger;

    /// <summary>Begins the step. Hides the menu with the first words of a talk, and shows it again when the talk is over.</summary>
    public virtual void OnEnterTrigger(StoryTriggerManager manager)
    {
        bool wasTalking = manager.IsTalking();
        bool talks = IsTalkTrigger();
        manager.SetTalking(talks);
        if (wasTalking && !talks) GUIManager.Instance.ShowLayout(GUIManager.Instance.MainMenuType);
        else if (talks && !wasTalking) GUIManager.Instance.HideLayout(GUIManager.Instance.MainMenuType);
    }

    /// <summary>Asked of the last step: whether the story begins again.</summary>
    public virtual bool NeedRepeat() => false;

    /// <summary>Ends the step, once for each time it was entered. Overrides clean up first and call this last.</summary>
    public virtual void OnEndTrigger()
    {
        if (is_end) return;
        is_end = true;
        if (hide_cost_info) GUIManager.Instance.HUDController?.HideResCostInfo(false);
        trigger_manager.GoOn();
    }

    public virtual void OnTriggerDragStart() { }

    public virtual void OnTriggerDragEnd() { }

    /// <summary>Called when the player touches a place where nothing else answers,
    /// but never for the touch that ended the step before.</summary>
    public virtual void OnTouch() { }

    /// <summary>The hint for a player who touches anything but what the step waits for.
    /// Null when it waits for nothing, or for this touch.</summary>
    public virtual string? HintFor(Vector2 touch) => null;

    public void EnterTrigger(StoryTriggerManager manager)
    {
        StopAllRoutines(); // what an earlier telling has left
        trigger_manager = manager;
        is_end = is_ending = is_cancel = false;
        diary_id = diary_id.Trim();
        if (diary_id is not ("" or "0") && !moduleStory.CheckDiaryUnlock(diary_id)) OnEndTrigger();
        else OnEnterTrigger(manager);
        if (!goes_on || is_end) return;
        is_end = true; // its own end will find nothing left to do
        manager.GoOn();
    }

    public bool IsTriggerEnd() => is_end;

    public void ResetStatus() => is_end = false;

    public void SetStoryCancelStatus(bool isCancel) => is_cancel = isCancel;

    [ForScripts] public bool GetStoryCancelStatus() => is_cancel;

    public void DelayEndTrigger(float seconds) => StartRoutine(DelayEnd(seconds));

    IEnumerator DelayEnd(float seconds)
    {
        yield return Wait.Seconds(seconds);
        OnEndTrigger();
    }

    /// <summary>For routines of steps: waits until something is there. If it never comes,
    /// the routine stops here and the step ends.</summary>
    /// <param name="what">Names the thing in the log if it never comes, such as "the talk window".</param>
    protected IEnumerator WaitFor(Func<bool> isReady, string what)
    {
        for (float waited = 0; !isReady(); waited += Clock.Delta)
        {
            if (waited < PATIENCE)
            {
                yield return null;
                continue;
            }
            Log.Info($"story step {Node.Name} ends: it has waited too long for {what}");
            StopAllRoutines();
            OnEndTrigger();
            yield break;
        }
    }

    /// <summary>For routines of steps: waits for an answer. If none comes, the routine stops here and the step ends.</summary>
    protected IEnumerator WaitFor(Task task, string what) => WaitFor(() => task.IsCompleted, what);
}
