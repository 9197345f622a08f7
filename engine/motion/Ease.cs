/*
 * Maps linear progress to eased progress, keeping 0 at 0 and 1 at 1 up to rounding. Tween.Apply
 * and Track.ValueAt pass their share of elapsed time to Eases.Of. Apart from sine, an Out curve is
 * its In curve turned around, 1 - f(1 - t), and an InOut curve is built from the In curve by Both.
 */
namespace Town.Engine;

/// <summary>The easing functions: how a motion speeds up and slows down.</summary>
public enum Ease
{
    OutQuad, // the default
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
}

static class Eases
{
    const float Overshoot = 1.70158f;

    public static float Of(Ease ease, float t) => ease switch
    {
        Ease.Linear => t,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
        Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.InQuad => t * t,
        Ease.OutQuad => 1 - Power(1 - t, 2),
        Ease.InOutQuad => Both(t, static x => x * x),
        Ease.InCubic => Power(t, 3),
        Ease.OutCubic => 1 - Power(1 - t, 3),
        Ease.InOutCubic => Both(t, static x => Power(x, 3)),
        Ease.InQuart => Power(t, 4),
        Ease.OutQuart => 1 - Power(1 - t, 4),
        Ease.InOutQuart => Both(t, static x => Power(x, 4)),
        Ease.InQuint => Power(t, 5),
        Ease.OutQuint => 1 - Power(1 - t, 5),
        Ease.InOutQuint => Both(t, static x => Power(x, 5)),
        Ease.InExpo => Expo(t),
        Ease.OutExpo => 1 - Expo(1 - t),
        Ease.InOutExpo => Both(t, Expo),
        Ease.InCirc => Circ(t),
        Ease.OutCirc => 1 - Circ(1 - t),
        Ease.InOutCirc => Both(t, Circ),
        Ease.InBack => Back(t),
        Ease.OutBack => 1 - Back(1 - t),
        Ease.InOutBack => Both(t, Back),
        _ => t,
    };

    /// <summary>
    /// The first half runs the In curve at double speed and half height, the second its mirror
    /// image: with squares, 0.25 gives 0.125 and 0.75 gives 0.875.
    /// </summary>
    static float Both(float t, Func<float, float> half) => t < 0.5f ? half(2 * t) / 2 : 1 - half(2 - 2 * t) / 2;

    static float Power(float x, int n)
    {
        float result = x;
        for (int i = 1; i < n; i++) result *= x;
        return result;
    }

    /// <summary>
    /// At 0 the power would still be about 0.001, so the curve is set to 0 there to start without a
    /// jump.
    /// </summary>
    static float Expo(float x) => x <= 0 ? 0 : MathF.Pow(2, 10 * (x - 1));

    /// <summary>
    /// Max keeps the root from becoming NaN when x lies slightly above 1.
    /// </summary>
    static float Circ(float x) => 1 - MathF.Sqrt(MathF.Max(0, 1 - x * x));

    /// <summary>
    /// Falls below 0 before it rises: 0.5 gives about -0.088.
    /// </summary>
    static float Back(float x) => x * x * ((Overshoot + 1) * x - Overshoot);
}
