namespace Town;

/// <summary>The travelling traders of the map.</summary>
public sealed class MapTraderDataManager
{
    public static MapTraderDataManager Instance { get; } = new();

    /// <summary>What the older protocol says about them.</summary>
    [ForScripts] readonly Dictionary<int, Player.BusinessmanInfo> _dict = [];

    public void UpdateFromServer(List<Player.BusinessmanInfo> data)
    {
        foreach (var trader in data) _dict[trader.BusinessmanId] = trader;
        EventManager.Instance.PostEvent(EventConfig.TRADER_INFO_UPDATE);
    }

    public void ClearTraderInfo() => _dict.Clear();

    /// <summary>How far the player is with a trader, by the id of the trader's object on the map.</summary>
    public Player.BusinessmanInfo? GetTraderInfoByID(int id) => moduleOrder.GetOrderBusinessManInfo(id)?.AsPlayerBusinessmanInfo();
}
