namespace Town;

/// <summary>The menu's button for the season pass, with the edition that the player has and the time until it ends.</summary>
public sealed class SeasonPassEntry : MainMenuButton
{
    static SeasonPassData? Pass => moduleSeasonPass.GetSeasonPassData();

    public override bool IsOpen => Pass is not null;

    public override bool HasNews => moduleSeasonPass.GetSeasonPassRewardStatus();

    protected override string[]? Icon =>
        moduleTpl.GetSeasonPassTpl(Pass!.seasonId) is not { } row ? null
        : Pass.isAdvance > 0 ? row.advanceIcon
        : Pass.isExtra > 0 ? row.extraIcon
        : row.passCommonIcon;

    public override string Info =>
        Pass is { } pass ? UtilsFunc.FormatCooldownTime(TimeManager.Instance.GetRemainTime(pass.endTime), onlyDays: true) : "";

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleSeasonPass, ModuleSeasonPass.SEASONPASS_INFO_UPDATE)];

    protected override void OnTapped() => SeasonPassView.Show();
}
