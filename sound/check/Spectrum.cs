/*
 * Measures power by frequency with a fast Fourier transform. At mixes both sides into one, fades
 * the stretch in and out, and hands it to Transform, which works in place and needs a size that is
 * a power of two.
 */
using System.Numerics;

namespace Town.Sound;

/// <summary>How much of each frequency is in a stretch of sound.</summary>
public static class Spectrum
{
    /// <summary>Power per frequency step of Rate / size, around the given sample.</summary>
    public static double[] At(Mix mix, int middle, int size)
    {
        var data = new Complex[size];
        for (int i = 0; i < size; i++)
        {
            // Places outside the sound stay 0, so middle may lie at either end.
            int at = middle - size / 2 + i;
            if (at >= 0 && at < mix.Length) data[i] = (mix.Left[at] + mix.Right[at]) / 2 * (0.5 - 0.5 * Math.Cos(Math.Tau * i / size));
        }
        Transform(data);
        // The upper half only mirrors the lower. Fade and mirror leave a sine a peak of size / 4,
        // so the 16 makes amplitude 1 read as 1.
        return [.. data.Take(size / 2).Select(value => value.Magnitude * value.Magnitude / size / size * 16)];
    }

    static void Transform(Complex[] data)
    {
        int size = data.Length;
        // j counts with its bits reversed: for size 8 it runs 4, 2, 6, 1 and so on.
        for (int i = 1, j = 0; i < size; i++)
        {
            int bit = size >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i < j) (data[i], data[j]) = (data[j], data[i]);
        }
        for (int length = 2; length <= size; length <<= 1)
        {
            var turn = Complex.FromPolarCoordinates(1, -Math.Tau / length);
            for (int start = 0; start < size; start += length)
            {
                var factor = Complex.One;
                for (int k = start; k < start + length / 2; k++, factor *= turn)
                {
                    Complex even = data[k], odd = data[k + length / 2] * factor;
                    (data[k], data[k + length / 2]) = (even + odd, even - odd);
                }
            }
        }
    }
}
