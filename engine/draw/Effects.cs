using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// Turns materials into paint, for sprites and for graphics of the user interface alike:
/// <c>using var brush = Effects.Begin(canvas, material, tint, area);</c>, then draw on <c>brush.Canvas</c> with <c>brush.Paint</c>.
/// The effects themselves are the small programs in "effects".
/// </summary>
public static class Effects
{
    const int MostTints = 512;

    static readonly Dictionary<string, Effect?> Known = new(Effect.ReadAll())
    {
        [Particles.SmokeShader] = null, // these two are done by particles
        [Particles.AdditiveShader] = null
    };

    static readonly Dictionary<Color, SKColorFilter> Tints = [];
    static readonly SKPaint Paint = new();

    /// <summary>Compiles the programs of all effects on another thread, so that none holds up the frame that first shows it.</summary>
    public static Task Prepare()
    {
        var all = Known.Values.ToArray();
        return Task.Run(() => Array.ForEach(all, static effect => effect?.Prepare()));
    }

    /// <param name="tint">Multiplied into whatever is drawn with the paint. Text has colours of its own:
    /// give white, then set the paint's colour.</param>
    /// <param name="area">Where the thing stands on the canvas: effects take their positions from it.</param>
    public static Brush Begin(SKCanvas canvas, Material? material, Color tint, SKRect area)
    {
        var effect = Of(material);
        Paint.Reset();
        Paint.IsAntialias = true;
        Paint.ColorF = new(1, 1, 1, tint.A);
        var filter = effect?.Filter(material!);
        if (tint is not { R: 1, G: 1, B: 1 }) filter = filter is null ? Tint(tint) : SKColorFilter.CreateCompose(filter, Tint(tint));
        Paint.ColorFilter = filter;
        if (effect is not null) Paint.BlendMode = effect.Blend;
        return effect is { IsFilter: false } ? new(canvas, Paint, effect, material!, tint, area) : new(canvas, Paint);
    }

    /// <summary>Whether it shows nothing but the picture, as for nearly everything on the map.</summary>
    internal static bool IsPlain(Material? material) => Of(material) is not { } effect || effect.IsPlain(material!);

    /// <summary>Whether it looks different in every frame, even if nobody changes it.</summary>
    internal static bool Moves(Material? material) => Of(material) is { Moves: true };

    /// <summary>A number that changes whenever the material makes things look different.</summary>
    internal static int VersionOf(Material? material) =>
        !material.Exists() ? 0 : Moves(material) ? Clock.Frame : material.Version;

    /// <summary>The area that is painted: an outline needs room around the thing.</summary>
    internal static SKRect RoomOf(Material? material, SKRect area) => Of(material)?.RoomOf(material!, area) ?? area;

    static Effect? Of(Material? material)
    {
        if (!material.Exists() || material.Shader == "") return null;
        if (Known.TryGetValue(material.Shader, out var effect)) return effect;
        Known[material.Shader] = null;
        Log.Warning($"there is no effect \"{material.Shader}\", so the material {material.Name} is drawn without one");
        return null;
    }

    static SKColorFilter Tint(Color color)
    {
        color = color with { A = 1 };
        if (Tints.TryGetValue(color, out var filter)) return filter;
        if (Tints.Count == MostTints) Tints.Clear(); // something runs through all colours
        return Tints[color] = SKColorFilter.CreateBlendMode(color.ToSkiaBytes(), SKBlendMode.Modulate);
    }
}

/// <summary>What one thing is painted with. Disposing of it completes the effect; the paint can't be used after that.</summary>
public readonly ref struct Brush
{
    readonly SKCanvas _target;
    readonly SKPictureRecorder? _recorder;
    readonly Effect? _effect;
    readonly Material? _material;
    readonly Color _tint;
    readonly SKRect _area, _room;

    public SKCanvas Canvas { get; }
    public SKPaint Paint { get; }

    internal Brush(SKCanvas canvas, SKPaint paint) => (_target, Canvas, Paint) = (canvas, canvas, paint);

    /// <summary>For effects that need the whole picture, which is recorded first.</summary>
    internal Brush(SKCanvas canvas, SKPaint paint, Effect effect, Material material, Color tint, SKRect area)
    {
        _target = canvas;
        Paint = paint;
        _effect = effect;
        _material = material;
        _tint = tint;
        _area = area;
        _room = effect.RoomOf(material, area);
        _recorder = new();
        Canvas = _recorder.BeginRecording(_room);
    }

    public void Dispose()
    {
        if (_recorder is null) return;
        using var picture = _recorder.EndRecording();
        _recorder.Dispose();
        using var whole = picture.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, SKFilterMode.Linear,
            SKMatrix.CreateTranslation(_room.Left, _room.Top), _room);
        using var shader = _effect!.Shader(_material!, whole, _area, _tint);
        using var paint = new SKPaint { Shader = shader, BlendMode = Paint.BlendMode };
        if (shader is not null) _target.DrawRect(_room, paint);
        else _target.DrawPicture(picture);
    }
}
