namespace Town;

/// <summary>The menu's button for a chest that can be opened by watching an advert, while there is one to watch.</summary>
public sealed class AdChestEntry : MainMenuButton
{
    const float REST = 60;

    Sequence? _seqAd;

    static ModuleItem Items => ZOZire.moduleItem;

    static int Left => Items.GetAdChestEndTime() - TimeManager.Instance.GetServerTime();

    public override bool IsOpen =>
        ZOZire.moduleUser.IsAdOpen() && ZOZire.moduleSDK.IsAdRewardReady()
        && (Left > 0 || Items.GetAdChestStatus() == RespCommon.AdChestData.WATCHED) && Items.IsAdChestAnimEnd();

    protected override string[]? Icon => ZOZire.moduleTpl.GetItemTpl(ZOZire.Settings.AdChestItemId)?.icon;

    public override string Info => Left > 0 ? UtilsFunc.FormatCooldownTime(Left) : "";

    public override IEnumerable<(ModuleBase?, string)> News => [(Items, ModuleItem.EVENT_ADCHEST_UPDATE)];

    protected override void OnTapped() => AdChestView.Show();

    public override void Hear(object?[] news) => Log.Info("On ad chest refresh");

    protected override void Redraw()
    {
        base.Redraw();
        _seqAd ??= Node.Wobble(REST);
    }
}
