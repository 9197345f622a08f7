using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Draws the frame: every camera in its order, and for each the renderers it sees, in theirs.</summary>
public static class Drawing
{
    static readonly List<Renderer> Renderers = [];
    static (int, int) _sorted;

    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.None);

    /// <summary>Counts every change of what is shown, and every change of the order it is shown in.</summary>
    internal static int Version { get; set; }

    internal static int OrderVersion { get; set; }

    /// <summary>The graphics card, once a window has found one.</summary>
    public static GRContext? Gpu { get; internal set; }

    internal static void Add(Renderer renderer)
    {
        Renderers.Add(renderer);
        OrderVersion++;
    }

    internal static void Remove(Renderer renderer)
    {
        Renderers.Remove(renderer);
        OrderVersion++;
    }

    /// <summary>A place to draw pictures that are kept, on the graphics card where there is one. Dispose the old snapshot before you draw on it again.</summary>
    public static SKSurface MakeSurface(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        return (Gpu is null ? SKSurface.Create(info) : SKSurface.Create(Gpu, true, info)) ?? throw new InvalidOperationException($"no room for a surface of {width} x {height}");
    }

    /// <summary>Draws all cameras on a canvas as large as the <see cref="Screen"/>.</summary>
    public static void Frame(SKCanvas canvas)
    {
        foreach (var camera in Camera.All.ToArray()) Draw(canvas, camera);
    }

    internal static void Draw(SKCanvas canvas, Camera camera)
    {
        Sort();
        if (camera.Background.A > 0) canvas.DrawColor(camera.Background.ToSkia());
        if (camera.Mask == Layers.Nothing) return;
        var view = camera.View;
        int start = canvas.Save();
        var toScreen = camera.ToCanvas;
        canvas.Concat(in toScreen);
        foreach (var renderer in Renderers)
        {
            if ((camera.Mask & 1 << renderer.Node.Layer) == 0 || renderer.Bounds is { } bounds && !view.IntersectsWithInclusive(bounds)) continue;
            int state = canvas.Save();
            try { renderer.Draw(canvas, camera); }
            catch (Exception failure) { Log.Error($"drawing {renderer.Node.Path}", failure); }
            canvas.RestoreToCount(state);
        }
        canvas.RestoreToCount(start);
    }

    /// <summary>Everything that can be drawn, from back to front.</summary>
    internal static IReadOnlyList<Renderer> InOrder
    {
        get
        {
            Sort();
            return Renderers;
        }
    }

    static void Sort()
    {
        if (_sorted == (OrderVersion, Scene.OrderVersion)) return;
        _sorted = (OrderVersion, Scene.OrderVersion);
        Renderers.Sort(static (a, b) =>
            a == b ? 0 :
            a.SortingLayer != b.SortingLayer ? a.SortingLayer.CompareTo(b.SortingLayer) :
            a.Order != b.Order ? a.Order.CompareTo(b.Order) :
            a.Node.Position.Z != b.Node.Position.Z ? b.Node.Position.Z.CompareTo(a.Node.Position.Z) :
            Scene.ComesBefore(a.Node, b.Node) ? -1 : 1);
    }
}

public static class SkiaForms
{
    public static SKColorF ToSkia(this Color color) => new(color.R, color.G, color.B, color.A);

    public static SKColor ToSkiaBytes(this Color color) => (SKColor)color.ToSkia();

    /// <summary>As seen straight from the front: depth is gone, a turn about x or y narrows.</summary>
    public static SKMatrix ToFlat(this in Matrix4x4 m) => new(m.M11, m.M21, m.M41, m.M12, m.M22, m.M42, 0, 0, 1);
}
