using System.Text.RegularExpressions;

namespace Town;

/// <summary>How long people need to read a text that they didn't expect.</summary>
public static partial class Reading
{
    /// <summary>Parts of a second: 45 letters or 16 signs take exactly three seconds, which no sum of fractions would.
    /// Japanese and Korean write whole syllables. Each takes as long as two letters.</summary>
    const int LETTER = 16, SYLLABLE = 2 * LETTER, SIGN = 45, SECOND = 240;

    public static float Seconds(string text) => (float)text.Sum(TimeFor) / SECOND;

    static int TimeFor(char letter) => letter switch
    {
        < '\u2E80' => LETTER,
        (>= '\u3040' and <= '\u30FF') or (>= '\uAC00' and <= '\uD7A3') => SYLLABLE,
        _ => SIGN
    };

    /// <summary>Splits a text into groups of sentences. Each can be read in this many seconds,
    /// unless it is a single longer sentence.</summary>
    public static List<string> Parts(string text, float seconds)
    {
        List<string> parts = [];
        foreach (string sentence in Ends().Split(text))
            if (parts is [.., var last] && Seconds(last + sentence) <= seconds) parts[^1] = last + sentence;
            else parts.Add(sentence);
        return parts;
    }

    /// <summary>Between two sentences; the space stays with the first.</summary>
    [GeneratedRegex(@"(?<=[.!?…][""”»]?\s)(?=\S)|(?<=[。！？][”」]?)(?=[^”」。！？…(\s])")] private static partial Regex Ends();
}
