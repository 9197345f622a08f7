using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// Shows a short silent film: an animated WebP or GIF from a file or an address. If it cannot be loaded,
/// <see cref="Prepared"/> is never raised.
/// </summary>
public sealed class VideoPlayer : Component
{
    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromMinutes(1) };

    /// <summary>Where its pictures appear.</summary>
    public RawImage? Screen;

    public event Action? Prepared;

    /// <summary>A new picture is on the screen.</summary>
    public event Action? FrameReady;

    /// <summary>It has ended, and stays on its last picture.</summary>
    public event Action? Ended;

    SKCodec? _film;
    SKBitmap? _picture;
    Texture? _shown;
    double[] _ends = []; // of each picture
    int _frame = -1;
    double _time;

    /// <summary>How many films were asked for. Only the last one counts, whichever arrives last.</summary>
    int _asked;

    public bool IsPrepared => _film is not null;

    /// <summary>Width by height; 1 as long as there is no film.</summary>
    public float Ratio => _film is { Info: { Height: > 0 } info } ? info.Width / (float)info.Height : 1;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds. Only the beginning can be jumped to.</summary>
    public double Time
    {
        get => _time;
        set
        {
            if (value != 0) throw new NotSupportedException("a film can only jump to its beginning");
            _time = 0;
            _frame = -1;
        }
    }

    /// <summary>Loads a film, in place of the one before.</summary>
    public async Task Prepare(string address)
    {
        Close();
        int asked = ++_asked;
        try
        {
            byte[] file = await Background.Count(Uri.TryCreate(address, UriKind.Absolute, out var uri) && !uri.IsFile
                ? Web.GetByteArrayAsync(uri)
                : File.ReadAllBytesAsync(uri?.LocalPath ?? address));
            if (!this.Exists() || asked != _asked) return;
            _film = SKCodec.Create(new MemoryStream(file)) ?? throw new InvalidDataException("it isn't a film");
            _picture = new(new SKImageInfo(_film.Info.Width, _film.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            double end = 0;
            _ends = [.. _film.FrameInfo.Select(frame => end += frame.Duration / 1000.0)];
            Prepared?.Invoke();
        }
        catch (Exception failure) when (failure is IOException or HttpRequestException or OperationCanceledException or InvalidDataException
            or UnauthorizedAccessException or UriFormatException)
        {
            Log.Warning($"the film {address} cannot be shown: {failure.Message}");
        }
    }

    public void Play() => IsPlaying = IsPrepared;

    public void Pause() => IsPlaying = false;

    protected override void Update()
    {
        if (!IsPlaying || _film is not { } film) return;
        int frame = _frame;
        _time += Clock.Delta;
        while (frame < 0 || (frame < _ends.Length && _time >= _ends[frame])) frame++;
        bool ends = frame >= _ends.Length;
        if (ends) frame = Math.Max(0, _ends.Length - 1);
        if (frame != _frame) Show(film, frame);
        if (!ends) return;
        IsPlaying = false;
        Ended?.Invoke();
    }

    protected override void OnDestroyed() => Close();

    /// <summary>Every picture is drawn over the one before it, so none may be left out.</summary>
    void Show(SKCodec film, int frame)
    {
        while (_frame < frame)
        {
            _frame++;
            film.GetPixels(_picture!.Info, _picture.GetPixels(), new SKCodecOptions(_frame, _frame - 1));
        }
        var old = _shown;
        _shown = new(SKImage.FromBitmap(_picture)) { Name = "film" };
        Screen?.Texture = _shown;
        old.Destroy();
        FrameReady?.Invoke();
    }

    void Close()
    {
        IsPlaying = false;
        _time = 0;
        _frame = -1;
        _film?.Dispose();
        _picture?.Dispose();
        _film = null;
        _picture = null;
    }
}
