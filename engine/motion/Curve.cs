using System.Globalization;

namespace Town.Engine;

/// <summary>A keyframe of a curve: its tangents are slopes on the way in and out.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>An animation curve: smooth pieces, which are cubic splines, between keys. Before the first and
/// after the last key it stays flat.</summary>
public sealed record Curve(params CurveKey[] Keys)
{
    /// <summary>From 0 to 1 with flat ends.</summary>
    public static readonly Curve Smooth = new(new CurveKey(0, 0), new CurveKey(1, 1));

    /// <summary>Reads keys with commas between them: time, value and, unless it is flat there, the slopes on the way in and out.</summary>
    public static Curve Parse(string text) => new([.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static key =>
        key.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(static number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray() switch
                {
                    [var time, var value] => new CurveKey(time, value),
                    [var time, var value, var slopeIn, var slopeOut] => new CurveKey(time, value, slopeIn, slopeOut),
                    _ => throw new FormatException($"\"{key}\" isn't a key of a curve; write time, value and perhaps both slopes"),
                })]);

    public float EndTime => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public float At(float time)
    {
        if (Keys.Length == 0) return 0;
        if (time <= Keys[0].Time) return Keys[0].Value;
        for (int i = 1; i < Keys.Length; i++)
        {
            var a = Keys[i - 1];
            var b = Keys[i];
            if (time > b.Time) continue;
            float span = b.Time - a.Time, t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
            return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out + (3 * t2 - 2 * t3) * b.Value
                + (t3 - t2) * span * b.In;
        }
        return Keys[^1].Value;
    }
}
