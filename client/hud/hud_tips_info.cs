namespace Town;

/// <summary>A short message that rises and fades, over the map or in the middle of the screen.</summary>
public sealed class hud_tips_info : hud_base
{
    const float LIFE = 3, WAY = 100, MARGIN = 24;

    public Text lblTips;

    public string Said { get; private set; } = "";

    string key_ = "";
    bool isLogicFollow_;
    int _timer;

    public void SetData(string value, string key, string color) => SetData(Vector3.Zero, value, key, isLogicFollow: false, color);

    public void SetData(Vector3 world_pos, string value, string key, bool isLogicFollow, string color)
    {
        (key_, isLogicFollow_, Said) = (key, isLogicFollow, value);
        Node.SetActive(true);
        lblTips.Value = color == "FFFFFF" ? value : $"<color=#{color}>{value}</color>";
        lblTips.Color = Color.White with { A = 0 };
        Tweens.Kill(lblTips);
        Tweens.Kill(lblTips.Node);
        lblTips.Node.LocalPosition = Vector3.Zero;
        lblTips.Node.LocalMoveY(WAY, LIFE);
        lblTips.Fade(1, LIFE / 2).SetLoops(2, LoopKind.BackAndForth);
        if (isLogicFollow) UpdatePosition(world_pos);
        else followType = HudFollowType.None;
        TimerManager.Instance.DestroyTimer(_timer);
        _timer = TimerManager.Instance.DelayCallFunc(_ => HideTipsInfo(), LIFE);
    }

    /// <summary>What stands at an edge still says all of it on the screen.</summary>
    public override void UpdatePosition()
    {
        base.UpdatePosition();
        if (GUIManager.Instance.ugui_cache_root?.Rect.Area is not var (from, to)) return;
        var place = Node.LocalPosition;
        float half = MathF.Min(lblTips.PreferredWidth, lblTips.Node.Rect.Width) / 2 + MARGIN;
        if (place.X < from.X || place.X > to.X || to.X - from.X < 2 * half) return;
        Node.LocalPosition = place with { X = Math.Clamp(place.X, from.X + half, to.X - half) };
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
