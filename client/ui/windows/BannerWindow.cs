using System.Collections;

namespace Town;

/// <summary>
/// A toast: drops in from the upper edge, stays a moment and goes by itself. The game goes on behind it. It makes way for windows, and
/// while the player is placing something, and comes back afterwards, as it hasn't been read yet.
/// </summary>
public abstract class BannerWindow : LayoutBase
{
    const float TIME = 0.3f, ABOVE = 300, GLANCE = 3;

    /// <summary>For this many seconds, taps on it are still meant for what it covers, and go there.</summary>
    const float UNSEEN = 0.7f;

    public Node bg;

    /// <summary>Called once, however it ends.</summary>
    Action? _gone;
    float? _rest;

    protected void Drop(Action? gone)
    {
        _gone = gone;
        _rest ??= bg.Rect.AnchoredPosition.Y;
        StopAllRoutines();
        StartRoutine(Play());
    }

    static bool IsInTheWay =>
        GUIManager.Instance.IsWindowOpen || MapCameraController.instance is { InputStatus: not MapInputStatus.Normal };

    IEnumerator Play()
    {
        var shown = bg.Rect.AnchoredPosition with { Y = _rest!.Value };
        var above = shown with { Y = shown.Y + ABOVE };
        bg.Rect.AnchoredPosition = above;
        var whole = bg.GetOrAdd<AlphaGroup>();
        for (float read = 0; read < GLANCE;)
        {
            // It would land on good news that is being read. News that comes later keeps clear of it.
            while (IsInTheWay || GUIManager.Instance.HUDController is { IsTelling: true }) yield return null;
            double seenFrom = Clock.Time + UNSEEN;
            whole.Hits = false;
            yield return bg.AnchorMove(shown, TIME).SetEase(Ease.OutBack).Task;
            for (read = 0; read < GLANCE && !IsInTheWay; read += Clock.Delta)
            {
                whole.Hits = Clock.Time >= seenFrom;
                yield return null;
            }
            yield return bg.AnchorMove(above, TIME).SetEase(Ease.InQuad).Task;
        }
        Hide();
    }

    /// <summary>A story or a new map may have closed it before its time.</summary>
    public override void OnHide()
    {
        StopAllRoutines();
        Tweens.Kill(bg);
        var gone = _gone;
        _gone = null;
        gone?.Invoke();
    }
}
