using System.Text.RegularExpressions;

namespace Town;

/// <summary>How long people need to read a text that they didn't expect.</summary>
public static partial class Reading
{
    const float LETTER = 3f / 45, SIGN = 3f / 16;

    public static float Seconds(string text) => text.Sum(static letter => letter >= 0x2E80 ? SIGN : LETTER);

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
