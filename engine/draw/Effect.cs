using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Town.Engine;

/// <summary>A shader: a small program whose uniforms are the material's settings of the same names.</summary>
sealed partial class Effect
{
    sealed record Input(string Type, string Name, int Count, float[]? Usual)
    {
        public bool IsShader => Type == "shader";

        /// <summary>How many numbers it takes.</summary>
        public int Size => Count * (char.IsDigit(Type[^1]) ? Type[^1] - '0' : 1);
    }

    static readonly string[] Families = ["tints", "masks", "lights", "liquids", "lenses"];
    static readonly string Common = Resource("common");

    static readonly SKShader Nothing = SKShader.CreateColor(SKColors.Transparent);

    readonly string _name, _source;

    /// <summary>Whether it reads the thing's own picture. Darkness doesn't, which saves painting one as large as the screen.</summary>
    readonly bool _looks;
    readonly Input[] _inputs;
    readonly Lazy<SKRuntimeEffect?> _program;

    Effect(string name, bool isFilter, SKBlendMode blend, string source)
    {
        _name = name;
        IsFilter = isFilter;
        Blend = blend;
        Moves = source.Contains("time", StringComparison.Ordinal);
        _looks = source.Contains("picture", StringComparison.Ordinal);
        _source = isFilter ? source : Common + source;
        _inputs = [.. InputLine.Matches(_source).Select(ReadInput)];
        _program = new(Compile);
    }

    static Input ReadInput(Match line)
    {
        var count = line.Groups[3];
        var usual = line.Groups[4];
        return new(line.Groups[1].Value, line.Groups[2].Value, count.Success ? int.Parse(count.Value, CultureInfo.InvariantCulture) : 1,
            usual.Success ? [.. usual.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Number)] : null);

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>Whether it only changes colours, so that text can have it, too.</summary>
    public bool IsFilter { get; }

    /// <summary>How it is mixed with what lies behind: an effect that "adds" is light, one that "dims" is shadow, one that "brightens"
    /// divides by what its colour leaves of white.</summary>
    public SKBlendMode Blend { get; }

    public bool Moves { get; }

    /// <summary>The seconds that effects see. In a game that is open for weeks, a float could no longer count frames, so they begin anew after
    /// ten minutes: that is when a wave of any speed with two decimals is back where it began.</summary>
    static float Time => (float)(Clock.Time % (200 * Math.PI));

    public static Dictionary<string, Effect?> ReadAll()
    {
        var all = new Dictionary<string, Effect?>();
        foreach (string family in Families)
            foreach (string part in ('\n' + Resource(family)).Split("\n#")[1..])
            {
                string[] words = part[..part.IndexOf('\n')].Split(' ');
                var effect = new Effect(words[1], words[0] == "filter",
                    words[^1] switch
                    {
                        "adds" => SKBlendMode.Plus,
                        "dims" => SKBlendMode.Modulate,
                        "brightens" => SKBlendMode.ColorDodge,
                        _ => SKBlendMode.SrcOver
                    },
                    part[part.IndexOf('\n')..]);
                foreach (string name in words[1..]) all[name] = effect;
            }
        return all;
    }

    public void Prepare() => _ = _program.Value;

    /// <summary>Whether it changes nothing, as it multiplies by white.</summary>
    public bool IsPlain(Material material) =>
        _name == "mat_model_normal" && (!material.Has("_Multiplier") || material.GetColor("_Multiplier") == Color.White);

    public SKColorFilter? Filter(Material material)
    {
        if (!IsFilter || IsPlain(material) || _program.Value is not { } program) return null;
        int version = Moves ? Clock.Frame : material.Version;
        if (material.Filter is { } kept && kept.Version == version) return kept.Filter;
        using var uniforms = new SKRuntimeEffectUniforms(program);
        foreach (var input in _inputs) uniforms[input.Name] = input.Name == "time" ? Time : ValueOf(input, material);
        var filter = program.ToColorFilter(uniforms);
        material.Filter = (version, filter);
        return filter;
    }

    /// <param name="picture">What the thing would look like without the effect.</param>
    public SKShader? Shader(Material material, SKShader picture, SKRect area, Color tint)
    {
        if (_program.Value is not { } program) return null;
        using var uniforms = new SKRuntimeEffectUniforms(program);
        using var children = new SKRuntimeEffectChildren(program);
        foreach (var input in _inputs)
            if (input.IsShader)
                children[input.Name] = input.Name != "picture" ? TextureOf(material, input.Name) : _looks ? picture : Nothing;
            else uniforms[input.Name] = input.Name switch
            {
                "time" => Time,
                "area" => new[] { area.Left, area.Top, area.Width, area.Height },
                "tint" => new[] { tint.R, tint.G, tint.B, tint.A },
                _ => ValueOf(input, material),
            };
        return program.ToShader(uniforms, children);
    }

    /// <summary>The area that is painted: an outline needs room around the thing.</summary>
    public SKRect RoomOf(Material material, SKRect area)
    {
        float around = _name == "UI/UIOutline" ? MathF.Max(0, material.GetFloat("_Radius")) : 0;
        return SKRect.Inflate(area, around, around);
    }

    SKRuntimeEffect? Compile()
    {
        var program = IsFilter
            ? SKRuntimeEffect.CreateColorFilter(_source, out string problems)
            : SKRuntimeEffect.CreateShader(_source, out problems);
        if (program is null) Log.Error($"the effect {_name} can't be compiled: {problems}");
        return program;
    }

    static SKRuntimeEffectUniform ValueOf(Input input, Material material) =>
        input.Size == 1 ? Numbers(input, material)[0] : Numbers(input, material);

    static float[] Numbers(Input input, Material material)
    {
        object? value = material.Find(input.Name);
        float[] numbers = value switch
        {
            null => input.Usual ?? [],
            float one => [one],
            Color color => [color.R, color.G, color.B, color.A],
            Vector4 four => [four.X, four.Y, four.Z, four.W],
            float[] list => list,
            Color[] list => [.. list.SelectMany(static color => new[] { color.R, color.G, color.B, color.A })],
            _ => [],
        };
        if (numbers.Length == input.Size) return numbers;
        Array.Resize(ref numbers, input.Size); // lists may be shorter than the program's
        return numbers;
    }

    /// <summary>A texture as an input, to be read with coordinates from 0 to 1, from its upper left.</summary>
    static SKShader TextureOf(Material material, string name) =>
        material.GetTexture(name).OrNull() is { } texture
            ? texture.Image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Drawing.Smooth,
                SKMatrix.CreateScale(1f / texture.Width, 1f / texture.Height))
            : SKShader.CreateColor(SKColors.Transparent);

    static string Resource(string name)
    {
        using var reader = new StreamReader(typeof(Effect).Assembly.GetManifestResourceStream(name + ".sksl")!);
        return reader.ReadToEnd();
    }

    [GeneratedRegex(@"^uniform (\w+) (\w+)(?:\[(\d+)\])?;(?: *// = ([-\d. ]+))?", RegexOptions.Multiline)]
    private static partial Regex InputLine { get; }
}
