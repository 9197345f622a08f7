/*
 * Shows the charge of the cheese wheel in the main menu, as text and as a bar. Both take the row
 * for the wheel's level from Row and the animated progress from the module, and the events in News
 * tell of changes.
 */
namespace Town;

/// <summary>The cheese wheel's entry in the main menu, with how far the next turn is saved up.</summary>
public sealed class TurntableEntry : MainMenuButton
{
    static ModuleLotteryTurntable Wheel => ZOZire.moduleLotteryTurntable;

    /// <summary>
    /// Null without wheel data, a row or a positive threshold, so the divisions below never meet a
    /// zero.
    /// </summary>
    static TplLotteryTurntable? Row =>
        Wheel.GetBaseData() is { } wheel && ZOZire.moduleTpl.GetLotteryTurntableTpl(wheel.level) is { chargeThreshold: > 0 } row
            ? row
            : null;

    public override bool IsOpen => Wheel.GetBaseData() is not null;

    public override bool HasNews => Wheel.CanSpinSelfTurntable() || Wheel.CanUpgrade();

    public override string Info => Row switch
    {
        null => "",
        var row when IsFull(row) => UtilsFunc.I18n("ui.turntable.max"),
        var row => $"{Wheel.GetAnimProgress() % row.chargeThreshold / TplLotteryTurntable.POINT}"
            + $"/{row.chargeThreshold / TplLotteryTurntable.POINT}"
    };

    /// <summary>
    /// With a threshold of 100, progress 250 gives 0.5. At 3 charges of 3, progress 300 would leave
    /// 0, so the full case comes first.
    /// </summary>
    protected override float? Progress => Row switch
    {
        null => null,
        var row when IsFull(row) => 1,
        var row => Wheel.GetAnimProgress() % row.chargeThreshold / (float)row.chargeThreshold
    };

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Wheel, ModuleLotteryTurntable.EVENT_BASE_UPDATE), (Wheel, ModuleLotteryTurntable.EVENT_PROGRESS_UPDATE)];

    protected override void OnTapped() => LotteryTurntableView.Show();

    static bool IsFull(TplLotteryTurntable row) => Wheel.GetAnimProgress() / row.chargeThreshold == row.maxCharges;
}
