namespace Town.Sound;

/// <summary>Names of notes. c4 is the middle c; # and b follow the letter: f#5, bb4.</summary>
public static class Notes
{
    static readonly Dictionary<char, int> Letters = new() { ['c'] = 0, ['d'] = 2, ['e'] = 4, ['f'] = 5, ['g'] = 7, ['a'] = 9, ['b'] = 11 };

    public static double Hertz(double note) => 440 * Math.Pow(2, (note - 69) / 12);

    /// <summary>Hertz from a note's name or from a plain number.</summary>
    public static double Pitch(string text) => char.IsDigit(text[0]) ? double.Parse(text) : Hertz(Parse(text));

    /// <summary>The note's number on the keyboard, 60 for c4.</summary>
    public static int Parse(string name)
    {
        int octave = 4;
        return Parse(name, ref octave);
    }

    /// <summary>A name without an octave takes the one given before.</summary>
    public static int Parse(string name, ref int octave)
    {
        int note = Class(name.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9'));
        if (char.IsDigit(name[^1])) octave = name[^1] - '0';
        return 12 * (octave + 1) + note;
    }

    /// <summary>The note without its octave: 0 for c to 11 for b.</summary>
    public static int Class(string name) => (Letters[char.ToLower(name[0])] + name.Skip(1).Sum(sign => sign == '#' ? 1 : -1) + 12) % 12;
}
