using System.Collections;

namespace Town;

/// <summary>How somebody explains something: he leans in, two small bubbles follow, then the paper with his words.</summary>
static class Explainer
{
    const float WAY = 850;

    /// <summary>As before the first word.</summary>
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
