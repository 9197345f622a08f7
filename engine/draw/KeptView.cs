using SkiaSharp;

namespace Town.Engine;

/// <summary>
/// The cached picture of a world in which little moves, see <see cref="KeptLayer"/>. What drifts, like fog, has a layer of its own in front
/// of the rest, which moves as a whole. While the camera zooms, the picture is stretched; afterwards it is painted sharp.
/// </summary>
sealed class KeptView
{
    /// <summary>How much smaller or larger than painted the picture may be shown.</summary>
    public const float MostStretched = 1.15f;

    const int Rest = 6; // frames without a zoom, until it is painted sharp: shorter than the pause between two notches of a wheel

    readonly KeptLayer _ground = new(), _drifting = new();
    float _scale, _paintedScale;
    int _rested;

    /// <summary>How many pixels were repainted for the last frame.</summary>
    public int Painted => _ground.Painted + _drifting.Painted;

    /// <summary>Draws the first of these cameras and those after it that look at the same place. Returns how many there were.</summary>
    public int Draw(SKCanvas canvas, IReadOnlyList<Camera> cameras)
    {
        var toCanvas = cameras[0].ToCanvas;
        var background = cameras[0].Background;
        int count = 1;
        while (count < cameras.Count && cameras[count] is { Background.A: <= 0 } next && next.ToCanvas == toCanvas) count++;

        float scale = toCanvas.ScaleX;
        _rested = scale == _scale ? _rested + 1 : 0;
        _scale = scale;
        if (_rested >= Rest || scale > _paintedScale * MostStretched || _paintedScale > scale * MostStretched) _paintedScale = scale;
        if (background.A < 1)
        {
            _ground.Forget();
            _drifting.Forget();
            for (int i = 0; i < count; i++) Drawing.Draw(canvas, cameras[i]);
            return count;
        }
        var layer = _ground;
        layer.Begin(toCanvas, _paintedScale, background, null);
        float square = EndlessPicture.Side / _paintedScale;
        for (int i = 0; i < count; i++)
            foreach (var renderer in Drawing.InSight(cameras[i], SKRect.Inflate(cameras[i].View, square, square)))
            {
                if (layer == _ground && renderer.Drift is { } drift) (layer = _drifting).Begin(toCanvas, _paintedScale, Color.Clear, drift);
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
        _paintedScale = 0;
    }
}
