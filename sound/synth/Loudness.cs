namespace Town.Sound;

/// <summary>How loud something seems to the ear, in decibels (with the weighting of ITU-R BS.1770).</summary>
public static class Loudness
{
    /// <summary>The loudest moment of an effect: short clicks count less than tones, as they do for the ear.</summary>
    public static double Loudest(Mix mix) => Windows(mix, 0.2, 0.02).Max();

    /// <summary>The loudness of a whole tune or voice, pauses left out.</summary>
    public static double Whole(Mix mix)
    {
        var windows = Windows(mix, 0.4, 0.1).Where(level => level > -70).Select(Power).ToList();
        if (windows.Count == 0) return -100;
        double gate = windows.Average() / 10;
        return Level(windows.Where(power => power > gate).Average());
    }

    static List<double> Windows(Mix mix, double seconds, double step)
    {
        var sums = new double[mix.Length + 1];
        foreach (float[] side in (float[][])[mix.Left, mix.Right])
        {
            Filter shelf = Filter.Shelf(1682, 4), high = Filter.High(38, 0.5);
            double sum = 0;
            for (int i = 0; i < side.Length; i++)
            {
                double sample = high.Next(shelf.Next(side[i]));
                sum += sample * sample;
                sums[i + 1] += sum;
            }
        }
        int window = (int)(seconds * Wave.Rate);
        var levels = new List<double>();
        for (int start = 0; start == 0 || start + window <= mix.Length; start += (int)(step * Wave.Rate))
            levels.Add(Level((sums[Math.Min(mix.Length, start + window)] - sums[start]) / window));
        return levels;
    }

    static double Level(double power) => -0.691 + 10 * Math.Log10(Math.Max(power, 1e-12));

    static double Power(double level) => Math.Pow(10, (level + 0.691) / 10);
}
