/*
 * Turns the vertex arrays into one Skia mesh and draws it in the node's own coordinates. Reading
 * Bounds builds the mesh and its flat area if there is none; Draw only uses what is there, so
 * Bounds must be read first. Redraw drops the mesh, and the next reading of Bounds builds it from
 * the current arrays.
 */
using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>Triangles with colours: placement grids, water, light.</summary>
public sealed class MeshRenderer : Renderer
{
    public Vector3[] Vertices = [];

    /// <summary>One for each corner; empty means white.</summary>
    public Color[] Colors = [];
    public int[] Triangles = [];

    SKVertices? _shape;
    SKRect _area;

    /// <summary>To be called after the arrays have changed.</summary>
    public void Redraw()
    {
        _shape?.Dispose();
        _shape = null;
        Changed();
    }

    protected internal override SKRect? Bounds
    {
        get
        {
            Build();
            return Node.World.ToFlat().MapRect(_area);
        }
    }

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        if (_shape is null) return;
        GoTo(canvas, Node);
        Upright(canvas, 0); // effects count down from the top
        // The area is given with y down: a top of 1 and a bottom of 3 become -3 and -1.
        using var brush = Effects.Begin(canvas, Material, Color.White, new(_area.Left, -_area.Bottom, _area.Right, -_area.Top));
        Upright(brush.Canvas, 0);
        // Dst keeps the corners' colours instead of the paint's.
        brush.Canvas.DrawVertices(_shape, SKBlendMode.Dst, brush.Paint);
        Upright(brush.Canvas, 0);
    }

    protected override void OnDestroyed() => _shape?.Dispose();

    void Build()
    {
        if (_shape is not null) return;
        _area = SKRect.Empty;
        // Without triangles the shape stays null, so Draw shows nothing.
        if (Triangles.Length == 0) return;
        var corners = new SKPoint[Vertices.Length];
        var colors = new SKColor[Vertices.Length];
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (int i = 0; i < corners.Length; i++)
        {
            (min, max) = (Vector3.Min(min, Vertices[i]), Vector3.Max(max, Vertices[i]));
            corners[i] = new(Vertices[i].X, Vertices[i].Y);
            colors[i] = i < Colors.Length ? Colors[i].ToSkiaBytes() : SKColors.White;
        }
        // Depth is left out, and corners that no triangle uses count too.
        _area = new(min.X, min.Y, max.X, max.Y);
        _shape = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, null, colors,
            Array.ConvertAll(Triangles, static corner => (ushort)corner));
    }
}
