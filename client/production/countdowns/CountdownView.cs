namespace Town;

/// <summary>A small window over a building that says when something there will be ready. It goes when that has come, and when the menu goes.</summary>
public abstract class CountdownView : LayoutBase
{
    /// <summary>All of it; it follows the building.</summary>
    public Node place;
    public Text lbl_remain_time;

    protected BaseGameObject? build_obj;
    int _shown = -1;

    public override bool IsStaticDepth => true;

    public override void OnShow() => Listen(EventConfig.EVENT_MAIN_MENU_HIDE, _ => Hide());

    public override void OnHide() => build_obj = null;

    protected void Begin(BaseGameObject building)
    {
        (build_obj, _shown) = (building, -1);
        LateUpdate();
    }

    /// <summary>Seconds that are left.</summary>
    protected abstract int RemainTime { get; }

    /// <summary>A second has passed.</summary>
    protected virtual void OnSecond(int left) { }

    protected override void LateUpdate()
    {
        if (!build_obj.Exists()) return;
        place.LocalPosition = build_obj.GetUIPosition(false, false, 300, false);
        int left = RemainTime;
        if (left == _shown) return;
        _shown = left;
        lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        OnSecond(left);
        if (left == 0) Hide();
    }
}
