namespace Town;

/// <summary>Lets a picture with a few words rise from a counter, wait, and fall back onto it in a curve.</summary>
public sealed class CurveAddAnimation : Component
{
    /// <summary>Where it waits.</summary>
    public Node init_transform;

    /// <summary>What flies.</summary>
    public AlphaGroup parent;
    public Picture? image;
    public Text text;

    Sequence? seq;

    public void SetIcon(string[]? icon)
    {
        if (icon is [_, _]) image?.SetTexture(icon);
    }

    /// <summary>Goes back to the beginning. A flight that is under way ends at once.</summary>
    public void Init()
    {
        seq?.Kill(complete: true);
        parent.Alpha = 0;
        parent.Node.Position = init_transform.Position;
        parent.Node.LocalScale = init_transform.LocalScale;
        parent.Node.Rotation = init_transform.Rotation;
    }

    /// <param name="fromTarget">Whether it comes out of the counter, instead of simply appearing where it waits.</param>
    public void Play(string txt, Node target, bool fromTarget, float inTime, float stayTime, float outTime, Action? onComplete)
    {
        seq?.Kill();
        var flying = parent.Node;
        var rest = init_transform.Position;
        var end = target.Position;
        parent.Alpha = 0;
        flying.Position = fromTarget ? end : rest;
        flying.LocalScale = init_transform.LocalScale;
        text.Value = txt;
        seq = Tweens.Sequence(flying);
        seq.Insert(0, parent.Fade(1, inTime));
        seq.Insert(0, flying.Scale(1, inTime).SetEase(Ease.OutBack));
        if (fromTarget) Bend(0, rest, inTime, Ease.OutQuad);
        float leave = inTime + stayTime;
        Bend(leave, end, outTime, Ease.InQuad);
        seq.Insert(leave, flying.Scale(0, outTime));
        seq.Insert(leave + outTime / 2, parent.Fade(0, outTime / 2));
        seq.OnComplete(() =>
        {
            target.PunchScale(new(0.2f), 0.2f, vibrato: 0);
            onComplete?.Invoke();
        });

        void Bend(float at, Vector3 to, float time, Ease aside)
        {
            seq.Insert(at, Tweens.Value(flying, time, () => flying.Position.X, x => flying.Position = flying.Position with { X = x }, to.X)
                .SetEase(aside));
            seq.Insert(at,
                Tweens.Value(flying, time, () => flying.Position.Y, y => flying.Position = flying.Position with { Y = y }, to.Y));
        }
    }
}
