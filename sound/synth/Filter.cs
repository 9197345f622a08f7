/*
 * Shapes the tone of a wave, one sample at a time. Low, High and Shelf work out coefficients from
 * Angle, and Next applies them. Next remembers the past in two fields, so each channel needs its
 * own filter and must feed it samples in order.
 */
namespace Town.Sound;

/// <summary>A biquad, which is a second-order filter.</summary>
public sealed class Filter
{
    readonly double _b0, _b1, _b2, _a1, _a2;
    double _z1, _z2;

    /// <summary>
    /// Dividing by a0 here spares Next that division for every sample.
    /// </summary>
    Filter(double b0, double b1, double b2, double a0, double a1, double a2) =>
        (_b0, _b1, _b2, _a1, _a2) = (b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);

    public static Filter Low(double hertz, double q = 0.707)
    {
        var (cos, alpha) = Angle(hertz, q);
        return new((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter High(double hertz, double q = 0.707)
    {
        var (cos, alpha) = Angle(hertz, q);
        return new((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Lifts or lowers everything above the given frequency.</summary>
    public static Filter Shelf(double hertz, double decibels, double q = 0.707)
    {
        var (cos, alpha) = Angle(hertz, q);
        // The top is lifted by a squared, hence 40: 4 decibels give 1.259, squared 1.585.
        double a = Math.Pow(10, decibels / 40), root = 2 * Math.Sqrt(a) * alpha;
        return new(
            a * (a + 1 + (a - 1) * cos + root), -2 * a * (a - 1 + (a + 1) * cos), a * (a + 1 + (a - 1) * cos - root),
            a + 1 - (a - 1) * cos + root, 2 * (a - 1 - (a + 1) * cos), a + 1 - (a - 1) * cos - root);
    }

    public double Next(double x)
    {
        double y = _b0 * x + _z1;
        // This needs the old _z2, so it must come before the next line.
        _z1 = _b1 * x - _a1 * y + _z2;
        _z2 = _b2 * x - _a2 * y;
        return y;
    }

    /// <summary>
    /// Changes the given array itself and keeps the memory, so a second run continues the first.
    /// </summary>
    public float[] Run(float[] wave)
    {
        for (int i = 0; i < wave.Length; i++) wave[i] = (float)Next(wave[i]);
        return wave;
    }

    static (double Cos, double Alpha) Angle(double hertz, double q)
    {
        // The cap of 19845 Hz keeps the angle below half a turn, and so the sine positive.
        double angle = Math.Tau * Math.Min(hertz, Wave.Rate * 0.45) / Wave.Rate;
        return (Math.Cos(angle), Math.Sin(angle) / (2 * q));
    }
}
