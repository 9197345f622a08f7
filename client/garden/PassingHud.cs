namespace Town;

/// <summary>A label that opens when its thing is tapped, and closes when anything else is.</summary>
public abstract class PassingHud : hud_base
{
    /// <summary>The part that opens and closes. Some have something else beside it that stays.</summary>
    protected virtual Node Label => Node;

    protected virtual void Close() => Label.SetActive(false);

    protected override void OnEnabled()
    {
        HUDController.CloseOnPressOutside(Label, Close, pressed => pressed == Node || pressed.IsBelow(Node));
        Listen(EventConfig.EVENT_SCENE_TOUCH_DOWN, Close);
    }

    protected override void OnDisabled()
    {
        HUDController.Forget(Label);
        StopListening();
        if (Label != Node) Label.SetActive(false); // the next thing that gets it from the pool hasn't been tapped
    }
}
