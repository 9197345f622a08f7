using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// The picture of a world in which little moves: only where something has changed, or where the camera has just arrived, it is
/// painted anew. What is large and never rests, like the shadows of clouds, is painted over it in every frame, and so is all that
/// lies in front of that.
/// </summary>
sealed class KeptView
{
    const int Rest = 60;        // frames without a change, until something large counts as still
    const float Large = 1 / 8f; // of the screen

    sealed record Part(Camera Camera, List<Renderer> Still, List<Renderer> Live);

    Carpet? _carpet;
    object? _shownFor;
    SKMatrix _scale;
    List<Shown> _shown = [], _shownBefore = [];
    int _frame, _latest;

    /// <summary>How many points were painted anew for the last frame.</summary>
    public int Painted { get; private set; }

    /// <summary>Draws the first of these cameras and those after it that look at the same place; says how many they were.</summary>
    public int Draw(SKCanvas canvas, IReadOnlyList<Camera> cameras)
    {
        var (toCanvas, background) = (cameras[0].ToCanvas, cameras[0].Background);
        var parts = new List<Part> { new(cameras[0], [], []) };
        foreach (var camera in cameras.Skip(1).TakeWhile(camera => camera is { Frozen: null, Background.A: <= 0 } && camera.ToCanvas == toCanvas)) parts.Add(new(camera, [], []));

        bool isZooming = _scale.ScaleX != toCanvas.ScaleX;
        _scale = SKMatrix.CreateScale(toCanvas.ScaleX, toCanvas.ScaleY);
        if (isZooming || background.A < 1)
        {
            Forget();
            foreach (var part in parts) Drawing.Draw(canvas, part.Camera);
            return parts.Count;
        }
        Prepare((Screen.Width, Screen.Height, Drawing.Gpu, background));
        var origin = new SKPoint(MathF.Round(toCanvas.TransX), MathF.Round(toCanvas.TransY)); // what is kept only moves by whole points
        _carpet!.Look(SKRect.Create(-origin.X, -origin.Y, Screen.Width, Screen.Height));
        Sort(parts);
        Painted = 0;
        _carpet.Paint((canvas, area) =>
        {
            Painted += (int)(area.Width * area.Height);
            canvas.DrawColor(background.ToSkia(), SKBlendMode.Src);
            canvas.Translate(-toCanvas.TransX, -toCanvas.TransY);
            foreach (var part in parts) Drawing.Draw(canvas, part.Camera, part.Still.Where(renderer => renderer.Shown!.Reaches(area)));
        });
        canvas.Save();
        canvas.Translate(origin.X, origin.Y);
        _carpet.CopyTo(canvas);
        canvas.Translate(-toCanvas.TransX, -toCanvas.TransY);
        foreach (var part in parts) Drawing.Draw(canvas, part.Camera, part.Live);
        canvas.Restore();
        return parts.Count;
    }

    public void Drop()
    {
        _carpet?.Dispose();
        (_carpet, _shownFor, _scale) = (null, null, default);
        Forget();
    }

    void Forget()
    {
        _carpet?.Clear();
        _shown.Clear();
        _frame += 2; // nobody was there in the last one
    }

    void Prepare(object shownFor)
    {
        if (shownFor.Equals(_shownFor)) return;
        _carpet?.Dispose();
        (_carpet, _shownFor) = (new(Screen.Width, Screen.Height), shownFor);
        Forget();
    }

    /// <summary>Finds what is in sight, and marks where something has changed.</summary>
    void Sort(List<Part> parts)
    {
        _frame++;
        _latest = -1;
        (_shown, _shownBefore) = (_shownBefore, _shown);
        var view = _scale.Invert().MapRect(_carpet!.Sight);
        bool isStill = true;
        foreach (var part in parts)
            foreach (var renderer in Drawing.InSight(part.Camera, view))
            {
                isStill = isStill && renderer.CanBeKept && Follow(renderer);
                (isStill ? part.Still : part.Live).Add(renderer);
            }
        foreach (var shown in _shownBefore)
            if (shown.SeenIn != _frame && shown.IsKept) Mark(shown);
        _shownBefore.Clear();
    }

    /// <summary>False when it is better painted in every frame.</summary>
    bool Follow(Renderer renderer)
    {
        var (look, shown) = (renderer.Look, renderer.Shown ??= new());
        bool isNew = shown.SeenIn != _frame - 1, hasChanged = !isNew && shown.Look != look;
        if (isNew) (shown.IsKept, shown.ChangedIn) = (false, _frame - Rest);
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
        if (isNew || hasChanged) (shown.Look, shown.Areas) = (look, [.. renderer.Areas.Select(area => SKRect.Inflate(_scale.MapRect(area), 1, 1))]); // soft edges reach out
        (shown.SeenIn, shown.Turn) = (_frame, _shown.Count);
        _shown.Add(shown);
        bool isKept = _frame - shown.ChangedIn >= Rest || !IsLarge(shown);
        if (isKept != shown.IsKept) Mark(shown);
        return shown.IsKept = isKept;
    }

    bool IsLarge(Shown shown)
    {
        var sight = _carpet!.Sight;
        float covered = 0;
        foreach (var area in shown.Areas)
            if (SKRect.Intersect(area, sight) is { IsEmpty: false } seen) covered += seen.Width * seen.Height;
        return covered > sight.Width * sight.Height * Large;
    }

    void Mark(Shown shown)
    {
        foreach (var area in shown.Areas) _carpet!.Mark(area);
    }
}

/// <summary>What the kept picture remembers of a thing.</summary>
sealed class Shown
{
    public Look Look;

    /// <summary>In points of the carpet.</summary>
    public SKRect[] Areas = [];

    /// <summary>Its place in the order, and frames.</summary>
    public int Turn, SeenIn, ChangedIn;
    public bool IsKept;

    public bool Reaches(SKRect view)
    {
        foreach (var area in Areas)
            if (view.IntersectsWithInclusive(area)) return true;
        return false;
    }
}

/// <summary>Two equal ones of a thing mean that it looks the same.</summary>
readonly record struct Look(int Place, int Changes, int Material, bool IsThere);
