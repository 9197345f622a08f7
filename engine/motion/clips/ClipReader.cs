using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Town.Engine;

/// <summary>
/// Reads clips from text. A node is named by its path below the one that plays; without a path it is that node itself. Keys are time:value,
/// vectors and colours with commas. A clip is as long as its last key, and its events come at the end, unless they say otherwise.
/// <code>
/// &lt;Clips>
///   &lt;Clip name="work" loops="yes">
///     &lt;Frames of="spr_anim" show="mill_1 mill_2 mill_3" rate="8"/>
///     &lt;Track of="arm" what="angle" keys="0:0 0.6:30 1.2:0" ease="InOutSine"/>
///     &lt;Track of="smoke" what="active" keys="0:1 0.9:0" ease="none"/>
///     &lt;Event call="OnPlayEnd"/>
///   &lt;/Clip>
/// &lt;/Clips>
/// </code>
/// </summary>
public static class ClipReader
{
    /// <param name="clips">Any element with <c>Clip</c> elements.</param>
    /// <param name="find">Finds pictures by name.</param>
    public static ClipSet Read(XElement clips, Func<string, Sprite?> find) =>
        new(clips.Elements("Clip").Select(clip => ReadClip(clip, find))) { Name = Text(clips, "name") };

    static Clip ReadClip(XElement clip, Func<string, Sprite?> find)
    {
        Track[] tracks =
            [.. clip.Elements("Frames").Select(frames => ReadFrames(frames, find)), .. clip.Elements("Track").Select(ReadTrack)];
        float end = tracks.Select(static track => track.Times[^1]).Append(0).Max();
        if (clip.Element("Frames") is { } frames) end = MathF.Max(end, ReadFrames(frames, find).Times.Length / Number(frames, "rate", 10));
        float length = Number(clip, "length", end);
        return new()
        {
            Name = Text(clip, "name"),
            Length = length,
            Loops = Text(clip, "loops") is "yes" or "true",
            Tracks = tracks,
            Events = [.. clip.Elements("Event").Select(one => new ClipEvent(Number(one, "at", length), Text(one, "call")))
                .OrderBy(static one => one.At)],
        };
    }

    static Track ReadFrames(XElement frames, Func<string, Sprite?> find)
    {
        string[] names = Text(frames, "show").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float rate = Number(frames, "rate", 10);
        return new(Text(frames, "of"), "sprite") { Frames = [.. names.Select(find)], Times = [.. names.Select((_, i) => i / rate)] };
    }

    static Track ReadTrack(XElement track)
    {
        string what = Text(track, "what");
        (string Time, string Value)[] keys = [.. Text(track, "keys").Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static key => key.Split(':')).Select(static key => (key[0], key[1]))];
        return new(Text(track, "of"), what)
        {
            Times = [.. keys.Select(static key => Parse(key.Time))],
            Values = [.. keys.Select(key => Value(key.Value, what))],
            Ease = Text(track, "ease") switch { "" => Ease.Linear, "none" => null, var name => Enum.Parse<Ease>(name, ignoreCase: true) },
        };
    }

    static Vector4 Value(string text, string what)
    {
        if (text.StartsWith('#')) return Color.Parse(text);
        float[] numbers = [.. text.Split(',').Select(Parse)];
        if (numbers is [var all] && what == "scale") return new(all);
        var value = new Vector4(float.NaN);
        for (int i = 0; i < numbers.Length; i++) value[i] = numbers[i];
        return value;
    }

    static string Text(XElement element, string name) => (string?)element.Attribute(name) ?? "";

    static float Number(XElement element, string name, float otherwise) =>
        (string?)element.Attribute(name) is { } text ? Parse(text) : otherwise;

    static float Parse(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
