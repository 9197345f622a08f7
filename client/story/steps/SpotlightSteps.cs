namespace Town;

/// <summary>The base of steps that darken the whole screen, or light it again.</summary>
public abstract class DarknessTrigger : StoryTrigger
{
    /// <summary>Whether the next step begins at once.</summary>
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

    /// <summary>An element of the interface. The darkness lies above its window; use_button_center puts the circle around it.</summary>
    public string button_name = "";
    public bool use_button_center;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        var button = button_name == "" ? null : Scene.Find(button_name);
        float size = radius;
        var center = new Vector2(center_x, center_y);
        if (button is not null && use_button_center && GUIManager.Instance is { canvasScaler: { } canvas, m_ui_camera: { } camera })
        {
            center = camera.ToScreen(button.Position).xy() / CanvasScalerEx.screenSize;
            size *= MathF.Min(1, canvas.activeRatio / canvas.referenceRatio);
        }
        StoryMask.FadeIn(size, center.X, center.Y, duration, over_ui: false);
        if (button is not null) StoryMask.SetSortingOrder(Canvas.Of(button.Parent)?.Order + 1 ?? 0);
        EndAfter(MathF.Max(1, duration));
    }
}

/// <summary>Ends the darkness around a lit circle.</summary>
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

/// <summary>Turns the screen black for a moment.</summary>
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

/// <summary>Fades the screen to black, and leaves it so.</summary>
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

/// <summary>Fades the screen back in from black.</summary>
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
