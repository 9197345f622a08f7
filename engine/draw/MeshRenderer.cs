using System.Numerics;

namespace Town.Engine;

/// <summary>Triangles with colours: placement grids, water, light.</summary>
public sealed class MeshRenderer : Renderer
{
    public Vector3[] Vertices = [];
    public Color[] Colors = [];
    public int[] Triangles = [];

    /// <summary>Say so after the arrays changed.</summary>
    public void Redraw() => Changed();
}
