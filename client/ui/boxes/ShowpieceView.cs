namespace Town;

/// <summary>Shows one thing, large and alone, which the player can turn with a finger. All other windows are hidden meanwhile.</summary>
public abstract class ShowpieceView : LayoutBase
{
    public Image mask;
    public DragRotateItem item;
    public float fade_in_time = 0.35f, fade_out_time = 0.2f;

    /// <summary>Windows that stay visible, as the main menu does.</summary>
    protected abstract LayoutType[] Staying { get; }

    /// <summary>Prizes and news stay visible: they close by themselves, which they couldn't do while hidden.</summary>
    static IEnumerable<LayoutType> Passing =>
        [LayoutType.ClaimRewardsView, LayoutType.SlotLogWindowView, .. GUIManager.Instance.Banners.Select(static banner => banner.type)];

    public override void OnShow()
    {
        GUIManager.Instance.SetLayoutsTempShowStatus(isShow: false, [GUIManager.Instance.MainMenuType, type, .. Staying, .. Passing]);
        item.Node.LocalAngles = Vector3.Zero;
        item.Reset();
        item.Node.LocalScale = new(0.1f);
        item.Node.Scale(1, fade_in_time);
        mask.Color = mask.Color with { A = 0 };
        mask.Fade(1, fade_in_time);
        before_hide_func = hide =>
        {
            item.Node.Scale(0, fade_out_time);
            mask.Fade(0, fade_out_time).OnEnd(hide);
        };
        Listen(EventConfig.EVENT_ESCAPE, Hide);
    }

    public override void OnHide() => GUIManager.Instance.SetLayoutsTempShowStatus(isShow: true, []);

    /// <summary>Makes it shine, unless the player has switched effects off for speed.</summary>
    protected void Shine(Image metal) =>
        item.Enabled = metal.GetOrAddComponent<SetMetallicMaterial>().Enabled = !SettingManager.Instance.IsSpeedModeOn;
}
