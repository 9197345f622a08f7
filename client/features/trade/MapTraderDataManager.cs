namespace Town;

/// <summary>The travelling traders of the map.</summary>
public sealed partial class MapTraderDataManager
{
    public static MapTraderDataManager Instance { get; } = new();

    public void UpdateFromServer(List<Player.BusinessmanInfo> data) { }

    public void ClearTraderInfo() { }

    /// <summary>How far the player is with the trader who stands there as this object.</summary>
    public Player.BusinessmanInfo? GetTraderInfoByID(int id) => null;
}
