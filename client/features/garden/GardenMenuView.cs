namespace Town;

/// <summary>The main menu of the garden.</summary>
public sealed class GardenMenuView : MainMenuBase
{
    public Node btn_home;

    protected override void WireTaps()
    {
        base.WireTaps();
        btn_home.OnTap(static () => MapManager.Instance.LoadMap(ZOZire.moduleTpl.GetHomeMapId().ToInt(), force: false));
    }
}
