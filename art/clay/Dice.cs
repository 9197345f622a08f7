using System.Numerics;

namespace Town.Art;

/// <summary>Random numbers for placing things: the same seed always gives the same ones.</summary>
public sealed class Dice(int seed)
{
    int _throw;

    public float Next() => Noise.Hash(seed, ++_throw, 17);
    public float Between(float low, float high) => low + (high - low) * Next();

    public Vector3 Direction()
    {
        float z = Between(-1, 1), turn = Between(0, MathF.Tau), flat = MathF.Sqrt(1 - z * z);
        return new(flat * MathF.Cos(turn), flat * MathF.Sin(turn), z);
    }
}
