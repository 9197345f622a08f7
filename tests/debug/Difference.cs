using System.Globalization;

namespace Town.Tests;

/// <summary>A change in a saved record, in few words: ".gold 20 → 15", "[1001].stack 3 → 4".</summary>
sealed record Difference(string At, string Was, string Is)
{
    /// <summary>Longer texts are shortened, with a hash of the whole at the end.</summary>
    const int MOST = 100;

    /// <summary>Numbers from here on are times: seconds or milliseconds since 1970.</summary>
    const long FIRST_SECOND = 1_500_000_000, FIRST_MILLISECOND = 1_500_000_000_000;

    /// <summary>How compressed data begins.</summary>
    const string PACKED = "eN";

    /// <param name="time">The current time. Others are given in seconds from it.</param>
    public static IEnumerable<Difference> Between(string before, string now, int time) =>
        before == "" ? [new("", "", Tell(Read(now), time))] : Compare("", Read(before), Read(now), time);

    /// <summary>Whether something was added or removed.</summary>
    public bool IsPiece => Was == "" || Is == "";

    public override string ToString() => $"{At} {Was} → {Is}";

    static JToken Read(string json) => json is "" ? new JObject() : json[0] == '[' ? Json.ParseList(json) : Json.Parse(json);

    static IEnumerable<Difference> Compare(string at, JToken? before, JToken? now, int time)
    {
        if (JToken.DeepEquals(before, now)) return [];
        return (before, now) switch
        {
            (JObject old, JObject young) => old.Properties().Concat(young.Properties()).Select(static one => one.Name).Distinct()
                .SelectMany(name => Compare($"{at}.{name}", old[name], young[name], time)),
            (JArray old, JArray young) => CompareLists(at, old, young, time),
            _ => Tell(before, time) is var was && Tell(now, time) is var becomes && was != becomes ? [new(at, was, becomes)] : []
        };
    }

    /// <summary>Compares two lists. Entries with the same name count as the same one.</summary>
    static IEnumerable<Difference> CompareLists(string at, JArray before, JArray now, int time)
    {
        var gone = before.ToList();
        var come = new List<JToken>();
        foreach (var piece in now)
            if (gone.FindIndex(other => JToken.DeepEquals(other, piece)) is >= 0 and int same) gone.RemoveAt(same);
            else come.Add(piece);
        foreach (var piece in come)
            if (gone.FindIndex(other => NameOf(piece) is { } name && name == NameOf(other)) is >= 0 and int old)
            {
                foreach (var change in Compare($"{at}[{NameOf(piece)}]", gone[old], piece, time)) yield return change;
                gone.RemoveAt(old);
            }
            else yield return new(at, "", Tell(piece, time));
        foreach (var piece in gone) yield return new(at, Tell(piece, time), "");
    }

    static string? NameOf(JToken piece) =>
        piece is JObject { First: JProperty { Value: JValue { Value: not null } name } }
            ? name.ToString(CultureInfo.InvariantCulture)
            : null;

    static string Tell(JToken? value, int time)
    {
        string text = Plain(value, time)?.ToString(Newtonsoft.Json.Formatting.None) ?? "nothing";
        return text.Length <= MOST ? text : $"{text[..MOST]}… #{text.Aggregate(17u, static (sum, letter) => sum * 31 + letter):x}";
    }

    static JToken? Plain(JToken? value, int time) => value switch
    {
        JObject record => new JObject(record.Properties().Select(one => new JProperty(one.Name, Plain(one.Value, time)))),
        JArray list => new JArray(list.Select(one => Plain(one, time))),
        JValue { Type: JTokenType.Integer } number => Moment((long)number, time),
        // A brush draws a little differently on each processor.
        JValue { Value: string { Length: > MOST } text } when text.StartsWith(PACKED, StringComparison.Ordinal) => "a picture",
        _ => value
    };

    /// <summary>Gives times relative to the present, rounded to ten seconds as the server saves only once a second. Smaller numbers stay as
    /// they are.</summary>
    static JToken Moment(long number, int time)
    {
        if (number < FIRST_SECOND) return number;
        long away = (number < FIRST_MILLISECOND ? number : number / 1000) - time;
        return $"{(away + (away < 0 ? -5 : 5)) / 10 * 10:+0;-0;0} s";
    }
}
