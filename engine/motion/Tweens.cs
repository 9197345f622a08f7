/*
 * Keeps the list of running tweens and moves them on with each call of Run. The makers build a
 * Tween or Sequence and pass it to Add, so it runs without being started. Run advances the tweens
 * that stand on their own, then removes those that have ended or now belong to a sequence. Until
 * then such tweens stay in the list, which is why the other methods check for them.
 */
using System.Numerics;

namespace Town.Engine;

/// <summary>All running tweens, and the ways to make one from values. What moves nodes and colours stands in <see cref="TweenMoves"/>.</summary>
public static class Tweens
{
    static readonly List<Tween> Running = [];

    /// <summary>
    /// The start is read from get when the tween begins to move, after its delay, while the end is
    /// fixed here.
    /// </summary>
    public static Tween Value(EngineObject? target, float duration, Func<float> get, Action<float> set, float to) => Make(target, duration, get, set, to, float.Lerp);

    /// <summary>
    /// The blend isn't clamped, so an ease such as OutBack can carry the value past its end for a
    /// while.
    /// </summary>
    public static Tween Value(EngineObject? target, float duration, Func<Vector2> get, Action<Vector2> set, Vector2 to) => Make(target, duration, get, set, to, static (a, b, t) => a + (b - a) * t);

    public static Tween Value(EngineObject? target, float duration, Func<Vector3> get, Action<Vector3> set, Vector3 to) => Make(target, duration, get, set, to, static (a, b, t) => a + (b - a) * t);

    public static Tween Value(EngineObject? target, float duration, Func<Vector4> get, Action<Vector4> set, Vector4 to) => Make(target, duration, get, set, to, static (a, b, t) => a + (b - a) * t);

    public static Tween Value(EngineObject? target, float duration, Func<Color> get, Action<Color> set, Color to) => Make(target, duration, get, set, to, Color.Lerp);

    /// <summary>Whole steps: counters that run up.</summary>
    public static Tween Value(EngineObject? target, float duration, Func<long> get, Action<long> set, long to) => Make(target, duration, get, set, to, static (a, b, t) => a + (long)Math.Round((b - a) * (double)t));

    /// <summary>Any motion as a function of the eased progress.</summary>
    public static Tween Progress(EngineObject? target, float duration, Action<float> apply, Action? begin = null) => Add(new Tween(target, duration, begin, apply));

    public static Sequence Sequence(EngineObject? target = null) => Add(new Sequence(target));

    /// <summary>With 0 seconds it runs after the present work, still in this frame or in the next.</summary>
    public static Tween Call(EngineObject? target, float seconds, Action call) => Progress(target, 0, static _ => { }).SetDelay(seconds).OnComplete(call);

    /// <summary>
    /// A tween still in its delay counts as playing; a paused one doesn't.
    /// </summary>
    public static bool IsTweening(EngineObject target) => Running.Exists(tween => tween.IsPlaying && tween.Target == target && !tween.IsInSequence);

    /// <summary>
    /// Gives a new list, so callers may end tweens or start others while they go through it.
    /// </summary>
    public static List<Tween> Of(EngineObject target) => Running.FindAll(tween => tween.IsAlive && tween.Target == target);

    /// <summary>Ends what runs on exactly this target, not on its children or other components.</summary>
    public static void Kill(EngineObject? target, bool complete = false)
    {
        // Without this, null would match the tweens that have no target and end them.
        if (target is null) return;
        foreach (var tween in Of(target)) tween.Kill(complete);
    }

    public static void CompleteAll()
    {
        // The copy leaves out tweens that callbacks start meanwhile. Paused ones are completed
        // too, and endless ones go to the end of their present pass.
        foreach (var tween in Running.ToArray()) tween.Kill(complete: true);
    }

    /// <summary>Ends everything without a word: the game starts anew.</summary>
    public static void Clear()
    {
        // Silent ending skips OnEnd but still finishes Task, so code that awaits it may go on.
        foreach (var tween in Running.ToArray()) tween.End(silently: true);
        Running.Clear();
    }

    /// <summary>
    /// Returns the tween in its own type, so that a Sequence can be chained on. Tween.Restart also
    /// comes here to bring back a tween that has ended.
    /// </summary>
    internal static T Add<T>(T tween) where T : Tween
    {
        Running.Add(tween);
        return tween;
    }

    internal static void Forget(EngineObject target)
    {
        // Only marks tweens as ended and leaves their removal to Run, whose indexes would shift if
        // this happened in the middle of its loop.
        for (int i = 0; i < Running.Count; i++)
            if (Running[i].Target == target) Running[i].End(silently: true);
    }

    internal static void Run(float seconds)
    {
        // The end is fixed beforehand, so tweens added by a callback first move in the next Run.
        // Count is checked as well because a callback may call Clear and empty the list.
        for (int i = 0, end = Running.Count; i < end && i < Running.Count; i++)
        {
            var tween = Running[i];
            if (tween.IsInSequence || !tween.IsAlive) continue;
            // A failing callback ends only its own tween; the others still move in this frame.
            try { tween.Run(seconds); }
            catch (Exception failure)
            {
                Log.Error($"tween of {tween.Target}", failure);
                tween.End(silently: true);
            }
        }
        Running.RemoveAll(static tween => !tween.IsAlive || tween.IsInSequence);
    }

    static Tween Make<T>(EngineObject? target, float duration, Func<T> get, Action<T> set, T to, Func<T, T, float, T> between)
    {
        // Both closures share this variable: the first fills it when the tween begins, the second
        // blends from it at each step.
        T from = default!;
        return Add(new Tween(target, duration, () => from = get(), t => set(between(from, to, t))));
    }
}
