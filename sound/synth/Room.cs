namespace Town.Sound;

/// <summary>The reverb of a small wooden room, a feedback delay network: eight echoes that feed each
/// other, darker with every turn.</summary>
public sealed class Room
{
    static readonly int[] Lengths = [1031, 1187, 1327, 1493, 1657, 1811, 1973, 2141];

    readonly float[][] _lines = [.. Lengths.Select(length => new float[length])];
    readonly int[] _places = new int[8];
    readonly double[] _gains, _dark = new double[8];
    readonly Filter _low = Filter.Low(5200), _lowRight = Filter.Low(5200), _high = Filter.High(220), _highRight = Filter.High(220);

    /// <param name="seconds">How long an echo takes to fade by 60 decibels.</param>
    public Room(double seconds) => _gains = [.. Lengths.Select(length => Math.Pow(10, -3.0 * length / Wave.Rate / seconds))];

    public (double Left, double Right) Next(double left, double right)
    {
        left = _high.Next(_low.Next(left));
        right = _highRight.Next(_lowRight.Next(right));
        Span<double> echoes = stackalloc double[8];
        double sum = 0;
        for (int i = 0; i < 8; i++)
        {
            _dark[i] += 0.55 * (_lines[i][_places[i]] - _dark[i]);
            sum += echoes[i] = _dark[i] * _gains[i];
        }
        for (int i = 0; i < 8; i++)
        {
            _lines[i][_places[i]] = (float)(echoes[i] - sum / 4 + (i % 2 == 0 ? left : right));
            if (++_places[i] == Lengths[i]) _places[i] = 0;
        }
        return (echoes[0] - echoes[2] + echoes[4] - echoes[6], echoes[1] - echoes[3] + echoes[5] - echoes[7]);
    }
}
