namespace Town;

/// <summary>Over an empty nest house: when the next egg will come, or why none does.</summary>
public sealed class PoultryyardInfoView : BubbleView
{
    protected override int Height => 230;

    public Node no_poultry_root, poultry_remain_root;
    public Text lbl_remain_time;

    /// <summary>Seconds; -1 for hungry birds, -2 for none.</summary>
    int _shown = int.MinValue;

    public static void Show(BuildGameObject yard) => Open<PoultryyardInfoView>(view => view.Begin(yard));

    protected override void LateUpdate()
    {
        if (!build_obj.Exists()) return;
        base.LateUpdate();
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        var next = AnimalDataManager.Instance.GetRecentlyPoultryData();
        int left = next is null ? -2 : next.GetRemainTime() is > 0 and var seconds ? seconds : next.FindFeedData() is null ? -1 : -2;
        if (left == _shown) return;
        _shown = left;
        no_poultry_root.SetActive(left == -2);
        poultry_remain_root.SetActive(left != -2);
        lbl_remain_time.Value = left < 0 ? UtilsFunc.I18n("tips.findfood") : UtilsFunc.formatH2M2S2Timer(left);
    }
}

/// <summary>Over a bird that can't lay because the nest house is full, with the way there.</summary>
public sealed class PoultryyardFullView : BubbleView
{
    public Node btnGo;

    protected override int Height => 290;

    protected override void OnCreated() => btnGo.OnTap(() =>
    {
        Hide();
        TaskDataManager.Instance.GotoBuilding(QMConfig.BUILDING_ID_POULTRYYARD, goto_in_fog: false, go_fog_first: false,
            zoomType: ZoomType.Stay);
    });

    public static void Show(BuildGameObject bird) => Open<PoultryyardFullView>(view => view.Begin(bird));
}
