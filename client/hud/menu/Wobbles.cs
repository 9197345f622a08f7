namespace Town;

/// <summary>Motions with which buttons of the main menu draw attention.</summary>
public static class Wobbles
{
    const float SWING = 0.15f, ANGLE = 10;

    /// <summary>Lets a node rest, swing to and fro three times, and begin again, without end.</summary>
    public static Sequence Wobble(this Node node, float rest)
    {
        var sequence = Tweens.Sequence(node).AppendPause(rest);
        foreach (var (angle, ease) in (ReadOnlySpan<(float, Ease)>)[(ANGLE, Ease.OutSine), (-ANGLE, Ease.InSine), (ANGLE, Ease.OutSine),
                (-ANGLE, Ease.InSine), (ANGLE, Ease.OutSine), (0, Ease.InSine)])
            sequence.Append(node.LocalRotate(new(0, 0, angle), SWING).SetEase(ease));
        sequence.SetLoops(-1);
        return sequence;
    }
}
