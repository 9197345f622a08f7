/*
 * Reads a chord name into pitch classes, 0 to 11, and finds notes to play it with. The constructor
 * fills Tones and Bass, which Has compares with a note of whatever octave. Voice tries the allowed
 * sets of chord tones from low to high and returns the cheapest by Cost; handing its last result
 * in as before is what keeps the voices moving little.
 */
namespace Town.Sound;

/// <summary>A chord by its usual name: F, Dm7, Bbmaj7, C7sus4, F/A.</summary>
public sealed class Chord
{
    /// <summary>
    /// Order matters: Cost takes place 0 for the root and place 2 for the fifth, so the added 2 of
    /// add9 stands last.
    /// </summary>
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["maj7"] = [0, 4, 7, 11], ["m7"] = [0, 3, 7, 10], ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9], ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7], ["7sus4"] = [0, 5, 7, 10], ["add9"] = [0, 4, 7, 2],
        ["madd9"] = [0, 3, 7, 2],
    };

    public int Bass { get; }
    public int[] Tones { get; }

    public Chord(string name)
    {
        string[] sides = name.Split('/');
        // A # or b in second place belongs to the root: Bbmaj7 splits into Bb and maj7.
        int letters = sides[0].Length > 1 && sides[0][1] is '#' or 'b' ? 2 : 1;
        int root = Notes.Class(sides[0][..letters]);
        Tones = [.. Kinds[sides[0][letters..]].Select(step => (root + step) % 12)];
        Bass = sides.Length > 1 ? Notes.Class(sides[1]) : root;
    }

    public bool Has(int note) => Tones.Contains(note % 12) || Bass == note % 12;

    /// <summary>Lays the chord out for a few voices so that each one moves as little as it can.</summary>
    public int[] Voice(int voices, int low, int high, int[]? before)
    {
        int[] choice = [.. Enumerable.Range(low, high - low + 1).Where(note => Tones.Contains(note % 12))];
        // Stays empty if no set of notes fits.
        int[] best = [];
        double bestCost = double.MaxValue;
        Try([], 0);
        return best;

        void Try(int[] taken, int from)
        {
            if (taken.Length == voices)
            {
                double cost = Cost(taken);
                // On equal cost the set found first stays, which is the one with the lower notes
                // at the bottom.
                if (cost < bestCost) (best, bestCost) = (taken, cost);
                return;
            }
            for (int i = from; i < choice.Length; i++)
                if (taken.Length == 0 || choice[i] - taken[^1] is > 1 and < 10)
                    Try([.. taken, choice[i]], i + 1);
        }

        double Cost(int[] notes)
        {
            double middle = Math.Abs(notes.Average() - (low + high) / 2.0) * 0.4;
            // Pairs the voices from the lowest up, so before must be in rising order too.
            double moves = before == null ? 0 : notes.Zip(before).Sum(pair => Math.Abs(pair.First - pair.Second));
            // The third and the colour must be there, the root may stay with the bass.
            double missing = Tones.Select((tone, i) =>
                notes.Any(note => note % 12 == tone) ? 0 : i switch { 0 => 3, 2 => 2, _ => 20 }).Sum();
            return middle + moves + missing + (notes.Length > 1 && notes[1] - notes[0] < 3 ? 3 : 0);
        }
    }
}
