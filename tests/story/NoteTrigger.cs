namespace Town; // where stories look for their steps

/// <summary>Reports when it is entered. With a time it ends by itself, otherwise with a touch.</summary>
public sealed class NoteTrigger : StoryTrigger
{
    public static Action<string>? Told;

    public string text = "";
    public float seconds = -1;
    public bool repeats;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        Told?.Invoke($"{text}");
        if (seconds >= 0) DelayEndTrigger(seconds);
    }

    public override void OnTouch() => OnEndTrigger();

    public override bool NeedRepeat() => repeats;
}
