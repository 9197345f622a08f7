namespace Town;

/// <summary>Whoever has not said who he is may still do so.</summary>
public sealed class RealNameEntry : MainMenuEntry
{
    const int UNKNOWN_AGE = 1;

    protected override LayoutType Window => LayoutType.RealNameView;

    public override bool IsOpen => ZOZire.moduleUser.IsOpenRealName() && ZOZire.moduleUser.GetAgeStage() == UNKNOWN_AGE;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleUser, ModuleUser.EVENT_REALNAME_UPDATE)];

    protected override void OnTapped() => RealNameView.Show(-1);
}
