/*
 * Lays a tune out in time and reads each voice's notes from that plan. The constructor walks the
 * form once, setting sections end to end while it fills the chord list, the section list and the
 * bar count. Read then passes a voice's line through LineReader, which asks back for ChordAt and
 * Scale. ChordAt takes the last chord begun, so the chord list must stay in order of time.
 */
namespace Town.Sound;

/// <summary>One note of a tune; times are in beats. Order counts the notes of a strummed chord.</summary>
public sealed record Note(double At, double Length, int Pitch, double Strength, int Order);

/// <summary>The plan of a tune: its form, its chords and the line that every voice has in every section.</summary>
public sealed class Score
{
    readonly SoundPart _tune;
    readonly List<(double At, Chord Chord)> _chords = [];
    readonly List<(int First, int Bars, Func<string, string> Line)> _sections = [];

    public double Tempo { get; }
    public int Beats { get; }
    public int Bars { get; }
    public int[] Scale { get; }
    public double Seconds => Bars * Beats * 60 / Tempo;
    public IEnumerable<string> Voices => _tune.Json.GetProperty("voices").EnumerateObject().Select(voice => voice.Name);

    public Score(SoundPart tune)
    {
        _tune = tune;
        Tempo = tune.Number("tempo", 100);
        Beats = tune.Count("beats", 4);
        string[] key = tune.Text("key").Split(' ');
        int[] steps = key[1] switch
        {
            "minor" => [0, 2, 3, 5, 7, 8, 10],
            "dorian" => [0, 2, 3, 5, 7, 9, 10],
            "mixolydian" => [0, 2, 4, 5, 7, 9, 10],
            "lydian" => [0, 2, 4, 6, 7, 9, 11],
            _ => [0, 2, 4, 5, 7, 9, 11]
        };
        // Pitch classes from 0 to 11, in step order and not sorted: minor on 9 gives 9, 11, 0, 2,
        // 4, 5, 7.
        Scale = [.. steps.Select(step => (Notes.Class(key[0]) + step) % 12)];

        var sections = tune.Json.GetProperty("sections");
        foreach (string name in tune.Text("form").Split(' '))
        {
            string Line(string voice)
            {
                var section = new SoundPart(sections.GetProperty(name));
                while (!section.Has(voice) && section.Has("like")) section = new SoundPart(sections.GetProperty(section.Text("like")));
                return section.Text(voice);
            }

            var bars = Split(Line("chords"));
            // Chords share their bar evenly: with 4 beats, two chords in bar 2 begin at beats 8
            // and 10.
            for (int bar = 0; bar < bars.Length; bar++)
                for (int i = 0; i < bars[bar].Length; i++)
                    _chords.Add(((Bars + bar + i / (double)bars[bar].Length) * Beats, new Chord(bars[bar][i])));
            // Bars still holds this section's first bar here, so it must grow only afterwards.
            _sections.Add((Bars, bars.Length, Line));
            Bars += bars.Length;
        }
    }

    public SoundPart Settings(string voice) => new(_tune.Json.GetProperty("voices").GetProperty(voice));

    /// <summary>The chord at a beat; after the end comes the beginning.</summary>
    public Chord ChordAt(double beat) => _chords.Last(chord => chord.At <= beat % (Bars * Beats) + 0.01).Chord;

    /// <summary>All notes of one voice.</summary>
    public List<Note> Read(string voice)
    {
        // One reader serves the whole voice, so octave, last sign and chord carry over between its
        // sections.
        var reader = new LineReader(this, Settings(voice));
        foreach (var (first, bars, line) in _sections)
        {
            string text = line(voice);
            if (text.StartsWith("under "))
            {
                var above = new LineReader(this, Settings(text[6..]));
                above.Read(Split(line(text[6..])), first, bars);
                reader.Found.AddRange(above.Found.Select(Below));
            }
            else if (text != "") reader.Read(Split(text), first, bars);
        }
        return reader.Found;
    }

    /// <summary>A second voice under a melody: the nearest fitting tone, a third to a sixth down.</summary>
    Note Below(Note note)
    {
        var chord = ChordAt(note.At);
        // Short notes outside the chord may land on a scale tone, others need a chord tone. Over
        // tones 0, 4 and 7, pitch 64 tries 61, then settles on 60.
        bool passing = note.Length < 1 && !chord.Has(note.Pitch);
        bool Fits(int pitch) => (passing ? Scale : chord.Tones).Contains(pitch % 12);
        return note with { Pitch = Enumerable.Range(3, 9).Select(step => note.Pitch - step).First(Fits), Strength = note.Strength * 0.85 };
    }

    /// <summary>
    /// Empty bars are dropped and take no time, so each bar left has a sign to share its beats.
    /// </summary>
    static string[][] Split(string line) =>
        [.. line.Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(bar => bar.Length > 0)];
}
