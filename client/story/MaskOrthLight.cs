namespace Town;

/// <summary>Darkness over windows and menus that leaves a rectangle lit, such as one button.</summary>
public sealed class MaskOrthLight : Component
{
    /// <summary>The name of its node. Stories wait for a tap on it when a tap anywhere will do.</summary>
    public const string NAME = "Mask_orthLight";

    const float TWEEN_DURATION = 0.2f;

    Image _rawImage;
    Material _mat;

    public static MaskOrthLight? Instance { get => field.OrNull(); private set; }

    protected override void OnCreated()
    {
        Instance = this;
        _rawImage = Node.Add<Image>();
        _rawImage.Material = _mat = new("OrthMask") { Name = "instance_common_orth" };
        _rawImage.Hits = false;
        _rawImage.Enabled = false;
        EventListener.Get(Node).onClick = static _ => { }; // without a listener, stories wouldn't hear of taps here
    }

    /// <param name="width">Half the width, as a share of the canvas. So are half the height and the centre; the rest is in units.</param>
    public void FocusOn(float alpha, float width, float height, Vector2 center, float softness, float radius, Action? callback)
    {
        SetLight(width, height, center, softness, radius);
        _rawImage.Hits = StoryDataManager.Instance.current_button_name != "";
        FadeTo(alpha, callback);
    }

    /// <param name="radius">The radius of the corners, and also the room around the element.</param>
    public void FoucsOnUIItem(Node item, float alpha, float softness, float radius, Action? callback)
    {
        if (GUIManager.Instance is not { canvasScaler: { } canvas, m_ui_camera: { } camera }) return;
        var (min, max) = item.Rect.Area;
        var center = camera.ToScreen(item.ToWorld(new((min + max) / 2, 0))).xy() / CanvasScalerEx.screenSize;
        FocusOn(alpha, (radius + (max.X - min.X) / 2) / canvas.width, (radius + (max.Y - min.Y) / 2) / canvas.height, center,
            softness, radius, callback);
    }

    public void UnFocus(Action? callback)
    {
        _rawImage.Hits = false;
        FadeTo(0, () =>
        {
            _rawImage.Enabled = false;
            callback?.Invoke();
        });
    }

    /// <summary>Lights the rectangle at once, for authors.</summary>
    [ForScripts] public void SetData(float alpha, float width, float height, Vector2 center, float softness, float radius)
    {
        SetLight(width, height, center, softness, radius);
        _rawImage.Enabled = true;
        _mat.SetFloat("_Alpha", alpha);
    }

    void SetLight(float width, float height, Vector2 center, float softness, float radius)
    {
        _mat.SetVector("_Center", new(center, 0, 0));
        _mat.SetFloat("_width", width);
        _mat.SetFloat("_height", height);
        _mat.SetFloat("_Softness", softness);
        _mat.SetFloat("_Radius", radius);
    }

    /// <summary>Fades the darkness. A fade that is still under way is completed first.</summary>
    void FadeTo(float alpha, Action? callback)
    {
        foreach (var tween in Tweens.Of(_mat).ToArray()) tween.CutShort();
        _rawImage.Enabled = true;
        _mat.Float("_Alpha", alpha, TWEEN_DURATION).OnComplete(() => callback?.Invoke());
    }
}
