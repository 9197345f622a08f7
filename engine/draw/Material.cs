using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

/// <summary>An effect under the name that content gives it; "" paints things plainly.</summary>
public sealed class Shader(string effect) : EngineObject
{
    public string Effect => effect;
}

/// <summary>How something is painted: the name of an effect and its settings. Without an effect ("") things are painted plainly.</summary>
public sealed class Material(string shader) : EngineObject
{
    readonly Dictionary<string, object> _values = [];

    public string Shader { get; } = shader;

    /// <summary>Counts changes, so that kept pictures know when they are old.</summary>
    public int Version { get; private set; }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name };
        foreach (var (name, value) in _values) copy._values[name] = value;
        return copy;
    }

    public bool Has(string name) => _values.ContainsKey(name);

    public float GetFloat(string name) => Get<float>(name);
    public Color GetColor(string name) => Get<Color>(name);
    public Texture? GetTexture(string name) => _values.GetValueOrDefault(name) as Texture;

    public void SetFloat(string name, float value) => Set(name, value);
    public void SetColor(string name, Color value) => Set(name, value);
    public void SetVector(string name, Vector4 value) => Set(name, value);
    public void SetFloats(string name, float[] value) => Set(name, value);
    public void SetColors(string name, Color[] value) => Set(name, value);
    public void SetTexture(string name, Texture? value) => Set(name, value!);
    public void SetTextureOffset(string name, Vector2 value) => Set(name + "_offset", value);
    public Vector2 GetTextureOffset(string name) => Get<Vector2>(name + "_offset");

    internal object? Find(string name) => _values.GetValueOrDefault(name);

    /// <summary>The filter that its effect has made from these settings, and the version they had.</summary>
    internal (int Version, SKColorFilter Filter)? Filter { get; set; }

    T Get<T>(string name) => _values.GetValueOrDefault(name) is T value ? value : default!;

    void Set(string name, object value)
    {
        if (_values.TryGetValue(name, out var old) && old is not Array && Equals(old, value)) return;
        _values[name] = value;
        Version++;
    }
}
