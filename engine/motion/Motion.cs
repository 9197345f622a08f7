using System.Numerics;

namespace Town.Engine;

/// <summary>
/// A tween that a template brings along: a chest that nods, a tip that grows. It starts whenever its node appears, or waits for code.
/// <code>&lt;Motion what="scale" to="1.1" duration="0.6" loops="-1" swings="yes" ease="InOutSine"/></code>
/// </summary>
public sealed class Motion : Component
{
    /// <summary>Any name that clips know: position, angle, scale, alpha, color, Image.FillAmount …</summary>
    public string What = "scale";

    /// <summary>Where it begins and ends, or by how much it changes. What isn't given is the value that the template has.</summary>
    public float[] From = [], To = [], By = [];

    public float Duration = 1, Delay;
    public Ease Ease;

    /// <summary>-1 is endless.</summary>
    public int Loops = 1;

    /// <summary>Whether every second pass goes back.</summary>
    public bool Swings;

    /// <summary>Whether it waits for code to start it.</summary>
    public bool Waits;

    Tween? _tween;

    public void Play() => Tween.Play();

    public void PlayBackwards() => Tween.Play(backwards: true);

    public void Pause() => Tween.Pause();

    public void Restart() => Tween.Restart();

    protected override void OnEnabled()
    {
        if (!Waits) Restart();
    }

    protected override void OnDisabled() => _tween?.Pause();

    Tween Tween => _tween ??= Make();

    Tween Make()
    {
        var property = Property.Find(Node, What);
        if (property is null) Log.Warning($"{Node.Path} has no {What} that can be animated");
        Vector4 from = default, to = default;
        var tween = Tweens.Progress(this, Duration, t => property?.Value = Vector4.Lerp(from, to, t), () =>
        {
            if (property is null) return;
            from = property.With(From);
            to = property.With(To);
            for (int i = 0; i < By.Length; i++) to[i] = from[i] + By[i];
        });
        tween.SetDelay(Delay).SetEase(Ease).SetLoops(Loops, Swings ? LoopKind.BackAndForth : LoopKind.Restart).Pause();
        return tween;
    }
}
