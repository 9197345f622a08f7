/*
 * Keeps compose_index_cache in one shared instance; the list methods store nothing, so a
 * building's list is a new, empty one at every call.
 */
namespace Town;

/// <summary>What is being made where.</summary>
public sealed class ComposeDataManager
{
    public static ComposeDataManager Instance { get; } = new();

    [Unbuilt] public void UpdateComposeList(List<Player.ComposeItem> list) { }

    public readonly Dictionary<int, int> compose_index_cache = [];

    [Unbuilt] public void ClearListOnSwitchScene() { }

    [Unbuilt] public void ClearComposeList() { }

    [Unbuilt] public void Clear() { }

    [Unbuilt] public List<Player.ComposeItem> GetComposeListByBuilding(int id) => [];
}
