namespace Town;

/// <summary>A deep link: what it asks the game to do, as in "town://openview/ActivityView?act_id=12".</summary>
public sealed record DeepLink(string Action, string Object, IReadOnlyDictionary<string, string> Params)
{
    public static readonly DeepLink None = new("", "", new Dictionary<string, string>());

    /// <summary>Reads a link. This works with any text, even if it means nothing.</summary>
    public static DeepLink Parse(string url)
    {
        Log.Info($"Process DeepLink: {url}");
        string rest = url[(url.IndexOf("://", StringComparison.Ordinal) is >= 0 and var scheme ? scheme + 3 : 0)..];
        string action = ReadUntil('/'), target = ReadUntil('?');
        var pairs = rest.Split('&').Select(static piece => piece.Split('=')).Where(static pair => pair is [not "", _])
            .Select(static pair => (Key: pair[0], Value: Uri.UnescapeDataString(pair[1]))).ToList();
        Log.Info($"Parse DeepLink: {action} @ {target} ? {string.Join(" & ", pairs.Select(static pair => $"{pair.Key}={pair.Value}"))}");
        return new(action, target,
            pairs.GroupBy(static pair => pair.Key).ToDictionary(static same => same.Key, static same => same.Last().Value));

        string ReadUntil(char end)
        {
            if (rest.Split(end) is not [var first, var behind]) return rest;
            rest = behind;
            return first;
        }
    }
}
