namespace Town;

/// <summary>A small window that hangs over something on the map. It closes when the main menu is hidden.</summary>
public abstract class BubbleView : LayoutBase
{
    /// <summary>The whole window, which follows the object.</summary>
    public Node place;

    protected BaseGameObject? build_obj;

    public override bool IsStaticDepth => true;

    /// <summary>How much room it needs above the object. Near the upper edge of the screen it hangs lower.</summary>
    protected virtual int Height => 430;

    public override void OnShow() => Listen(EventConfig.EVENT_MAIN_MENU_HIDE, _ => Hide());

    public override void OnHide() => build_obj = null;

    protected virtual void Begin(BaseGameObject thing)
    {
        build_obj = thing;
        if (!thing.Exists())
        {
            Hide();
            return;
        }
        MapCameraController.instance.MakeRoomFor(thing);
        LateUpdate();
    }

    protected override void LateUpdate()
    {
        if (!build_obj.Exists()) return;
        var above = build_obj.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);
        place.LocalPosition = above with { Y = MathF.Min(above.Y, GUIManager.CanvasHeight / 2 - Height) };
    }
}
