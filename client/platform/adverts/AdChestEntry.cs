namespace Town;

/// <summary>The menu's button for a chest that can be opened by watching an advert, while there is one to watch.</summary>
public sealed class AdChestEntry : MainMenuButton
{
    const float REST = 60;

    Sequence? _seqAd;

    static int Left => moduleItem.GetAdChestEndTime() - Now;

    public override bool IsOpen =>
        moduleUser.IsAdOpen() && moduleSDK.IsAdRewardReady()
        && (Left > 0 || moduleItem.GetAdChestStatus() == RespCommon.AdChestData.WATCHED) && moduleItem.IsAdChestAnimEnd();

    protected override string[]? Icon => moduleTpl.GetItemTpl(Settings.AdChestItemId)?.icon;

    public override string Info => Left > 0 ? UtilsFunc.FormatCooldownTime(Left) : "";

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleItem, ModuleItem.EVENT_ADCHEST_UPDATE)];

    protected override void OnTapped() => AdChestView.Show();

    public override void Hear(object?[] news) => Log.Info("On ad chest refresh");

    protected override void Redraw()
    {
        base.Redraw();
        _seqAd ??= Node.Wobble(REST);
    }
}
