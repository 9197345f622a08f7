/*
 * Plays Explainer's lean-in on opening, and puts the same nodes to rest on showing and on hiding,
 * so that no half-finished pose is left for the next time.
 */
namespace Town;

/// <summary>Explains the lottery: somebody steps in front of its curtain.</summary>
public sealed class LotteryHelpView : LayoutBase
{
    public Node mask, actor_icon, bg_little, bg_middle, bg_help;

    public static void Show() =>
        Open<LotteryHelpView>(static view =>
            view.StartRoutine(Explainer.LeanIn(view.actor_icon, view.bg_little, view.bg_middle, view.bg_help)));

    public override void OnShow() => Rest();

    public override void OnHide() => Rest();

    void Rest() => Explainer.Rest(actor_icon, bg_little, bg_middle, bg_help);
}
