namespace Town;

/// <summary>Fits all windows to the screen: the whole of what they are designed for is always in sight,
/// the rest of the screen adds room.</summary>
public sealed class CanvasScalerEx : CanvasScaler
{
    /// <summary>The canvas in its own units.</summary>
    [NonSerialized] public float width, height;

    /// <summary>In pixels.</summary>
    public static Vector2 screenSize => new(Screen.Width, Screen.Height);

    /// <summary>Units for one pixel.</summary>
    public static float scalingRatio => GUIManager.CanvasHeight / Screen.Height;

    [ForScripts] public float activeWidth => width;
    [ForScripts] public float activeHeight => height;
    public float activeRatio => width / height;
    public float referenceRatio => ReferenceSize.X / ReferenceSize.Y;

    public override void Rescale()
    {
        Match = Screen.Width / ReferenceSize.X < Screen.Height / ReferenceSize.Y ? 0 : 1;
        base.Rescale();
        RefreshScreenScale();
    }

    public void RefreshScreenScale() => (width, height) = (Node.Rect.SizeDelta.X, Node.Rect.SizeDelta.Y);
}
