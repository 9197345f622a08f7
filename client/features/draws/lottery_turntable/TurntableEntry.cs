/*
 * Turns the module's animated progress into the button's text and bar, so both move along with the
 * bar in the wheel's window. Row is null without data or a positive threshold, which keeps the
 * divisions below from dividing by zero.
 */
namespace Town;

/// <summary>The main menu's button for the player's wheel of fortune, with how far the next turn is saved up.</summary>
public sealed class TurntableEntry : MainMenuButton
{
    static TplLotteryTurntable? Row =>
        moduleLotteryTurntable.GetBaseData() is { } turntable
        && moduleTpl.GetLotteryTurntableTpl(turntable.level) is { chargeThreshold: > 0 } row
            ? row
            : null;

    public override bool IsOpen => moduleLotteryTurntable.GetBaseData() is not null;

    public override bool HasNews => moduleLotteryTurntable.CanSpinSelfTurntable() || moduleLotteryTurntable.CanUpgrade();

    /// <summary>
    /// The remainder is what counts towards the next turn. With a threshold of 5 points and 12
    /// points in all, two turns are complete and the text is "2/5".
    /// </summary>
    public override string Info => Row switch
    {
        null => "",
        var row when IsFull(row) => UtilsFunc.I18n("ui.turntable.max"),
        var row => $"{moduleLotteryTurntable.GetAnimProgress() % row.chargeThreshold / TplLotteryTurntable.POINT}"
            + $"/{row.chargeThreshold / TplLotteryTurntable.POINT}"
    };

    protected override float? Progress => Row switch
    {
        null => null,
        var row when IsFull(row) => 1,
        var row => moduleLotteryTurntable.GetAnimProgress() % row.chargeThreshold / (float)row.chargeThreshold
    };

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE),
            (moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_PROGRESS_UPDATE)];

    protected override void OnTapped() => LotteryTurntableView.Show();

    /// <summary>
    /// Whole turns are counted by integer division. A full wheel needs its own case, since its
    /// remainder is 0 and would look like an empty bar.
    /// </summary>
    static bool IsFull(TplLotteryTurntable row) => moduleLotteryTurntable.GetAnimProgress() / row.chargeThreshold == row.maxCharges;
}
