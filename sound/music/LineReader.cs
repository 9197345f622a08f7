namespace Town.Sound;

/// <summary>
/// Reads the lines of one voice. The signs of a bar share it evenly:
/// f#5 is a note (the octave holds until another is given), 1 the lowest tone of the chord and 123 three at once, x a hit,
/// - holds, . rests; ! or ? after a sign plays it stronger or softer. A line shorter than its section starts again.
/// Chord tones that are held move along when the chord changes.
/// </summary>
public sealed class LineReader
{
    readonly Score _score;
    readonly SoundPart _settings;
    readonly int _low, _high, _tones;
    readonly bool _bass;
    int _octave = 4, _ground;
    string _last = ".";
    Chord? _chord;
    int[]? _laid;

    public List<Note> Found { get; } = [];

    public LineReader(Score score, SoundPart settings)
    {
        _score = score;
        _settings = settings;
        string[] range = settings.Text("range", "e3 c5").Split(' ');
        (_low, _high) = (Notes.Parse(range[0]), Notes.Parse(range[1]));
        _tones = settings.Count("tones", 4);
        _bass = settings.Has("bass");
        _ground = (_low + _high) / 2;
    }

    public void Read(string[][] line, int first, int bars)
    {
        for (int bar = 0; bar < bars; bar++)
        {
            string[] signs = line[bar % line.Length];
            double span = _score.Beats / (double)signs.Length;
            for (int i = 0; i < signs.Length; i++)
            {
                double at = (first + bar) * _score.Beats + i * span, strength = signs[i][^1] switch { '!' => 0.95, '?' => 0.5, _ => 0.75 };
                string sign = signs[i].TrimEnd('!', '?');
                if (sign == "-" && char.IsDigit(_last[0]) && _score.ChordAt(at) != _chord) sign = _last;
                if (sign == "-")
                {
                    Hold(at, span);
                    continue;
                }
                _last = sign;
                if (sign != ".")
                    Found.AddRange(Pitches(sign, at, at + span).Select((pitch, order) => new Note(at, span, pitch, strength, order)));
            }
        }
    }

    void Hold(double at, double span)
    {
        for (int i = Found.Count - 1; i >= 0 && Math.Abs(Found[i].At + Found[i].Length - at) < 0.01; i--)
            Found[i] = Found[i] with { Length = Found[i].Length + span };
    }

    IEnumerable<int> Pitches(string sign, double at, double next)
    {
        if (sign == "x") return [Notes.Parse(_settings.Text("note", "c4"))];
        if (char.IsLetter(sign[0])) return [Notes.Parse(sign, ref _octave)];
        var chord = _score.ChordAt(at);
        bool changed = chord != _chord;
        _chord = chord;
        if (_bass) return [_ground = Ground(changed && sign != ">" ? "1" : sign, chord, _score.ChordAt(next))];
        if (changed) _laid = chord.Voice(_tones, _low, _high, _laid);
        return sign.Select(digit => _laid![(digit - '1') % _tones] + 12 * ((digit - '1') / _tones));
    }

    /// <summary>For a bass: 1 is the chord's bass note (every chord begins with it), 8 its octave, 3 and 5 other tones;
    /// > leads to the next one by a step.</summary>
    int Ground(string sign, Chord chord, Chord next)
    {
        if (sign == "8") return Near(chord.Bass) + 12;
        if (sign != ">") return Near(sign switch { "3" => chord.Tones[1], "5" => chord.Tones[2], _ => chord.Bass });
        int goal = Near(next.Bass), side = _ground > goal ? 1 : -1;
        return _score.Scale.Contains((goal + side + 12) % 12) ? goal + side : goal + 2 * side;
    }

    int Near(int tone) => Enumerable.Range(_low, _high - _low + 1).Where(note => note % 12 == tone)
        .MinBy(note => Math.Abs(note - _ground) + 0.3 * Math.Abs(note - (_low + _high) / 2.0));
}
