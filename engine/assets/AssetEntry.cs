using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// One line of a bundle's table of contents ("index"): kind, name, file, then settings as key=value, all separated by tabs.
/// The packer writes them, <see cref="Bundle"/> reads them.
/// </summary>
public sealed record AssetEntry(string Kind, string Name, string File)
{
    public const string Index = "index";

    readonly Dictionary<string, string> _settings = [];

    public string this[string key]
    {
        get => _settings.GetValueOrDefault(key, "");
        init => _settings[key] = value;
    }

    public float Number(string key, float otherwise) =>
        _settings.TryGetValue(key, out string? value) ? float.Parse(value, CultureInfo.InvariantCulture) : otherwise;

    public float[] Numbers(string key) => Numbers(this[key].AsSpan());

    public override string ToString() =>
        string.Join('\t', [Kind, Name, File, .. _settings.Where(pair => pair.Value != "").OrderBy(pair => pair.Key, StringComparer.Ordinal)
            .Select(pair => $"{pair.Key}={pair.Value}")]);

    public static AssetEntry Parse(string line)
    {
        string[] parts = line.Split('\t');
        var entry = new AssetEntry(parts[0], parts[1], parts[2]);
        foreach (string setting in parts.AsSpan(3))
        {
            int end = setting.IndexOf('=');
            entry._settings[setting[..end]] = setting[(end + 1)..];
        }
        return entry;
    }

    /// <summary>The texture it needs: a picture has its own, the sprites of a sheet share one named after its file.</summary>
    internal string TextureName => Kind == "picture" ? Name : File;

    /// <summary>Makes the sprite that this entry describes.</summary>
    internal Sprite ToSprite(Texture texture)
    {
        float[] area = Numbers("area"), pivot = Numbers("pivot"), border = Numbers("border");
        return new(texture)
        {
            Name = Name,
            Area = area is [var x, var y, var width, var height]
                ? SKRectI.Create((int)x, (int)y, (int)width, (int)height)
                : new(0, 0, texture.Width, texture.Height),
            Pivot = pivot is [var right, var up] ? new(right, up) : new(0.5f),
            Border = border is [var left, var bottom, var far, var top] ? new(left, bottom, far, top) : default,
            PixelsPerUnit = Number("unit", 200),
            Outlines = this["outlines"] is { Length: > 0 } outlines ? [.. outlines.Split(';').Select(Points)] : [],
        };
    }

    static Vector2[] Points(string text)
    {
        float[] numbers = Numbers(text);
        var points = new Vector2[numbers.Length / 2];
        for (int i = 0; i < points.Length; i++) points[i] = new(numbers[2 * i], numbers[2 * i + 1]);
        return points;
    }

    static float[] Numbers(ReadOnlySpan<char> text)
    {
        var numbers = new List<float>();
        foreach (var range in text.Split(' '))
            if (!text[range].IsEmpty) numbers.Add(float.Parse(text[range], CultureInfo.InvariantCulture));
        return [.. numbers];
    }
}
