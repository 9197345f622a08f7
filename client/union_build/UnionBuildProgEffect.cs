using System.Collections;

namespace Town;

/// <summary>The glow on the bar after something was given: over the part that is filling up, with sparks at its top.</summary>
public sealed class UnionBuildProgEffect : Component
{
    const float FADES = 0.6f;

    public AlphaGroup render;
    public Particles effect1;

    Routine? _routine;
    bool _isPlaying;

    /// <param name="minY">Where the glow begins, as a share of the bar's height.</param>
    public void SetRange(float minY, float maxY, float time)
    {
        (Node.Rect.AnchorMin, Node.Rect.AnchorMax) =
            (Node.Rect.AnchorMin with { Y = minY }, Node.Rect.AnchorMax with { Y = Math.Max(minY, maxY) });
        Node.SetActive(true);
        Tweens.Kill(render);
        render.Alpha = 1;
        if (!effect1.IsPlaying) effect1.Play();
        _isPlaying = true;
        _routine?.Stop();
        _routine = StartRoutine(Fade(time));
    }

    IEnumerator Fade(float time)
    {
        yield return Wait.Seconds(time);
        _isPlaying = false;
        effect1.Stop();
        render.Fade(0, FADES);
        yield return Wait.Seconds(FADES);
        Hide();
    }

    /// <summary>Whether the glow is shown and not fading yet.</summary>
    public bool IsPlaying() => _isPlaying;

    public void Hide() => Node.SetActive(false);

    protected override void OnDisabled()
    {
        _routine?.Stop();
        _routine = null;
        _isPlaying = false;
    }
}
