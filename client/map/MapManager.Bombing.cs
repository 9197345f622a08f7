namespace Town;

// What a bomb of some power takes with it, and the bang.
public partial class MapManager
{
    public bool IsGameObjectCanBomb(BaseGameObjectData? data) => false;

    public int CalGuildMineRealCost(BaseGameObjectData data) => data.LeftCost;

    public Dictionary<int, int> GetBombIdsByDistance(Vector2i pos, int distance, Dictionary<int, int>? taken) => [];

    public int GetDictValuesSum(Dictionary<int, int> dict) => dict.Values.Sum();

    /// <summary>What is hit, with how much of each one's cost, from the middle outwards.</summary>
    public Dictionary<int, int> GetBombIds(Vector2i pos, int total_destroy) => [];

    public void GetBombResult(Vector2i pos, int total_destroy, out string sz_ids, out string sz_powers, out string check_powers) => sz_ids = sz_powers = check_powers = "";

    public Task RequestBomb(int bomb_id, Vector2i pos, int map_item_id, int map_resource_id, Action? callback, bool is_ad, bool is_mini) => Task.CompletedTask;

    public void SetBombingResultList(List<int>? ids)
    {
        _bombingResultList.Clear();
        if (ids is not null) _bombingResultList.AddRange(ids);
    }

    public BuildAirShipBomb? GetAirShipBomb() => null;

    public Vector2i GetAirshipBombPosition() => Vector2i.zero;

    public BaseGameObjectData? GetResLeftCostByBlockDict(Dictionary<int, BaseGameObjectData>? dict) => dict?.Values.FirstOrDefault(static data => data.resource_id > RES_BEGIN);
}
