namespace Town;

/// <summary>The main menu of the home map and of all maps without one of their own.</summary>
public sealed class MainMenuView : MainMenuBase
{
    public override bool IsStaticDepth => true;
}
