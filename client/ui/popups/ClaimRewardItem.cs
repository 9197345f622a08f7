namespace Town;

/// <summary>A reward that jumps into its place, and later to its counter.</summary>
public sealed class ClaimRewardItem : Component
{
    const float FLIGHT = 0.3f, SMALL = 0.6f;

    public Image icon;
    public Text lbl_num;

    AlphaGroup widget => Node.GetOrAdd<AlphaGroup>();

    /// <param name="offset">From the middle of the target; it also starts that far from the middle of its own parent.</param>
    public void PlayShow(Node target, Vector2 offset)
    {
        Stop();
        Node.LocalPosition = new(offset, 0);
        Node.LocalScale = new(SMALL);
        var (min, max) = target.Rect.Area;
        Fly(target.ToWorld(new((min + max) / 2 + offset, 0)), SMALL, 1, Ease.Linear);
    }

    /// <summary>Flies to its counter, and fades only when it arrives.</summary>
    public void PlayOut(Vector3 target)
    {
        Stop();
        Fly(target, 1, 0, Ease.InExpo);
    }

    void Fly(Vector3 to, float alpha, float endAlpha, Ease fade)
    {
        Node.DOMoveParabola(to, FLIGHT);
        Node.Scale(1, FLIGHT).SetEase(Ease.Linear);
        widget.Alpha = alpha;
        widget.Fade(endAlpha, FLIGHT).SetEase(fade);
    }

    void Stop()
    {
        Tweens.Kill(Node);
        Tweens.Kill(widget);
    }
}
