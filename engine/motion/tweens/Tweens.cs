using System.Numerics;

namespace Town.Engine;

/// <summary>All running tweens, and the ways to make one from values. Those that move nodes and colours are in
/// <see cref="TweenMoves"/>.</summary>
public static class Tweens
{
    static readonly List<Tween> Running = [];

    public static Tween Value(EngineObject? target, float duration, Func<float> get, Action<float> set, float to) =>
        Make(target, duration, get, set, to, float.Lerp);

    public static Tween Value(EngineObject? target, float duration, Func<Vector2> get, Action<Vector2> set, Vector2 to) =>
        Make(target, duration, get, set, to, static (a, b, t) => a + (b - a) * t);

    public static Tween Value(EngineObject? target, float duration, Func<Vector3> get, Action<Vector3> set, Vector3 to) =>
        Make(target, duration, get, set, to, static (a, b, t) => a + (b - a) * t);

    public static Tween Value(EngineObject? target, float duration, Func<Color> get, Action<Color> set, Color to) =>
        Make(target, duration, get, set, to, Color.Lerp);

    /// <summary>In whole steps, for counters that run up.</summary>
    public static Tween Value(EngineObject? target, float duration, Func<long> get, Action<long> set, long to) =>
        Make(target, duration, get, set, to, static (a, b, t) => a + (long)Math.Round((b - a) * (double)t));

    /// <summary>Any motion as a function of the eased progress.</summary>
    public static Tween Progress(EngineObject? target, float duration, Action<float> apply, Action? begin = null) =>
        Add(new Tween(target, duration, begin, apply));

    /// <summary>A time line to fill. It starts by itself; an empty one ends at once.</summary>
    public static Sequence Sequence(EngineObject? target = null) => Add(new Sequence(target));

    /// <summary>Calls something later. With 0 seconds it runs after the current work, in this frame or the next.</summary>
    public static Tween Call(EngineObject? target, float seconds, Action call) =>
        Progress(target, 0, static _ => { }).SetDelay(seconds).OnComplete(call);

    public static bool IsTweening(EngineObject target) => Running.Exists(tween => tween.IsPlaying && Belongs(tween, target));

    /// <summary>The tweens on exactly this target, not on its children or other components, and not those inside a sequence.</summary>
    public static List<Tween> Of(EngineObject? target) =>
        target is null ? [] : Running.FindAll(tween => tween.IsAlive && Belongs(tween, target));

    public static void Kill(EngineObject? target, bool complete = false)
    {
        foreach (var tween in Of(target)) tween.Kill(complete);
    }

    /// <summary>Everything that has an end jumps there, with its callbacks. Endless ones go on.</summary>
    public static void CompleteAll()
    {
        foreach (var tween in Running.ToArray())
            if (tween.Owner is null && !double.IsInfinity(tween.Total)) tween.Kill(complete: true);
    }

    /// <summary>Ends all tweens, or only those without a target, and calls nobody back: the game restarts.</summary>
    public static void Clear(bool ownedToo = true)
    {
        foreach (var tween in Running.ToArray())
            if (ownedToo || tween.Target is null) tween.End(silently: true);
    }

    internal static T Add<T>(T tween) where T : Tween
    {
        Running.Add(tween);
        return tween;
    }

    internal static void Resume(Tween tween)
    {
        if (!Running.Contains(tween)) Running.Add(tween);
    }

    internal static void Run(float seconds)
    {
        for (int i = 0, end = Running.Count; i < end; i++) // those that callbacks add begin in the next frame
            if (Running[i] is { Owner: null } tween) tween.Run(tween.UsesRealTime ? Clock.RealDelta : seconds);
        Running.RemoveAll(static tween => !tween.IsAlive || tween.Owner is not null);
    }

    static bool Belongs(Tween tween, EngineObject target) => tween.Target == target && tween.Owner is null;

    static Tween Make<T>(EngineObject? target, float duration, Func<T> get, Action<T> set, T to, Func<T, T, float, T> between)
    {
        T from = default!;
        return Add(new Tween(target, duration, () => from = get(), t => set(between(from, to, t))));
    }
}
