/*
 * Entering the step shows the picture and starts a routine that waits the given seconds and then
 * calls OnEndTrigger, which takes the picture down before the base class ends the step.
 */
using System.Collections;

namespace Town;

/// <summary>Fills the screen with a picture for some seconds.</summary>
public sealed class FullScreenPictureTrigger : StoryTrigger
{
    public static readonly Color Cream = new(1, 0.96f, 0.85f), Dusk = new(0.11f, 0.06f, 0.16f);

    /// <summary>"bundle|picture".</summary>
    public string icon = "";

    /// <summary>Seconds.</summary>
    public int time;

    /// <summary>The key of a line of text on it.</summary>
    public string language_id = "";
    public Color text_color = Cream;
    public Vector2 text_pos;
    public int font_size = 44;
    public Color outline_color = Dusk;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        FullScreenPictureView.Show(icon, language_id, text_color, text_pos, outline_color, font_size);
        StartRoutine(HideLater());
    }

    IEnumerator HideLater()
    {
        yield return Wait.Seconds(time);
        OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        // Read before the base call, while the flags still describe the state in which the end was
        // asked for: a step that has already ended leaves the view alone unless goes_on is set.
        if (!is_end || goes_on) FullScreenPictureView.HideView();
        base.OnEndTrigger();
    }
}
