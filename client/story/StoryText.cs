using System.Collections;

namespace Town;

/// <summary>Text on a dark screen. A passage fades in as a whole, stays for a while and fades out.</summary>
public sealed class StoryText : Component
{
    public static StoryText? instance { get => field.OrNull(); private set; }

    public Text lbDesc;

    string _desc = "";

    /// <summary>Whether the passage is on the screen, and can be cut short.</summary>
    bool _isFadeEnd;

    /// <summary>Whether it was cut short before that. It then goes as soon as it has come.</summary>
    bool _ignoreStay;
    float _fadeTime;

    protected override void OnCreated()
    {
        instance = this;
        lbDesc.Value = "";
        Node.SetActive(false);
    }

    /// <param name="duration">Seconds for reading, including those in which it fades in.</param>
    public static void ShowText(string desc, float duration, float delayForStart, float fadeTime, int fontSize, float lineSpace)
    {
        if (instance is not { } caption) return;
        caption._desc = desc;
        caption.lbDesc.FontSize = fontSize;
        caption.lbDesc.LineSpacing = lineSpace;
        caption.Node.SetActive(true);
        caption.PlayText(duration, delayForStart, fadeTime);
    }

    public void PlayText(float duration, float delayForStart, float fadeTime)
    {
        _fadeTime = fadeTime;
        _isFadeEnd = false;
        _ignoreStay = false;
        StopAllRoutines();
        StartRoutine(_Show(duration, delayForStart));
    }

    /// <summary>Cuts the passage short, and sends EVENT_STORY_TEXT_SHOW_END when it has gone.</summary>
    public static void QuickEndShow()
    {
        if (instance is { Node.Active: true } caption) caption.QuickEnd();
    }

    public void QuickEnd()
    {
        if (!_isFadeEnd)
        {
            _ignoreStay = true;
            return;
        }
        StopAllRoutines();
        StartRoutine(_ShowEnd());
    }

    [ForScripts] public static void SetDesc(string desc) => instance?.lbDesc.Value = desc;

    public static void Hide()
    {
        if (instance is not { Node.Active: true } caption) return;
        caption.StopAllRoutines();
        caption.Leave();
    }

    IEnumerator _Show(float duration, float delayForStart)
    {
        Tweens.Kill(lbDesc);
        lbDesc.Color = lbDesc.Color with { A = 0 };
        yield return Wait.Seconds(delayForStart);
        lbDesc.Value = _desc;
        FadeTo(1);
        _isFadeEnd = true;
        if (!_ignoreStay)
        {
            yield return Wait.Seconds(duration);
            yield return null;
            _isFadeEnd = false;
            FadeTo(0);
            yield return Wait.Seconds(_fadeTime);
            Leave();
        }
        else yield return _ShowEnd();
    }

    IEnumerator _ShowEnd()
    {
        _isFadeEnd = false; // it goes once
        FadeTo(0);
        yield return Wait.Seconds(_fadeTime);
        Leave();
        EventManager.Instance.PostEvent(EventConfig.EVENT_STORY_TEXT_SHOW_END);
    }

    void FadeTo(float alpha)
    {
        Tweens.Kill(lbDesc);
        lbDesc.Fade(alpha, _fadeTime);
    }

    void Leave()
    {
        Tweens.Kill(lbDesc);
        lbDesc.Value = "";
        Node.SetActive(false);
    }
}
