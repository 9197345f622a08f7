namespace Town;

/// <summary>A label that opens when its thing is tapped, and closes when anything else is.</summary>
public abstract class PassingHud : hud_base
{
    protected abstract void Close();

    protected override void OnEnabled()
    {
        HUDController.ClosesOutside(Node, Close);
        Listen(EventConfig.EVENT_SCENE_TOUCH_DOWN, Close);
    }

    protected override void OnDisabled()
    {
        HUDController.Forget(Node);
        StopListening();
    }
}
