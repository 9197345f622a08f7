namespace Town;

/// <summary>Asks somebody into the player's guild.</summary>
public static class GuildInviteView
{
    [Unbuilt] public static void Show(string playerId, string name, Action? onHide) => UnbuiltAttribute.Window();
}
