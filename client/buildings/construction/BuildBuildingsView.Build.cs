namespace Town;

// What the build button does: effects, the request, the reward, and after the last stage the fog that the building kept shut.
public partial class BuildBuildingsView
{
    public async Task RequestBuildBuilding()
    {
        if (is_upgrade_lock || targetData is not { } site || MapBuildingConfig.GetRow(site.resource_id) is not { } row) return;
        is_upgrade_lock = true;
        int id = site.id;
        int buildingId = site.resource_id;
        int stage = site.status;
        int next = Construction.After(stage, StagesOf(row));
        var found = new MapManager.TriggerParams();
        string? fogData = next == Construction.FINISHED && row.unlock_fog != 0 ? OpenFog(site, found) : null;

        site.mBaseGameObject?.PlayBuildEffects(isFinished: next == Construction.FINISHED);
        bool isBuilt = await HideIf(moduleMap.BuildUpgrade(id, buildingId, stage, found, fogData,
            () => TellStories(id, buildingId, next, found)));
        is_upgrade_lock = false;
        if (isBuilt)
        {
            string sound = moduleTpl.GetMapBuildingParamTpl(buildingId)?.buildSound ?? "";
            SoundManager.Instance.PlayEffect(sound != "" ? sound : "build_building");
            return;
        }
        FogManager.Instance.Close(found);
        if (isShow) Refresh();
    }

    /// <summary>Opens the fog that the building kept shut. Returns the new fog of the map, or null when none has opened.</summary>
    static string? OpenFog(BaseGameObjectData site, MapManager.TriggerParams found)
    {
        FogManager.Instance.CheckUnlockFog(site, found);
        if (!found.fog_changed) return null;
        FogManager.Instance.UpdateFogEdgeEffect();
        return Convert.ToBase64String(FogManager.Instance.GetFogData()!);
    }

    /// <summary>Starts the stories that follow. Called after the player has seen the reward.</summary>
    static void TellStories(int id, int buildingId, int status, MapManager.TriggerParams found)
    {
        MapManager.TellFound(found);
        StoryDataManager.Instance.CheckBuiltStories(id, buildingId, status);
        moduleMap.SetBuildingDataStutas(moduleMap.curMapId, $"{id}", status);
    }
}
