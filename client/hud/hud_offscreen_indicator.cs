namespace Town;

/// <summary>Points from the edge of the screen to something outside the view, for a while. During stories its time stands still.</summary>
public sealed class hud_offscreen_indicator : hud_base
{
    public Node obj_indicator, indicator;

    /// <summary>One of these is shown: the general one, that for a chest, or that for a shared chest.</summary>
    public Node[] img_default;

    /// <summary>What the margin is a share of: 0 the width of the screen, 1 its height.</summary>
    public int boundMatchMode;
    public float boundRatio = 0.1f;

    BaseGameObject? _target;
    float _remainTime;

    public void SetData(BaseGameObject target, float duration, int type)
    {
        for (int i = 0; i < img_default.Length; i++) img_default[i].SetActive(i == (type is 1 or 2 ? type : 0));
        _target = target;
        _remainTime = duration;
        obj_indicator.OnTap(() => GuideArrow.Show(target, needOffset: false, needMove: true, needHide: true));
        obj_indicator.SetActive(false);
    }

    protected override void LateUpdate()
    {
        if (_target is null) return;
        if (StoryDataManager.Instance.IsCurrentStoryPlaying())
        {
            obj_indicator.SetActive(false);
            return;
        }
        _remainTime -= Clock.Delta;
        if (_remainTime <= 0 || !_target.Exists()) Hide();
        else if (Camera.Main.OrNull() is { } camera) Point(camera.ToScreen(_target.GetCenterWorldPos()).xy());
    }

    void Point(Vector2 at)
    {
        var screen = CanvasScalerEx.screenSize;
        bool isOutside = at.X <= 0 || at.Y <= 0 || at.X >= screen.X || at.Y >= screen.Y;
        obj_indicator.SetActive(isOutside);
        if (!isOutside) return;
        var way = at - screen / 2;
        indicator.LocalAngles = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        Node.LocalPosition = GUIManager.Instance.ScreenPosToUIPos(new(EdgePoint(way, screen, boundMatchMode, boundRatio) + screen / 2, 0));
    }

    /// <summary>Where the line to the target leaves the rectangle on which the arrow runs.</summary>
    /// <param name="way">From the middle of the screen, in pixels.</param>
    public static Vector2 EdgePoint(Vector2 way, Vector2 screen, int matchMode, float ratio)
    {
        var bound = screen / 2 - new Vector2((matchMode == 1 ? screen.Y : screen.X) * ratio);
        return way * MathF.Min(bound.X / MathF.Max(MathF.Abs(way.X), 1e-3f), bound.Y / MathF.Max(MathF.Abs(way.Y), 1e-3f));
    }

    public void Hide()
    {
        if (_target is { } target) GUIManager.Instance.HUDController?.RemoveOffScreenIndicator(target);
        _target = null;
        _remainTime = 0;
    }
}
