using System.Numerics;

namespace Town.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger, or the mouse while its button is down. Pixels from the lower left.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Movement);

/// <summary>What the player's hands did since the last frame. The window feeds it, and so does a scripted player.</summary>
public static class Input
{
    static readonly Queue<(TouchPhase Phase, Vector2 At)> Events = new();
    static readonly List<Touch> Now = [];
    static bool _escape;
    static float _wheel;
    static Touch? _last;

    public static IReadOnlyList<Touch> Touches => Now;

    /// <summary>Where the pointer is, pressed or not.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>The key that goes back was pressed in this frame.</summary>
    public static bool Escape { get; private set; }

    /// <summary>Notches of the wheel in this frame; up is positive.</summary>
    public static float Wheel { get; private set; }

    public static void Feed(TouchPhase phase, Vector2 at) => Events.Enqueue((phase, at));

    public static void FeedEscape() => _escape = true;

    public static void FeedWheel(float notches) => _wheel += notches;

    /// <summary>One press or release a frame at most: a quick tap between two frames must still be seen as both.</summary>
    internal static void Step()
    {
        (Escape, _escape, Wheel, _wheel) = (_escape, false, _wheel, 0);
        Now.Clear();
        var before = _last?.Position ?? Position;
        TouchPhase? phase = null;
        while (Events.TryPeek(out var next) && phase is null or TouchPhase.Moved && (phase is null || next.Phase == TouchPhase.Moved))
        {
            Events.Dequeue();
            Position = next.At;
            phase = next.Phase;
        }
        bool pressed = phase is TouchPhase.Began || _last is { Phase: not (TouchPhase.Ended or TouchPhase.Cancelled) };
        _last = pressed ? new Touch(0, phase ?? TouchPhase.Stationary, Position, phase is TouchPhase.Began ? Vector2.Zero : Position - before) : null;
        if (_last is { } touch) Now.Add(touch);
        PointerEvents.Step();
    }
}
