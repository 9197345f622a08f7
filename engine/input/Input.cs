using System.Numerics;

namespace Town.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger, or the mouse while its button is down. Pixels from the lower left.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Movement);

/// <summary>What the player's fingers, mouse and keys did since the last frame. The window feeds it, or a scripted player.</summary>
public static class Input
{
    /// <summary>A finger or the mouse, with the events that are still to be passed on.</summary>
    sealed class Hand
    {
        public readonly Queue<(TouchPhase Phase, Vector2 At)> Events = new();
        public readonly List<Vector2> Passed = [];
        public Vector2 Position;
        public Touch? Last;
    }

    static readonly Hand[] Hands = [new(), new()];
    static readonly List<Touch> Now = [];
    static bool _escape, _tools;
    static float _wheel;

    public static IReadOnlyList<Touch> Touches => Now;

    /// <summary>Where the pointer is, pressed or not.</summary>
    public static Vector2 Position => Hands[0].Position;

    /// <summary>Where the pointer has passed since the last frame, on its way to <see cref="Position"/>.</summary>
    public static IReadOnlyList<Vector2> Passed => Hands[0].Passed;

    /// <summary>Whether the key for going back was pressed in this frame.</summary>
    public static bool Escape { get; private set; }

    /// <summary>Whether the key for the developers' tools was pressed in this frame.</summary>
    public static bool Tools { get; private set; }

    /// <summary>Notches of the wheel in this frame; up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>For how many seconds nobody has touched the window, even if the machine has slept meanwhile.</summary>
    public static double Idle { get; internal set; }

    /// <param name="finger">0 is the mouse or the first finger, 1 the second one.</param>
    public static void Feed(TouchPhase phase, Vector2 at, int finger = 0) => Hands[finger].Events.Enqueue((phase, at));

    public static void FeedEscape() => _escape = true;

    public static void FeedTools() => _tools = true;

    public static void FeedWheel(float notches) => _wheel += notches;

    // ---- blocking taps

    sealed class Blocker : IDisposable
    {
        public void Dispose()
        {
            if (Blockers.Remove(this) && !IsBlocked) Unblocked?.Invoke();
        }
    }

    static readonly HashSet<Blocker> Blockers = [];

    /// <summary>Whether taps on windows are ignored, as while a scene plays.</summary>
    public static bool IsBlocked => Blockers.Count > 0;

    /// <summary>Taps count again, as nobody blocks them any more.</summary>
    public static event Action? Unblocked;

    /// <summary>Ignores taps until the caller disposes of the result.</summary>
    public static IDisposable Block()
    {
        Blocker blocker = new();
        Blockers.Add(blocker);
        return blocker;
    }

    /// <summary>Begins or ends a block that the caller keeps, where both happen in different places.</summary>
    public static void Block(ref IDisposable? block, bool isOn)
    {
        var before = block;
        block = isOn ? Block() : null;
        before?.Dispose();
    }

    /// <summary>Ends all blocks, because what needed them was interrupted: taps count at once.</summary>
    public static void UnblockAll()
    {
        if (!IsBlocked) return;
        Blockers.Clear();
        Unblocked?.Invoke();
    }

    /// <summary>Forgets everything that is pressed, blocked or on its way.</summary>
    internal static void Clear()
    {
        Blockers.Clear();
        for (int i = 0; i < Hands.Length; i++) Hands[i] = new();
        Now.Clear();
        Escape = false;
        Tools = false;
        Wheel = 0;
        Idle = 0;
        _escape = false;
        _tools = false;
        _wheel = 0;
        PointerEvents.Clear();
    }

    internal static void Step()
    {
        Escape = _escape;
        Tools = _tools;
        Wheel = _wheel;
        _escape = false;
        _tools = false;
        _wheel = 0;
        Now.Clear();
        for (int i = 0; i < Hands.Length; i++)
            if (Step(Hands[i], i) is { } touch) Now.Add(touch);
        PointerEvents.Step();
    }

    /// <summary>One press or release a frame at most: a quick tap between two frames must still be seen as both.</summary>
    static Touch? Step(Hand hand, int id)
    {
        const float STRIDE = 40; // pixels of a screen 1080 high: less than anything that a finger is drawn across
        Vector2 before = hand.Position, last = before;
        TouchPhase? phase = null;
        hand.Passed.Clear();
        while (hand.Events.TryPeek(out var next) && phase is null or TouchPhase.Moved && (phase is null || next.Phase == TouchPhase.Moved))
        {
            hand.Events.Dequeue();
            if (phase is not null && Vector2.Distance(last, hand.Position) >= STRIDE * Screen.Scale) hand.Passed.Add(last = hand.Position);
            hand.Position = next.At;
            phase = next.Phase;
        }
        bool pressed = phase is TouchPhase.Began || hand.Last is { Phase: not (TouchPhase.Ended or TouchPhase.Cancelled) };
        return hand.Last = pressed ? new Touch(id, phase ?? TouchPhase.Stationary, hand.Position,
            phase is TouchPhase.Began ? Vector2.Zero : hand.Position - before) : null;
    }
}
