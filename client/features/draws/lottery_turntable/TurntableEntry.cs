namespace Town;

/// <summary>The main menu's button for the player's wheel of fortune, with how far the next turn is saved up.</summary>
public sealed class TurntableEntry : MainMenuButton
{
    static ModuleLotteryTurntable LotteryTurntable => ZOZire.moduleLotteryTurntable;

    static TplLotteryTurntable? Row =>
        LotteryTurntable.GetBaseData() is { } turntable
        && ZOZire.moduleTpl.GetLotteryTurntableTpl(turntable.level) is { chargeThreshold: > 0 } row
            ? row
            : null;

    public override bool IsOpen => LotteryTurntable.GetBaseData() is not null;

    public override bool HasNews => LotteryTurntable.CanSpinSelfTurntable() || LotteryTurntable.CanUpgrade();

    public override string Info => Row switch
    {
        null => "",
        var row when IsFull(row) => UtilsFunc.I18n("ui.turntable.max"),
        var row => $"{LotteryTurntable.GetAnimProgress() % row.chargeThreshold / TplLotteryTurntable.POINT}"
            + $"/{row.chargeThreshold / TplLotteryTurntable.POINT}"
    };

    protected override float? Progress => Row switch
    {
        null => null,
        var row when IsFull(row) => 1,
        var row => LotteryTurntable.GetAnimProgress() % row.chargeThreshold / (float)row.chargeThreshold
    };

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(LotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE), (LotteryTurntable, ModuleLotteryTurntable.EVENT_PROGRESS_UPDATE)];

    protected override void OnTapped() => LotteryTurntableView.Show();

    static bool IsFull(TplLotteryTurntable row) => LotteryTurntable.GetAnimProgress() / row.chargeThreshold == row.maxCharges;
}
