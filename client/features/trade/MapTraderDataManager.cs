namespace Town;

/// <summary>The travelling traders of the map.</summary>
public sealed partial class MapTraderDataManager
{
    public static MapTraderDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateFromServer(List<Player.BusinessmanInfo> data) { }

    [Unbuilt] public void ClearTraderInfo() { }

    /// <summary>How far the player is with the trader who stands there as this object.</summary>
    [Unbuilt] public Player.BusinessmanInfo? GetTraderInfoByID(int id) => null;
}
