namespace Town;

/// <summary>The finger that shows the player where to tap.</summary>
public sealed class GuideArrow : Component
{
    public static void Hide() { }

    public static void Show(BaseGameObject target, bool needOffset, bool needMove, bool needHide) { }

    /// <summary>At a place of the interface.</summary>
    public static void Show(Vector3 position, bool autoHide, bool needOffset) { }
}
