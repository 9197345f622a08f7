namespace Town;

/// <summary>A small window that hangs over something on the map. It goes with the menu.</summary>
public abstract class SpeechView : LayoutBase
{
    /// <summary>All of it.</summary>
    public Node place;

    protected BaseGameObject? build_obj;

    public override bool IsStaticDepth => true;

    public override void OnShow() => Listen(EventConfig.EVENT_MAIN_MENU_HIDE, _ => Hide());

    public override void OnHide() => build_obj = null;

    protected virtual void Begin(BaseGameObject thing)
    {
        build_obj = thing;
        if (thing.Exists()) LateUpdate();
        else Hide();
    }

    protected override void LateUpdate()
    {
        if (build_obj.Exists()) place.LocalPosition = build_obj.GetUIPosition(false, false, 300, false);
    }
}
