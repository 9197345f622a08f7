namespace Town.Tests;

/// <summary>Base of tests that begin in the town, with the main menu on the screen.</summary>
public abstract class MenuTest : GameTest
{
    protected static GUIManager Windows => GUIManager.Instance;

    protected static MainMenuView? Menu => moduleView.GetLayout(LayoutType.MainMenuView) as MainMenuView;

    protected MenuTest(string ticket = "told", int map = 1) : base(sampleWorld: true)
    {
        Start();
        Until(() => Windows.IsInit);
        Enter(ticket);
        LoadMap(map);
        Windows.ShowMainMenu();
        Until(() => Menu is { isShow: true });
        Step(40);
    }

    /// <summary>Closes all windows but the menu, such as those that greet the player.</summary>
    protected void CloseWindows()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
    }
}
