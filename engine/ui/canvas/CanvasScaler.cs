using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Makes a root canvas as large as what its camera sees, however the window is shaped. The reference size follows the window's
/// width, its height or something in between; the rest of the window adds room.
/// </summary>
public class CanvasScaler : Component
{
    public static readonly Vector2 DefaultReference = new(1920, 1080);

    public Vector2 ReferenceSize = DefaultReference;

    /// <summary>0 follows the width, 1 the height.</summary>
    public float Match = 1;

    /// <summary>Runs at the start and whenever the window changes its size.</summary>
    public virtual void Rescale()
    {
        float across = Screen.Width / ReferenceSize.X, up = Screen.Height / ReferenceSize.Y;
        float pixels = MathF.Pow(2, float.Lerp(MathF.Log2(across), MathF.Log2(up), Match));
        var camera = Node.Get<Canvas>()?.Camera;
        Node.Rect.SizeDelta = new Vector2(Screen.Width, Screen.Height) / pixels;
        Node.LocalScale = new(pixels * (camera?.UnitsPerPixel ?? 10.8f / Screen.Height));
    }

    protected override void OnEnabled()
    {
        Screen.Changed += Rescale;
        Rescale();
    }

    protected override void OnDisabled() => Screen.Changed -= Rescale;
}
