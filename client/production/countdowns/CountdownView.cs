namespace Town;

/// <summary>A small window over a building that says when something there will be ready. It closes at that moment.</summary>
public abstract class CountdownView : BubbleView
{
    public Text lbl_remain_time;

    int _shown = -1;

    internal override bool MayCost => true;

    protected override void Begin(BaseGameObject building)
    {
        _shown = -1;
        base.Begin(building);
    }

    /// <summary>Seconds that are left.</summary>
    protected abstract int RemainTime { get; }

    /// <summary>Called whenever a second has passed.</summary>
    protected virtual void OnSecond(int left) { }

    protected override void LateUpdate()
    {
        if (!build_obj.Exists()) return;
        base.LateUpdate();
        int left = RemainTime;
        if (left == _shown) return;
        _shown = left;
        lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        OnSecond(left);
        if (left == 0) Hide();
    }
}
