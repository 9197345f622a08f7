namespace Town;

/// <summary>Finds a travelling trader by the id of the trader's object on the map. The records themselves are in
/// <see cref="ModuleOrder"/>.</summary>
public sealed class MapTraderDataManager
{
    public static MapTraderDataManager Instance { get; } = new();

    public void UpdateFromServer(List<Player.BusinessmanInfo> data) => EventManager.Instance.PostEvent(EventConfig.TRADER_INFO_UPDATE);

    /// <summary>Does nothing: there is no list here any more.</summary>
    [ForScripts] public void ClearTraderInfo() { }

    /// <summary>How far the player is with a trader.</summary>
    public Player.BusinessmanInfo? GetTraderInfoByID(int id) => ZOZire.moduleOrder.GetOrderBusinessManInfo(id)?.AsPlayerBusinessmanInfo();
}
