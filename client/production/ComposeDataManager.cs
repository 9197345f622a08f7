namespace Town;

/// <summary>What is being made where.</summary>
public sealed class ComposeDataManager
{
    public static ComposeDataManager Instance { get; } = new();

    public void UpdateComposeList(List<Player.ComposeItem> list) { }

    public readonly Dictionary<int, int> compose_index_cache = [];

    public void ClearListOnSwitchScene() { }

    public void ClearComposeList() { }

    public void Clear() { }

    public List<Player.ComposeItem> GetComposeListByBuilding(int id) => [];
}
