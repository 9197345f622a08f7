namespace Town.Art;

/// <summary>Value noise, a repeatable randomness: the same place always gives the same value, so sprites never flicker.</summary>
public static class Noise
{
    /// <summary>The golden angle, in radians: things placed at this angle from one to the next lie evenly on a disc or a ball.</summary>
    public const float GoldenTurn = 2.399963f;

    public static float Hash(int x, int y = 0, int z = 0)
    {
        uint h = (uint)x * 374761393u + (uint)y * 668265263u + (uint)z * 2147483647u;
        h = (h ^ (h >> 13)) * 1274126177u;
        h ^= h >> 16;
        return (h & 0xFFFFFF) / (float)0x1000000;
    }

    /// <summary>Smooth value noise, 0..1.</summary>
    public static float Value(float x, float y, float z = 0)
    {
        int ix = (int)MathF.Floor(x), iy = (int)MathF.Floor(y), iz = (int)MathF.Floor(z);
        float fx = Smooth(x - ix), fy = Smooth(y - iy), fz = Smooth(z - iz);
        float near = Layer(iz);
        return fz == 0 ? near : near + (Layer(iz + 1) - near) * fz;

        float Layer(int k)
        {
            float top = float.Lerp(Hash(ix, iy, k), Hash(ix + 1, iy, k), fx);
            float bottom = float.Lerp(Hash(ix, iy + 1, k), Hash(ix + 1, iy + 1, k), fx);
            return float.Lerp(top, bottom, fy);
        }
    }

    /// <summary>Three octaves of value noise, 0..1.</summary>
    public static float Cloudy(float x, float y, float z = 0) =>
        Value(x, y, z) * 0.57f + Value(x * 2.1f + 7, y * 2.1f, z * 2.1f) * 0.29f + Value(x * 4.3f, y * 4.3f + 3, z * 4.3f) * 0.14f;

    static float Smooth(float t) => t * t * (3 - 2 * t);
}
