/*
 * Finds shared chests on the player's own home map that moduleHomeEvent holds no data for, and has
 * that module delete them.
 */
namespace Town;

public partial class MapManager
{
    /// <summary>Takes away what friends no longer open together, one after the other.</summary>
    public void RemoveAllExpiredSharedChest()
    {
        if (ZOZire.moduleOtherUser.Viewing || !ZOZire.moduleMap.IsHomeMap()) return;
        // Ids are copied to an array first, so the awaiting loop does not enumerate the live
        // dictionary.
        string[] expired = [.. m_dict_scene_obj_datas.Values.Where(static data => data.mBaseGameObject is BuildSharedChestGameObject)
            .Select(static data => $"{data.id}").Where(static id => !ZOZire.moduleHomeEvent.HasSharedChestData(id))];
        // Not awaited: the caller goes on while deletions may still be running.
        Remove().Forget();

        async Task Remove()
        {
            foreach (string id in expired) await ZOZire.moduleHomeEvent.DeleteSharedChestManual(id);
        }
    }
}
