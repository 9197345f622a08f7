/*
 * Plays a short entrance: the actor slides aside while three bubbles grow one after another. Rest
 * puts all parts back on showing and on hiding, so that each opening starts from the same pose.
 */
namespace Town;

/// <summary>Somebody steps before the curtain and explains the booth.</summary>
public sealed class LotteryHelpView : LayoutBase
{
    const float ASIDE = 850;

    public Node mask, actor_icon, bg_little, bg_middle, bg_help;

    public static void Show() => Open<LotteryHelpView>(static view => view.Talk());

    public override void OnShow() => Rest();

    public override void OnHide() => Rest();

    void Rest()
    {
        // Tweens are killed before the reset, or they would go on moving the parts away from it.
        foreach (var part in (Node[])[actor_icon, bg_little, bg_middle, bg_help]) Tweens.Kill(part);
        actor_icon.LocalPosition = default;
        foreach (var bubble in (Node[])[bg_little, bg_middle, bg_help]) bubble.LocalScale = Vector3.Zero;
    }

    void Talk()
    {
        actor_icon.LocalMoveX(ASIDE, 0.3f);
        // The steps overlap: the second bubble starts at 0.3 s while the first grows until 0.4 s,
        // and the last ends at 0.7 s.
        foreach (var (bubble, at, time) in (ReadOnlySpan<(Node, float, float)>)[(bg_little, 0.2f, 0.2f), (bg_middle, 0.3f, 0.2f), (bg_help, 0.4f, 0.3f)]) bubble.Scale(1, time).SetDelay(at);
    }
}
