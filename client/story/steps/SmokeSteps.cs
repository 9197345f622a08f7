using System.Collections;

namespace Town;

/// <summary>Closes the curtain of fog in front of everything.</summary>
public sealed class SmokeShowTrigger : StoryTrigger
{
    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StartRoutine(Play());
    }

    IEnumerator Play()
    {
        yield return SmokeMask.instance?.Show();
        OnEndTrigger();
    }
}

/// <summary>Opens the curtain of fog again.</summary>
public sealed class SmokeHideTrigger : StoryTrigger
{
    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StartRoutine(Play());
    }

    IEnumerator Play()
    {
        yield return SmokeMask.instance?.Hide();
        OnEndTrigger();
    }

    /// <summary>Brings back the labels of the map, also when the story was cut short.</summary>
    protected override void OnDisabled() => SmokeMask.instance?.ShowLabels();
}
