using System.Numerics;

namespace Town.Engine;

public sealed partial class Node
{
    Vector3 _position, _angles, _scale = Vector3.One;
    Matrix4x4 _world = Matrix4x4.Identity;
    bool _stale = true;
    UiRect? _rect;

    /// <summary>Counts the changes of its place and size: whatever was computed from them is out of date when the number differs.</summary>
    public int PlaceVersion { get; private set; }

    /// <summary>Its rectangle. Asking for it makes a plain node part of the user interface.</summary>
    public UiRect Rect => _rect ??= new(this);

    public bool HasRect => _rect is not null;

    /// <summary>Relative to the parent's origin (for rectangles: the parent's pivot).</summary>
    public Vector3 LocalPosition
    {
        get => _rect is null ? _position : _rect.LocalPosition(_position.Z);
        set
        {
            if (_rect is not null) _rect.SetLocalPosition(value);
            if (_position == value && _rect is null) return;
            _position = value;
            Moved();
        }
    }

    /// <summary>Degrees from 0 to 360 about x, y and z. With cameras that look straight ahead, a turn about x or y narrows the picture and
    /// then shows its mirrored back.</summary>
    public Vector3 LocalAngles
    {
        get => _angles;
        set
        {
            var angles = new Vector3(Circle(value.X), Circle(value.Y), Circle(value.Z));
            if (_angles == angles) return;
            _angles = angles;
            Moved();
        }
    }

    public Quaternion LocalRotation
    {
        get => Turns.FromAngles(_angles);
        set => LocalAngles = Turns.ToAngles(value);
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            Moved();
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? LocalRotation : Parent.Rotation * LocalRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 Angles
    {
        get => Turns.ToAngles(Rotation);
        set => Rotation = Turns.FromAngles(value);
    }

    /// <summary>Its scale on the screen, with everything above it.</summary>
    public Vector3 WorldScale => Parent is null ? _scale : _scale * Parent.WorldScale;

    /// <summary>From its own coordinates to the world's.</summary>
    public Matrix4x4 World
    {
        get
        {
            if (!_stale) return _world;
            var local = Matrix4x4.CreateScale(_scale);
            if (_angles != Vector3.Zero) local *= Matrix4x4.CreateFromQuaternion(LocalRotation);
            local.Translation = LocalPosition;
            _world = Parent is null ? local : local * Parent.World;
            _stale = false;
            return _world;
        }
        private set
        {
            var local = Parent is not null && Matrix4x4.Invert(Parent.World, out var up) ? value * up : value;
            if (!Matrix4x4.Decompose(local, out var scale, out var rotation, out var position)) return;
            LocalPosition = position;
            LocalScale = scale;
            LocalRotation = rotation;
        }
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);

    public Vector3 ToLocal(Vector3 point) => Matrix4x4.Invert(World, out var back) ? Vector3.Transform(point, back) : point;

    /// <summary>Position 0, no turn, scale 1.</summary>
    public void ResetPlace()
    {
        LocalPosition = Vector3.Zero;
        LocalAngles = Vector3.Zero;
        LocalScale = Vector3.One;
    }

    internal void Moved()
    {
        PlaceVersion++;
        if (_stale) return; // then everything below is stale too
        MakeStale();
    }

    /// <summary>The size of its rectangle changed: children that hang on its edges move with it.</summary>
    internal void Resized()
    {
        PlaceVersion++;
        Layouts.Resized(this);
        MakeStale();
        foreach (var child in _children)
            if (child._rect is { Stretches: true }) child.Resized();
    }

    void MakeStale()
    {
        _stale = true;
        foreach (var child in _children)
            if (!child._stale)
            {
                child.PlaceVersion++;
                child.MakeStale();
            }
    }

    static float Circle(float degrees) => degrees is >= 0 and < 360 ? degrees : degrees - 360 * MathF.Floor(degrees / 360);
}

/// <summary>Euler angles in degrees to quaternions and back; the turn about z comes first, then x, then y.</summary>
static class Turns
{
    public static Quaternion FromAngles(Vector3 angles)
    {
        var radians = angles * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    public static Vector3 ToAngles(Quaternion turn)
    {
        var m = Matrix4x4.CreateFromQuaternion(turn);
        float sine = Math.Clamp(-m.M32, -1, 1);
        var angles = MathF.Abs(sine) > 0.99999f
            ? new Vector3(MathF.Asin(sine), MathF.Atan2(-m.M13, m.M11), 0)
            : new Vector3(MathF.Asin(sine), MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22));
        return angles * (180 / MathF.PI);
    }
}
