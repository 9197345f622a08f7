using System.Collections;

namespace Town;

/// <summary>Fog closes in front of everything.</summary>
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

/// <summary>And opens again.</summary>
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

    /// <summary>Whoever cuts the story short wants to see the map.</summary>
    protected override void OnDisabled() => SmokeMask.instance?.ShowLabels();
}
