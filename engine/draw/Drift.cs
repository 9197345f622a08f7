using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Shows everything below a node a little beside its place. The things themselves stand still, so the picture that is kept of them
/// can drift without being repainted. Add it before the things.
/// </summary>
public sealed class Drift : Component
{
    /// <summary>World units.</summary>
    public Vector2 Offset;
}
