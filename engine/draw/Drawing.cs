using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Draws the frame: every camera in its order, and for each the renderers it sees, in theirs.</summary>
public static class Drawing
{
    /// <summary>Scales pictures smoothly. Much smaller ones are drawn from smaller copies: nothing flickers when the map moves.</summary>
    public static SKSamplingOptions Smooth => new(SKFilterMode.Linear, IsSoftware ? SKMipmapMode.Nearest : SKMipmapMode.Linear);

    internal static readonly RenderQueue Queue = new();

    /// <summary>The graphics card, once a window has found one.</summary>
    public static GRContext? Gpu { get; internal set; }

    /// <summary>Whether the processor stands in for the graphics card. Mixing two small copies for every pixel would then take a fifth of
    /// its time, and memory is scarce.</summary>
    internal static bool IsSoftware { get; set; }

    /// <summary>Everything that can be drawn, from back to front.</summary>
    internal static IReadOnlyList<Renderer> InOrder
    {
        get
        {
            Queue.Sort();
            return Queue.Items;
        }
    }

    /// <summary>Makes a surface for pictures that are kept, on the graphics card where there is one.
    /// Dispose of its old snapshot before you draw on it again.</summary>
    public static SKSurface MakeSurface(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        return (Gpu is null ? SKSurface.Create(info) : SKSurface.Create(Gpu, true, info))
            ?? throw new InvalidOperationException($"not enough memory for a surface of {width} x {height}");
    }

    /// <summary>Draws all cameras on a canvas as large as the <see cref="Screen"/>.</summary>
    public static void Frame(SKCanvas canvas)
    {
        canvas.Clear(SKColors.Black);
        var cameras = Camera.InOrder;
        int next = Curtain is { } curtain ? DrawFrom(curtain, canvas, cameras) : World.Draw(canvas, cameras);
        for (; next < cameras.Count; next++) Draw(canvas, cameras[next]);
        ScreenLabel.Draw(canvas);
    }

    /// <summary>The foremost canvas that hides the whole screen: what lies behind it needn't be painted.</summary>
    static Canvas? Curtain
    {
        get
        {
            foreach (var canvas in Queue.Canvases)
                if (canvas.HidesTheScreen) return canvas;
            return null;
        }
    }

    /// <summary>Draws the canvas that hides the screen, and all its camera shows in front. Returns how many cameras are done.</summary>
    static int DrawFrom(Canvas curtain, SKCanvas canvas, IReadOnlyList<Camera> cameras)
    {
        int at = 0;
        while (cameras[at] != curtain.Camera) at++;
        Draw(canvas, cameras[at], InSight(cameras[at], cameras[at].View).SkipWhile(renderer => renderer != curtain));
        return at + 1;
    }

    /// <summary>What the first cameras see, most of which stands still.</summary>
    internal static KeptView World { get; } = new();

    internal static void Draw(SKCanvas canvas, Camera camera)
    {
        if (camera.Background.A > 0) canvas.DrawColor(camera.Background.ToSkia());
        Draw(canvas, camera, InSight(camera, camera.View));
    }

    /// <summary>What a camera shows of a part of the world, from back to front. What stands just outside is told to get ready.</summary>
    internal static IEnumerable<Renderer> InSight(Camera camera, SKRect view)
    {
        int mask = camera.Mask;
        if (mask == Layers.Nothing) yield break;
        Queue.Sort();
        SKRect around = SKRect.Inflate(view, view.Width / 4, view.Height / 4),
            further = SKRect.Inflate(view, view.Width / 2, view.Height / 2);
        foreach (var renderer in Queue.Items)
        {
            if ((mask & (1 << renderer.Node.Layer)) == 0 || !renderer.IsRunning) continue;
            if (renderer.Seen is not { } bounds || view.IntersectsWithInclusive(bounds)) yield return renderer;
            else if (further.IntersectsWithInclusive(bounds)) renderer.Expect(isClose: around.IntersectsWithInclusive(bounds));
        }
    }

    /// <summary>Removes pictures of the map from memory while no camera is near them, large ones also from the graphics card.
    /// They are read again before a camera arrives.</summary>
    public static void ForgetFar()
    {
        if (Gpu is null) return; // without a card, pictures are drawn from memory
        HashSet<Texture> near = [], far = [];
        foreach (var renderer in Queue.Items)
        {
            if (renderer is not SpriteRenderer { Texture: { } texture }) continue;
            int part = texture.Place is null && texture.IsLarge ? 4 : 2;
            bool isNear = Camera.InOrder.Any(camera => IsNear(camera, renderer, part));
            (isNear ? near : far).Add(texture);
        }
        far.ExceptWith(near);
        foreach (var texture in far) texture.Rest();
        Pages.DropEmpty();

        static bool IsNear(Camera camera, Renderer renderer, int part) =>
            (camera.Mask & (1 << renderer.Node.Layer)) != 0
            && (renderer.Seen is not { } bounds
                || SKRect.Inflate(camera.View, camera.View.Width / part, camera.View.Height / part).IntersectsWithInclusive(bounds));
    }

    internal static void Draw(SKCanvas canvas, Camera camera, IEnumerable<Renderer> renderers)
    {
        int start = canvas.Save();
        var toScreen = camera.ToCanvas;
        canvas.Concat(in toScreen);
        foreach (var renderer in renderers)
        {
            int state = canvas.Save();
            if (renderer.Drift is { } drift) canvas.Translate(drift.Offset.X, drift.Offset.Y);
            try { renderer.Draw(canvas, camera); }
            catch (Exception failure) { Log.Error($"drawing {renderer.Node.Path}", failure); }
            canvas.RestoreToCount(state);
        }
        canvas.RestoreToCount(start);
    }
}

public static class SkiaForms
{
    public static SKColorF ToSkia(this Color color) => new(color.R, color.G, color.B, color.A);

    public static SKColor ToSkiaBytes(this Color color) => (SKColor)color.ToSkia();

    /// <summary>As seen straight from the front: depth is gone, a turn about x or y narrows.</summary>
    public static SKMatrix ToFlat(this in Matrix4x4 m) => new(m.M11, m.M21, m.M41, m.M12, m.M22, m.M42, 0, 0, 1);
}
