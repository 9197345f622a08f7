namespace Town;

/// <summary>The menu's button for the gifts that returning players get.</summary>
public sealed class ComeBackEntry : MainMenuButton
{
    public override bool IsOpen => ZOZire.moduleComeBack.IsComeBack();

    public override bool HasNews => ZOZire.moduleComeBack.CanGetReward();

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleComeBack, ModuleComeBack.EVENT_COMEBACK_UPDATE)];

    /// <summary>The letter comes first.</summary>
    protected override void OnTapped()
    {
        if (ZOZire.moduleComeBack.CanShowFuncView()) ComeBackFuncView.Show();
        else ComeBackView.Show();
    }
}
