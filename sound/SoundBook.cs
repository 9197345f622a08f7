using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Town.Sound;

/// <summary>All recipes of a folder, and the finished sounds. A recipe with "parts" is an effect and becomes WAV, one with "sections" is
/// a tune and becomes Ogg Vorbis.</summary>
public sealed class SoundBook
{
    const float TuneQuality = 0.4f;

    static readonly Lazy<byte[]> Code = new(ReadCode);

    public Dictionary<string, SoundPart> Effects { get; } = [];
    public Dictionary<string, SoundPart> Tunes { get; } = [];

    public SoundBook(string folder)
    {
        foreach (string file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
            try
            {
                using var document = JsonDocument.Parse(File.ReadAllText(file),
                    new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
                foreach (var recipe in document.RootElement.EnumerateObject())
                {
                    var json = recipe.Value.Clone();
                    for (int turn = 0; turn < new SoundPart(json).Count("turns", 1); turn++)
                    {
                        string name = turn == 0 ? recipe.Name : $"{recipe.Name}_{turn + 1}";
                        if (Names.Contains(name)) throw new FormatException($"{file}: there are two sounds called \"{name}\"");
                        (json.TryGetProperty("parts", out _) ? Effects : Tunes).Add(name, new(json, turn));
                    }
                }
            }
            catch (JsonException failure)
            {
                throw new FormatException($"{file}:{failure.LineNumber + 1}: {failure.Message.Split(" LineNumber:")[0]}", failure);
            }
    }

    public IEnumerable<string> Names => Effects.Keys.Concat(Tunes.Keys);

    public string FileName(string name) => name + (Tunes.ContainsKey(name) ? ".ogg" : ".wav");

    /// <summary>A hash of the recipe and the code that plays it: it changes whenever the sound may change.</summary>
    public string Mark(string name) =>
        Convert.ToHexStringLower(SHA256.HashData([.. Code.Value,
            .. Encoding.UTF8.GetBytes($"{name} {(Effects.GetValueOrDefault(name) ?? Tunes[name]).Json.GetRawText()}")]));

    /// <summary>The finished file. An effect takes a few milliseconds, a tune a few seconds.</summary>
    public byte[] Render(string name)
    {
        try
        {
            return Effects.TryGetValue(name, out var effect)
                ? SoundFiles.ToWav(SoundEffect.Render(name, effect))
                : SoundFiles.ToOgg(Tune.Render(Tunes[name]), TuneQuality);
        }
        catch (Exception failure) when (failure is KeyNotFoundException or InvalidOperationException or JsonException
            or IndexOutOfRangeException or AggregateException)
        {
            throw new FormatException($"the recipe of the sound {name} is wrong: {failure.GetBaseException().Message}", failure);
        }
    }

    /// <summary>A hash of the sources inside the program: all checkouts with the same code find the same kept files.</summary>
    static byte[] ReadCode()
    {
        using var mark = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var assembly = typeof(SoundBook).Assembly;
        foreach (string name in assembly.GetManifestResourceNames().Order(StringComparer.Ordinal))
        {
            using var source = assembly.GetManifestResourceStream(name)!;
            byte[] text = new byte[source.Length];
            source.ReadExactly(text);
            mark.AppendData(text);
        }
        return mark.GetHashAndReset();
    }
}
