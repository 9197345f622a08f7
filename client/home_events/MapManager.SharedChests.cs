namespace Town;

public partial class MapManager
{
    /// <summary>Removes shared chests that the server no longer knows from the player's town, one after the other.</summary>
    public void RemoveAllExpiredSharedChest()
    {
        if (!moduleMap.IsAtHome) return;
        string[] expired = [.. m_dict_scene_obj_datas.Values.Where(static data => data.mBaseGameObject is BuildSharedChestGameObject)
            .Select(static data => $"{data.id}").Where(static id => !moduleHomeEvent.HasSharedChestData(id))];
        Remove().Forget();

        async Task Remove()
        {
            foreach (string id in expired) await moduleHomeEvent.DeleteSharedChestManual(id);
        }
    }
}
