namespace Town;

/// <summary>A pause.</summary>
public sealed class DelayTrigger : StoryTrigger
{
    /// <summary>Milliseconds.</summary>
    public int delayTime;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        DelayEndTrigger(delayTime / 1000f);
    }
}

/// <summary>Plays a sound that goes on during the next steps, until the story is over.</summary>
public sealed class SoundTrigger : StoryTrigger
{
    public string sound_id = "";
    public int play_volume = 100;

    bool _plays;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (sound_id != "")
        {
            if (moduleTpl.GetSoundTpl(sound_id) is null) Log.Error($"找不到想要播放的音效：sound_id={sound_id}");
            SoundManager.Instance.PlayEffect(sound_id, play_volume, null);
            _plays = true;
        }
        OnEndTrigger();
    }

    /// <summary>Stops the sound with the story, whether or not that was told to its end.</summary>
    protected override void OnDisabled()
    {
        if (_plays) SoundManager.Instance.StopEffect(sound_id);
        _plays = false;
    }
}

/// <summary>Shakes the device, if it can.</summary>
public sealed class VibrationTrigger : StoryTrigger
{
    public int vibration_type;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        SoundManager.Instance.VibrateOnceLight();
        OnEndTrigger();
    }
}
