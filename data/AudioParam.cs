using System.Globalization;
using Newtonsoft.Json;

namespace Town;

/// <summary>How a table asks for a sound: "door", "door*3" (three times) or "rain*0*60" (without end, at 60 percent).</summary>
[JsonConverter(typeof(TextConverter<AudioParam>))]
public sealed record AudioParam(string name = "", int times = 1, int volume = 100) : ITextRecord<AudioParam>
{
    public static AudioParam? Parse(string text)
    {
        string[] parts = text.Split('*');
        return parts[0] == "" ? null : new(parts[0], Number(1, 1), Number(2, 100));

        int Number(int part, int otherwise) => parts.Length > part ? int.Parse(parts[part], CultureInfo.InvariantCulture) : otherwise;
    }

    public override string ToString() => $"{name}*{times}*{volume}";
}
