namespace Town;

/// <summary>The button of the main menu for players who haven't given their real name yet.</summary>
public sealed class RealNameEntry : MainMenuEntry
{
    public override bool IsOpen => moduleUser.IsOpenRealName() && moduleUser.GetAgeStage() == QMConfig.REALNAME_AGEGRADE_NONE;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleUser, ModuleUser.EVENT_REALNAME_UPDATE)];

    protected override void OnTapped() => RealNameView.Show(-1);
}
