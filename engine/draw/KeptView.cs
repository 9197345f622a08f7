using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// The picture of a world in which little moves, see <see cref="KeptLayer"/>. What drifts, like fog, has a layer of its own in front
/// of the rest: there it moves as a whole.
/// </summary>
sealed class KeptView
{
    readonly KeptLayer _ground = new(), _drifting = new();
    float _scale;

    /// <summary>How many points were painted anew for the last frame.</summary>
    public int Painted => _ground.Painted + _drifting.Painted;

    /// <summary>Draws the first of these cameras and those after it that look at the same place; says how many they were.</summary>
    public int Draw(SKCanvas canvas, IReadOnlyList<Camera> cameras)
    {
        var (toCanvas, background) = (cameras[0].ToCanvas, cameras[0].Background);
        int count = 1;
        while (count < cameras.Count && cameras[count] is { Frozen: null, Background.A: <= 0 } next && next.ToCanvas == toCanvas) count++;

        bool isZooming = _scale != 0 && _scale != toCanvas.ScaleX; // the next frame will too: what is painted now is not worth keeping
        _scale = toCanvas.ScaleX;
        if (isZooming || background.A < 1)
        {
            _ground.Forget();
            _drifting.Forget();
            for (int i = 0; i < count; i++) Drawing.Draw(canvas, cameras[i]);
            return count;
        }
        var layer = _ground;
        layer.Begin(toCanvas, background, null);
        float square = Carpet.Side * cameras[0].UnitsPerPixel;
        for (int i = 0; i < count; i++)
            foreach (var renderer in Drawing.InSight(cameras[i], SKRect.Inflate(cameras[i].View, square, square)))
            {
                if (layer == _ground && renderer.Drift is { } drift) (layer = _drifting).Begin(toCanvas, Color.Clear, drift);
                layer.Add(cameras[i], renderer);
            }
        _ground.Draw(canvas);
        if (layer == _drifting) _drifting.Draw(canvas);
        else _drifting.Forget();
        return count;
    }

    public void Drop()
    {
        _ground.Drop();
        _drifting.Drop();
        _scale = 0;
    }
}
