/*
 * Darkens the screen and shows the passages of descs in turn, each started by ShowPassage. A
 * passage is over when its timer runs out or the text-end event comes, whichever is first; both
 * lead to OnTextShowEnd, which starts the next passage or ends the step after one more fade_time.
 * With end_on_enter no timer runs and the step ends on entry.
 */
using System.Collections;

namespace Town;

/// <summary>Shows text on a dark screen, passage after passage. Three touches cut a passage short.</summary>
public sealed class SpotlightBlackWithTextTrigger : DarknessTrigger
{
    const int TOUCHES = 3;

    public float fade_time = 0.2f, duration = 3, alpha_end = 0.8f;

    /// <summary>The key of a passage, or those of several.</summary>
    public string desc = "";
    public List<string> descs = [];
    public int font_size = 50;
    public float line_space = 1.2f, text_fade_time = 0.5f;

    int _curDescIndex, _clickNum;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        _curDescIndex = 0;
        // Guarantees at least one passage, as ShowPassage reads descs without checking its length.
        if (descs.Count == 0) descs = [desc];
        base.OnEnterTrigger(manager);
        Listen(true);
        StoryMask.BlackWithText(fade_time, alpha_end);
        ShowPassage();
        if (end_on_enter) OnEndTrigger();
    }

    void ShowPassage()
    {
        _clickNum = 0;
        StoryText.ShowText(UtilsFunc.I18n(descs[_curDescIndex]), duration, fade_time, text_fade_time, font_size, line_space);
        // Drops the timer of a passage that was cut short; otherwise it would fire during this one
        // and skip ahead.
        StopAllRoutines();
        if (!end_on_enter) StartRoutine(DelayCheckEnd());
    }

    /// <summary>Waits until a passage should have gone. Only one that was cut short sends an event when it has.</summary>
    IEnumerator DelayCheckEnd()
    {
        // With the default values 2 * 0.2 + 3 + 2 * 0.5 = 4.4 seconds.
        yield return Wait.Seconds(2 * fade_time + duration + 2 * text_fade_time);
        OnTextShowEnd([]);
    }

    public override void OnTouch()
    {
        // Equality, not "at least", so a fourth touch doesn't ask again.
        if (++_clickNum == TOUCHES) StoryText.QuickEndShow();
    }

    void OnTextShowEnd(object?[] _)
    {
        if (_curDescIndex + 1 < descs.Count)
        {
            _curDescIndex++;
            ShowPassage();
            return;
        }
        Listen(false);
        StopAllRoutines();
        if (!end_on_enter) DelayEndTrigger(fade_time);
    }

    public override void OnEndTrigger()
    {
        if (is_end && !goes_on) return;
        Listen(false);
        StopAllRoutines();
        if (is_cancel) StoryText.Hide();
        StoryMask.EndBlackWithText();
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => Listen(false);

    void Listen(bool on)
    {
        // Removed first, so that listening twice doesn't register the handler twice.
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_STORY_TEXT_SHOW_END, OnTextShowEnd);
        if (on) EventManager.Instance.RegisterEvent(EventConfig.EVENT_STORY_TEXT_SHOW_END, OnTextShowEnd);
    }
}
