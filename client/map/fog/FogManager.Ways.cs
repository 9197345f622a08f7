namespace Town;

// The way to something that still lies under fog.
public partial class FogManager
{
    /// <summary>At home only lamps open the fog. Of those in sight that aren't lit yet, it is the one whose light gets to this cell,
    /// or the first if none does.</summary>
    public BaseGameObjectData? LampFor(Vector2i cell) =>
        MapManager.Instance.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.BUILD, status: > 0 } && data.mBaseGameObject.Exists() && !data.IsInFog()
                && moduleTpl.GetMapBuildingTpl(data.resource_id) is { unlockFog: > 0 })
            .MinBy(lamp => (!GetsTo(lamp, cell), MapBuildingConfig.GetRow(lamp.resource_id)?.unlock.FirstOrDefault(), lamp.resource_id));

    /// <summary>Whether a lamp will clear the fog from a cell.</summary>
    bool GetsTo(BaseGameObjectData lamp, Vector2i cell)
    {
        if (fog_grid_data is not { } fog) return false;
        var start = BlockOf(lamp.logic_pos);
        return Fog.Open([.. fog], width_, height_, start, block => block == start || LetsThrough(block), out _).Contains(BlockOf(cell));
    }

    static Vector2i BlockOf(Vector2i cell) => new(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK);

    /// <summary>What to say about fog that waits for a lamp for which the player's level is too low; null if he can light it now.</summary>
    public static string? LevelNeededText(BaseGameObjectData lamp) =>
        lamp.mBaseGameObject is BuildGameObject building && building.IsLevelLimited()
            ? UtilsFunc.I18n("ui.fog.level", lamp.DisplayName, building.GetLevelLimited())
            : null;
}
