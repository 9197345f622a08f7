using System.Numerics;

namespace Town.Engine;

/// <summary>
/// An animation clip: an authored motion of a node and of what lies below it. <see cref="ClipReader"/> reads it from text; code
/// builds one with tracks and events.
/// </summary>
public sealed class Clip : EngineObject
{
    /// <summary>Seconds.</summary>
    public float Length { get; init; }

    public bool Loops { get; init; }

    public Track[] Tracks { get; init; } = [];

    /// <summary>By time.</summary>
    public ClipEvent[] Events { get; init; } = [];

    /// <summary>The point of the clip that is shown when it has played for some seconds.</summary>
    internal float PointAt(double time) => Length <= 0 ? 0 : Loops ? (float)(time % Length) : (float)Math.Clamp(time, 0, Length);
}

/// <summary>An animation event: calls the methods of that name on the node that plays the clip.</summary>
public sealed record ClipEvent(float At, string Method);

/// <summary>An animation track, for one thing that changes: which node (a path below the playing one), what of it (see
/// <see cref="Property"/>), and its values at certain times.</summary>
public sealed record Track(string Node, string What)
{
    public float[] Times { get; init; } = [];

    /// <summary>One for each time. Where a number is NaN, the node keeps its own.</summary>
    public Vector4[] Values { get; init; } = [];

    /// <summary>For "sprite": one picture for each time.</summary>
    public Sprite?[] Frames { get; init; } = [];

    /// <summary>How it goes from one value to the next; null jumps.</summary>
    public Ease? Ease { get; init; } = Engine.Ease.Linear;

    /// <summary>The last key that has begun.</summary>
    public int KeyAt(float time)
    {
        int key = Times.Length - 1;
        while (key > 0 && Times[key] > time + 1e-5f) key--;
        return key;
    }

    public Vector4 ValueAt(float time)
    {
        int key = KeyAt(time);
        if (Ease is not { } ease || key == Times.Length - 1 || time <= Times[key]) return Values[key];
        return Vector4.Lerp(Values[key], Values[key + 1], Eases.Of(ease, (time - Times[key]) / (Times[key + 1] - Times[key])));
    }
}
