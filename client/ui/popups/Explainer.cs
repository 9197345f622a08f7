using System.Collections;

namespace Town;

/// <summary>Shows somebody who is about to explain something: they lean in,
/// two small bubbles follow, then the paper with the words.</summary>
static class Explainer
{
    const float WAY = 850;

    /// <summary>Puts everything back to where it is before they lean in.</summary>
    public static void Rest(Node actor, params ReadOnlySpan<Node> bubbles)
    {
        Tweens.Kill(actor);
        actor.LocalPosition = default;
        foreach (var bubble in bubbles)
        {
            Tweens.Kill(bubble);
            bubble.LocalScale = default;
        }
    }

    public static IEnumerator LeanIn(Node actor, Node little, Node middle, Node paper)
    {
        actor.LocalMoveX(WAY, 0.3f);
        yield return Wait.Seconds(0.2f);
        little.Scale(1, 0.2f);
        yield return Wait.Seconds(0.1f);
        middle.Scale(1, 0.2f);
        yield return Wait.Seconds(0.1f);
        paper.Scale(1, 0.3f);
    }
}
