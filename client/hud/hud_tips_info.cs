namespace Town;

/// <summary>A short message that rises and fades, over the map or in the middle of the screen.</summary>
public sealed class hud_tips_info : hud_base
{
    /// <summary>The map brings what it talks about to the middle.</summary>
    const float ABOVE_THE_MIDDLE = 330;

    /// <summary>At the top of the screen counters and running discounts have their place.</summary>
    const float LIFE = 3, COMES = 0.15f, GOES = 0.5f, WAY = 60, MARGIN = 24, COUNTERS = 196;

    public Text lblTips;

    /// <summary>What rises.</summary>
    public Node plate;

    public string Said { get; private set; } = "";

    /// <summary>When it was said.</summary>
    public double Since { get; private set; }

    public bool IsFading => Clock.Time - Since > LIFE - GOES;

    string key_ = "";
    bool isLogicFollow_;
    int _timer;

    public void SetData(string value, string key, string color) => SetData(Vector3.Zero, value, key, isLogicFollow: false, color);

    public void SetData(Vector3 world_pos, string value, string key, bool isLogicFollow, string color)
    {
        (key_, isLogicFollow_, Said, Since) = (key, isLogicFollow, value, Clock.Time);
        Node.SetActive(true);
        lblTips.Value = color == "FFFFFF" ? value : $"<color=#{color}>{value}</color>";
        var whole = plate.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        Tweens.Kill(plate);
        (whole.Alpha, plate.LocalPosition) = (0, Vector3.Zero);
        plate.LocalMoveY(WAY, LIFE);
        whole.Fade(1, COMES).OnComplete(() => whole.Fade(0, GOES).SetDelay(LIFE - COMES - GOES));
        if (isLogicFollow)
        {
            Layouts.Run(); // its width decides how near the edge it may stand
            UpdatePosition(world_pos);
        }
        else (followType, Node.LocalPosition) = (HudFollowType.None, new(0, ABOVE_THE_MIDDLE, 0));
        TimerManager.Instance.DestroyTimer(_timer);
        _timer = TimerManager.Instance.DelayCallFunc(_ => HideTipsInfo(), LIFE);
    }

    /// <summary>Somebody has asked for it again while he could read it.</summary>
    public void Nod()
    {
        Tweens.Kill(lblTips.Node, complete: true);
        lblTips.Node.PunchScale(new(0.1f), 0.3f, vibrato: 2);
    }

    /// <summary>What stands at an edge still says all of it on the screen.</summary>
    public override void UpdatePosition()
    {
        base.UpdatePosition();
        if (GUIManager.Instance.ugui_cache_root?.Rect.Area is not var (from, to)) return;
        var place = Node.LocalPosition;
        var half = plate.Rect.Size / 2 + new Vector2(MARGIN);
        if (place.X < from.X - half.X || place.X > to.X + half.X || to.X - from.X < 2 * half.X || place.Y > to.Y + half.Y) return;
        Node.LocalPosition = place with { X = Math.Clamp(place.X, from.X + half.X, to.X - half.X), Y = MathF.Min(place.Y, to.Y - COUNTERS - WAY - half.Y) };
    }

    public void HideTipsInfoNow()
    {
        TimerManager.Instance.DestroyTimer(_timer);
        HideTipsInfo();
    }

    public void HideTipsInfo()
    {
        if (!this.Exists()) return;
        if (GUIManager.Instance.HUDController is { } hud)
            if (isLogicFollow_) hud.DeleteTips(key_);
            else
            {
                hud.DeleteStaticTips(key_);
                hud.DeleteStayTips(key_);
            }
        ObjectPoolManager.Instance.ReturnObject("layout", "hud_tips_info", Node, is_ui: true);
    }
}
