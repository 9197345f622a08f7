namespace Town.Sound;

/// <summary>One sound to make: pitch in hertz, length in seconds, strength from 0 to 1, and the settings of its recipe line.</summary>
public sealed record Tone(double Pitch, double Length, double Strength, SoundPart Part, Chance Chance);

/// <summary>Random numbers that are the same in every run.</summary>
public sealed class Chance(int seed)
{
    uint _state = (uint)seed * 2654435761u + 0x9E3779B9u;

    public static Chance For(string name, int seed = 0) => new(name.Aggregate(seed + 17, (sum, letter) => sum * 31 + letter));

    public double Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return _state / 4294967296.0;
    }

    public double Between(double low, double high) => low + (high - low) * Next();

    /// <summary>From -1 to 1.</summary>
    public double Noise() => Next() * 2 - 1;
}
