namespace Town;

// The way to something that still lies under fog.
public partial class FogManager
{
    /// <summary>At home only lamps open the fog, one after the other: the first that is in sight and not lit yet.</summary>
    public static BaseGameObjectData? NextLamp() =>
        MapManager.Instance.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.BUILD, status: > 0 } && data.mBaseGameObject.Exists() && !data.IsInFog()
                && ZOZire.moduleTpl.GetMapBuildingTpl(data.resource_id) is { unlockFog: > 0 })
            .MinBy(static data => (MapBuildingConfig.GetRow(data.resource_id)?.unlock.FirstOrDefault(), data.resource_id));
}
