using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// A cached picture of many things, few of which move. Only its dirty regions are repainted: where something has changed, or where
/// the camera has just arrived. What is large and never rests, like the shadows of clouds, is painted over it in every frame, and
/// so is all that lies in front of that.
/// </summary>
sealed class KeptLayer
{
    const int Rest = 60;        // frames without a change, until something large counts as still
    const float Large = 1 / 8f; // of the screen

    /// <summary>What one camera sees. The list keeps all parts ever needed; a frame uses the first of them.</summary>
    sealed class Part
    {
        public Camera? Camera;
        public readonly List<Renderer> Still = [], Live = [];
    }

    readonly List<Part> _parts = [];
    readonly List<Renderer> _reaching = [];
    int _used;
    EndlessPicture? _picture;
    object? _shownFor;
    SKMatrix _scale;
    float _stretch;
    SKPoint _origin, _toWhole, _toPicture;
    Color _background;
    Drift? _drift;
    List<Shown> _shown = [], _shownBefore = [];
    int _frame, _latest;
    bool _isStill, _isRescaled;

    /// <summary>How many pixels were repainted for the last frame.</summary>
    public int Painted { get; private set; }

    /// <param name="scale">Pixels that the picture has for a world unit. The canvas may have a few more or less during a zoom.</param>
    /// <param name="background">Clear shows what lies behind.</param>
    /// <param name="drift">Moves the whole picture; what doesn't drift with it can't be kept here.</param>
    public void Begin(SKMatrix toCanvas, float scale, Color background, Drift? drift)
    {
        _background = background;
        _drift = drift;
        _stretch = toCanvas.ScaleX / scale;
        var shownFor = (Screen.Width, Screen.Height, Drawing.Gpu, background, drift);
        if (!shownFor.Equals(_shownFor))
        {
            Drop();
            _picture = new((int)(Screen.Width * KeptView.MostStretched) + 1, (int)(Screen.Height * KeptView.MostStretched) + 1);
            _shownFor = shownFor;
        }
        _isRescaled = _scale.ScaleX != scale;
        if (_isRescaled) _picture!.Clear();
        _scale = SKMatrix.CreateScale(scale, -scale);
        var camera = new SKPoint(toCanvas.TransX, toCanvas.TransY);
        var way = drift is null ? default : toCanvas.MapVector(drift.Offset.X, drift.Offset.Y);
        _toPicture = default(SKPoint) - camera - way;
        _origin = _stretch == 1 ? Whole(camera) + Whole(way) : camera + way; // unstretched, it moves by whole pixels to stay sharp
        _toWhole = _stretch == 1 ? Whole(camera) - camera : default;
        _picture!.Look(SKMatrix.CreateScale(1 / _stretch, 1 / _stretch)
            .MapRect(SKRect.Create(-_origin.X, -_origin.Y, Screen.Width, Screen.Height)));
        if (background.A > 0) _picture.Cover(_picture.Sight);
        (_shown, _shownBefore) = (_shownBefore, _shown);
        _shown.Clear();
        _frame++;
        _latest = -1;
        _isStill = true;
    }

    /// <summary>Adds the next thing, in front of all before it.</summary>
    public void Add(Camera camera, Renderer renderer)
    {
        if (_used == 0 || _parts[_used - 1].Camera != camera)
        {
            if (_used == _parts.Count) _parts.Add(new());
            _parts[_used++].Camera = camera;
        }
        var part = _parts[_used - 1];
        _isStill = _isStill && renderer.CanBeKept && renderer.Drift == _drift && Follow(renderer);
        (_isStill ? part.Still : part.Live).Add(renderer);
    }

    public void Draw(SKCanvas canvas)
    {
        foreach (var shown in _shownBefore)
            if (shown.SeenIn != _frame && shown.IsKept) Mark(shown);
        Painted = 0;
        _picture!.Paint(Paint);
        canvas.Save();
        canvas.Translate(_origin.X, _origin.Y);
        canvas.Scale(_stretch);
        _picture.CopyTo(canvas, _background.A > 0, _stretch == 1 ? SKSamplingOptions.Default : new(SKFilterMode.Linear));
        canvas.Restore();
        canvas.Save();
        canvas.Translate(_toWhole.X, _toWhole.Y);
        for (int i = 0; i < _used; i++) Drawing.Draw(canvas, _parts[i].Camera!, _parts[i].Live);
        canvas.Restore();
        while (_used > 0) // nothing is held on to until the next frame
        {
            var part = _parts[--_used];
            part.Camera = null;
            part.Still.Clear();
            part.Live.Clear();
        }
    }

    /// <summary>Forgets what it shows, as the layer isn't used in this frame.</summary>
    public void Forget()
    {
        _picture?.Clear();
        _shown.Clear();
        _frame += 2;
        Painted = 0;
    }

    public void Drop()
    {
        _picture?.Dispose();
        _picture = null;
        _shownFor = null;
        Forget();
    }

    void Paint(SKCanvas canvas, SKRect area)
    {
        Painted += (int)(area.Width * area.Height);
        canvas.DrawColor(_background.ToSkia(), SKBlendMode.Src);
        canvas.Scale(1 / _stretch);
        canvas.Translate(_toPicture.X, _toPicture.Y);
        for (int i = 0; i < _used; i++)
        {
            foreach (var renderer in _parts[i].Still)
                if (renderer.Shown!.Reaches(area)) _reaching.Add(renderer);
            Drawing.Draw(canvas, _parts[i].Camera!, _reaching);
            _reaching.Clear();
        }
    }

    static SKPoint Whole(SKPoint point) => new(MathF.Round(point.X), MathF.Round(point.Y));

    /// <summary>Keeps track of a thing. Returns false if it is better painted in every frame.</summary>
    bool Follow(Renderer renderer)
    {
        if (renderer.Shown?.On != this) renderer.Shown = new(this);
        var look = renderer.Look;
        var shown = renderer.Shown;
        bool isNew = shown.SeenIn != _frame - 1, hasChanged = !isNew && shown.Look != look;
        if (isNew)
        {
            shown.IsKept = false;
            shown.ChangedIn = _frame - Rest;
        }
        else
        {
            if (hasChanged) shown.ChangedIn = _frame;
            if (shown.IsKept && (hasChanged || shown.Turn < _latest)) // it may also lie over something now that lay over it
            {
                Mark(shown);
                shown.IsKept = false;
            }
            _latest = Math.Max(_latest, shown.Turn);
        }
        if (isNew || hasChanged || _isRescaled)
        {
            shown.Look = look;
            shown.Areas.Clear();
            foreach (var area in renderer.Areas) shown.Areas.Add(SKRect.Inflate(_scale.MapRect(area), 1, 1)); // soft edges reach out
        }
        shown.SeenIn = _frame;
        shown.Turn = _shown.Count;
        _shown.Add(shown);
        bool isKept = _frame - shown.ChangedIn >= Rest || !IsLarge(shown);
        if (isKept != shown.IsKept) Mark(shown);
        if (isKept && _background.A <= 0)
            foreach (var area in shown.Areas) _picture!.Cover(area);
        return shown.IsKept = isKept;
    }

    bool IsLarge(Shown shown)
    {
        var sight = _picture!.Sight;
        float covered = 0;
        foreach (var area in shown.Areas)
            if (SKRect.Intersect(area, sight) is { IsEmpty: false } seen) covered += seen.Width * seen.Height;
        return covered > sight.Width * sight.Height * Large;
    }

    void Mark(Shown shown)
    {
        foreach (var area in shown.Areas) _picture!.Mark(area);
    }
}

/// <summary>What a kept picture remembers of a thing on it.</summary>
sealed class Shown(KeptLayer on)
{
    public KeptLayer On => on;

    public Look Look;

    /// <summary>Where it shows, in pixels of the picture.</summary>
    public readonly List<SKRect> Areas = [];

    /// <summary>Its place in the order, and the frames in which it was last seen and last changed.</summary>
    public int Turn, SeenIn, ChangedIn;
    public bool IsKept;

    public bool Reaches(SKRect view)
    {
        foreach (var area in Areas)
            if (view.IntersectsWithInclusive(area)) return true;
        return false;
    }
}

/// <summary>As long as this stays equal, a thing looks the same.</summary>
readonly record struct Look(int Place, int Changes, int Material, bool IsThere);
