using System.Text.RegularExpressions;

namespace Town;

/// <summary>How long people need for a text that they didn't expect.</summary>
public static partial class Reading
{
    const float LETTER = 3f / 45, SIGN = 3f / 16;

    public static float Seconds(string text) => text.Sum(static letter => letter >= 0x2E80 ? SIGN : LETTER);

    /// <summary>As many sentences at a time as can be read in so many seconds, and at least one.</summary>
    public static List<string> Breaths(string text, float seconds)
    {
        List<string> breaths = [];
        foreach (string sentence in Ends().Split(text))
            if (breaths is [.., var last] && Seconds(last + sentence) <= seconds) breaths[^1] = last + sentence;
            else breaths.Add(sentence);
        return breaths;
    }

    /// <summary>Between two sentences; the space stays with the first.</summary>
    [GeneratedRegex(@"(?<=[.!?…][""”»]?\s)(?=\S)|(?<=[。！？][”」]?)(?=[^”」。！？…(\s])")] private static partial Regex Ends();
}
