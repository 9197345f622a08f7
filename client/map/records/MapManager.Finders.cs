namespace Town;

// Objects of one kind that a single feature asks for.
public partial class MapManager
{
    IEnumerable<BaseGameObjectData> OfType(BuildType type) =>
        Buildings.Where(data => MapBuildingConfig.GetRow(data.resource_id) is { } row && row.type == (int)type);

    // ---- moles

    public List<BuildMoleGameObject> FindMoleData() =>
        [.. m_dict_scene_obj_datas.Values.Select(static data => data.mBaseGameObject).OfType<BuildMoleGameObject>()];

    /// <summary>The number of the chest that holds the prize; empty when there is none.</summary>
    public string FindMoleRewardChest(TplWhackAMole tpl) =>
        m_dict_scene_obj_datas.Values.FirstOrDefault(data => $"{data.resource_id}" is var chest
                && (chest == tpl.defaultChestId || tpl.chestRewardIds.Contains(chest)))
            ?.id.ToString() ?? "";

    // ---- all objects at once

    public void EnableUpdatePerSecond(bool enabled)
    {
        foreach (var data in m_dict_scene_obj_datas.Values) data.mBaseGameObject?.EnableUpdatePerSecond(enabled);
    }

    [ForScripts] public void SetCameraBoundShow(bool show) { }
}
