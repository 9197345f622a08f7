namespace Town;

/// <summary>The menu's button for the gifts that returning players get.</summary>
public sealed class ComeBackEntry : MainMenuButton
{
    public override bool IsOpen => moduleComeBack.IsComeBack();

    public override bool HasNews => moduleComeBack.CanGetReward();

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleComeBack, ModuleComeBack.EVENT_COMEBACK_UPDATE)];

    /// <summary>The letter comes first.</summary>
    protected override void OnTapped()
    {
        if (moduleComeBack.CanShowFuncView()) ComeBackFuncView.Show();
        else ComeBackView.Show();
    }
}
