/*
 * Fills a grid with the places of one player. For the player's own shelf the list also holds
 * places still to be had, so obj_empty appears only without those too.
 */
namespace Town;

/// <summary>One player's places on the garden's market.</summary>
public sealed class PlantingTradingItem : Component
{
    public GridView stall_scroll;
    public Node obj_empty;

    public void SetData(string playerId, bool isMine)
    {
        var places = isMine ? modulePlantTrading.GetSelfPlantingData() : modulePlantTrading.GetPlayerPlantingData(playerId);
        obj_empty.SetActive(places.Count == 0);
        stall_scroll.Show<PlantingTradingStallItem>(places.Count, (cell, i) => cell.SetData(places[i], isMine, playerId));
    }
}
