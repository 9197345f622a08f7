namespace Town;

/// <summary>The main menu of the guild's mine.</summary>
public sealed class GuildMineMenuView : MainMenuBase
{
    public Node btn_home;

    protected override void WireTaps()
    {
        base.WireTaps();
        btn_home.OnTap(static () => MapManager.Instance.LoadMap(ZOZire.moduleTpl.GetHomeMapId().ToInt(), force: false));
    }
}
