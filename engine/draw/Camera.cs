using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>An orthographic camera: it looks straight ahead, without perspective. Places on the screen are
/// in pixels from the lower left.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> Running = [];

    /// <summary>Half the visible height in world units.</summary>
    public float Size = 5.4f;

    /// <summary>The layers it draws; 0 draws nothing.</summary>
    public int Mask = Layers.Everything;

    /// <summary>Cameras draw from low to high.</summary>
    public int DrawOrder;

    /// <summary>What the picture starts with; alpha 0 leaves what earlier cameras drew.</summary>
    public Color Background = Color.Clear;

    /// <summary>The map's camera, while there is one.</summary>
    public static Camera? Main { get; set; }

    /// <summary>The cameras that draw now, in their order.</summary>
    public static IEnumerable<Camera> All => InOrder;

    internal static IReadOnlyList<Camera> InOrder
    {
        get
        {
            for (int i = 1; i < Running.Count; i++)
                for (int at = i; at > 0 && Running[at].DrawOrder < Running[at - 1].DrawOrder; at--)
                    (Running[at], Running[at - 1]) = (Running[at - 1], Running[at]);
            return Running;
        }
    }

    /// <summary>What it sees, in world units (Top is the lower y).</summary>
    public SKRect View
    {
        get
        {
            var eye = Node.Position;
            float width = Size * Screen.Width / Screen.Height;
            return new(eye.X - width, eye.Y - Size, eye.X + width, eye.Y + Size);
        }
    }

    /// <summary>From world units to pixels from the upper left, as canvases count.</summary>
    internal SKMatrix ToCanvas
    {
        get
        {
            var eye = Node.Position;
            float scale = 1 / UnitsPerPixel;
            return new(scale, 0, Screen.Width / 2f - eye.X * scale, 0, -scale, Screen.Height / 2f + eye.Y * scale, 0, 0, 1);
        }
    }

    /// <summary>World units per pixel.</summary>
    public float UnitsPerPixel => 2 * Size / Screen.Height;

    public Vector3 ToScreen(Vector3 world)
    {
        var eye = Node.Position;
        return new((world.X - eye.X) / UnitsPerPixel + Screen.Width / 2f,
            (world.Y - eye.Y) / UnitsPerPixel + Screen.Height / 2f, world.Z - eye.Z);
    }

    /// <summary>The point of the world under a pixel, at a distance (z) in front of the camera.</summary>
    public Vector3 ToWorld(Vector3 screen)
    {
        var eye = Node.Position;
        return new(eye.X + (screen.X - Screen.Width / 2f) * UnitsPerPixel,
            eye.Y + (screen.Y - Screen.Height / 2f) * UnitsPerPixel, eye.Z + screen.Z);
    }

    /// <summary>The point of the plane z = 0 that lies under a pixel.</summary>
    public Vector3 ToGround(Vector2 screen) => ToWorld(new(screen, 0)) with { Z = 0 };

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    protected override void OnDestroyed()
    {
        if (Main == this) Main = null;
    }
}
