namespace Town;

// Leads the player to where something is found or done.
public partial class ModuleItem
{
    public void ItemGoLogic([ForScripts] object itemId, object goLogicId) => GotoWithLogicParams(moduleTpl.GetGoLogicTpl(goLogicId));

    /// <summary>Leads the player where a row says. If that is on another map, goes on once they have arrived there.</summary>
    public void GotoWithLogicParams(TplGoLogic? row)
    {
        if (row is null) return;
        var tasks = TaskDataManager.Instance;
        tasks.ForgetErrands();
        if (int.TryParse(row.goMapId, out int map) && MapManager.Instance?.GetSceneID() is { } scene && map != scene)
        {
            if (row.goLogic != "goMap") moduleTask.tplGoLogic = row;
            if (moduleTpl.GetMainMapId(row.goMapId) == $"{scene}") tasks.GotoSubMapEntry(map);
            else tasks.GotoMapID(map);
            return;
        }
        tasks.GotoWithLogicParams(row.goLogic, row.itemNums, row.goInFog != 0, row.goFogFirst != 0, row.goMultiTargets != 0, row.goMapId, 0,
            -1, row.wayPoints, row.wayPointStartIndexes);
    }
}
