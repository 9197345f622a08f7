namespace Town;

/// <summary>Darkness before the whole screen, or a change of it.</summary>
public abstract class DarknessTrigger : StoryTrigger
{
    /// <summary>The next step begins at once.</summary>
    public bool end_on_enter;

    protected void EndAfter(float seconds)
    {
        if (end_on_enter) OnEndTrigger();
        else DelayEndTrigger(seconds);
    }
}

/// <summary>Darkens the screen around a lit circle, which closes like an iris.</summary>
public sealed class SpotlightFadeinTrigger : DarknessTrigger
{
    /// <summary>Shares of the screen, counted from below.</summary>
    public float radius = 0.4f, center_x = 0.5f, center_y = 0.5f;
    public float duration = 0.5f;

    /// <summary>An element of the interface: the darkness lies right above its window, and with the mark the circle around it.</summary>
    public string button_name = "";
    public bool use_button_center;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        var button = button_name == "" ? null : Scene.Find(button_name);
        var (size, center) = (radius, new Vector2(center_x, center_y));
        if (button is not null && use_button_center && GUIManager.Instance is { canvasScaler: { } canvas, m_ui_camera: { } camera })
        {
            center = camera.ToScreen(button.Position).xy() / CanvasScalerEx.screenSize;
            size *= MathF.Min(1, canvas.activeRatio / canvas.referenceRatio);
        }
        StoryMask.FadeIn(size, center, duration, over_ui: false);
        if (button is not null) StoryMask.SetSortingOrder(Canvas.Of(button.Parent)?.Order + 1 ?? 0);
        EndAfter(MathF.Max(1, duration));
    }
}

/// <summary>The light is back.</summary>
public class SpotlightFadeoutTrigger : DarknessTrigger
{
    public float duration = 0.5f;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StoryMask.FadeOut(duration);
        EndAfter(MathF.Max(1, duration));
    }
}

/// <summary>A moment of black.</summary>
public sealed class SpotlightBlackTrigger : DarknessTrigger
{
    public float speed = 1;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        float pace = speed > 0 ? speed : 1;
        StoryMask.Black(pace, midAction: null, canOverride: true);
        EndAfter(MathF.Ceiling(1 / pace));
    }
}

/// <summary>To black, and not back.</summary>
public sealed class SpotlightBlackInTrigger : DarknessTrigger
{
    public float duration = 0.5f;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StoryMask.BlackIn(duration);
        EndAfter(duration);
    }
}

/// <summary>Back from black.</summary>
public sealed class SpotlightBlackOutTrigger : DarknessTrigger
{
    public float duration = 0.5f;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StoryMask.BlackOut(duration);
        EndAfter(duration);
    }
}
