using System.Collections;

namespace Town;

/// <summary>The light-beam puzzle of the current map: its pieces, when to trace the beam again, and which maps are solved.</summary>
public sealed partial class ModuleLaser : ModuleBase
{
    readonly HashSet<int> is_solveds = [];

    /// <summary>The pieces that a beam can meet, without stones that were cleared away.</summary>
    readonly HashSet<BaseGameObjectData> laser_nodes = [];

    bool update_laser_dirty = true;
    Routine? handle_update_laser_cor;

    /// <summary>Whether a gear is waiting for the server. Only one can be turned at a time.</summary>
    public bool isRequesting;

    public bool IsSolved => is_solveds.Contains(MapManager.CurMapId);

    public override void ClearUserCache()
    {
        base.ClearUserCache();
        is_solveds.Clear();
        OnMapLeft();
    }

    public override void OnMapReady()
    {
        GetSceneLaserObject();
        HandleUpdateLaserCor();
    }

    /// <summary>Removes the light, so that it doesn't show on the next map or in another town.</summary>
    public override void OnMapLeft()
    {
        laser_nodes.Clear();
        Clear();
    }

    // ---- which pieces there are

    static LaserObjType TypeOf(BaseGameObjectData data) =>
        data.type == OBJECT_TYPE.BUILD
            ? LaserPath.TypeOf(moduleTpl.GetMapBuildingTpl(data.resource_id)?.logic, data.status)
            : LaserObjType.None;

    public void GetSceneLaserObject()
    {
        laser_nodes.Clear();
        laser_nodes.UnionWith(MapManager.Instance.GetGameObjectDict().Values.Where(static data => TypeOf(data) != LaserObjType.None));
        SetUpdateLaserStatus();
    }

    public void SetUpdateLaserStatus() => update_laser_dirty = true;

    public override void OnObjectsChanged(RespMapDataUpdate news)
    {
        RpMapDelete(news.AsPlayerMapDelete());
        RpMapChange(news.change ?? []);
        OnMapInfoUpdate(news.AsPlayerMapData().mapItems);
    }

    /// <summary>Looks for the pieces again if one of them has vanished from the map.</summary>
    public void RpMapDelete(object data)
    {
        if (data is Player.MapDelete gone && Array.Exists(gone.ItemIdLists, IsPiece)) GetSceneLaserObject();
    }

    public void RpMapChange(RespCommon.MapItemInfo[] change)
    {
        if (Array.Exists(change, item => IsPiece(item.itemId.ToInt()))) GetSceneLaserObject();
    }

    bool IsPiece(int id) => laser_nodes.Any(piece => piece.id == id);

    public void OnMapInfoUpdate(List<Player.MapItem> newItems)
    {
        if (newItems.Exists(static item => moduleTpl.GetMapBuildingTpl(item.ResourceId) is { } row
                && LaserPath.TypeOf(row.logic, 1) != LaserObjType.None))
            GetSceneLaserObject();
    }

    // ---- when the beam is traced

    public void HandleUpdateLaserCor() => handle_update_laser_cor ??= CoroutineManager.instance.OrNull()?.StartRoutine(Watch());

    IEnumerator Watch()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (!update_laser_dirty || isRequesting
                    || laser_nodes.Any(static piece => piece.mBaseGameObject is BuildBaseLaserGameObject { isSpinning: true })
                    || !AllObjWithoutFogSetted())
                continue;
            UpdateLaser().Forget();
            RefreshAllAddIndicatorLight();
            update_laser_dirty = false;
        }
    }

    /// <summary>Whether all pieces outside the fog have their models, without which it isn't known where the beam meets them.</summary>
    bool AllObjWithoutFogSetted() =>
        laser_nodes.All(static piece => piece.GetFogGridType() != FogGridType.None
            || piece.mBaseGameObject is BuildBaseLaserGameObject { is_model_setted: true });

    public void RefreshAllAddIndicatorLight()
    {
        foreach (var piece in laser_nodes)
        {
            if (piece.mBaseGameObject is not BuildLaserGearGameObject { laserGearNode: { } lamps }) continue;
            lamps.ColumnRefreshAddIndicatorLight();
            lamps.ColumnRefreshNormalIndicatorLight();
        }
    }

    /// <summary>Traces the beam from its lamp, lights up what it meets, and tells the server when it has reached its target.</summary>
    public async Task UpdateLaser()
    {
        Clear();
        int mapId = MapManager.CurMapId;
        var pieces = laser_nodes.Where(static piece => piece.mBaseGameObject is BuildBaseLaserGameObject)
            .ToDictionary(static piece => piece.id, static piece => (BuildBaseLaserGameObject)piece.mBaseGameObject!);
        var steps = LaserPath.Trace([.. laser_nodes.Select(PieceOf)]);
        foreach (var piece in pieces.Values.Where(static piece => piece is not BuildLaserLauncherGameObject))
        {
            piece.isActive = false;
            piece.SetLightAnim(false);
        }
        foreach (var step in steps)
        {
            if (!pieces.TryGetValue(step.From.Id, out var from)) return;
            if (step.To is { } next && pieces.TryGetValue(next.Id, out var to))
            {
                to.isActive = true;
                to.in_direct = step.Direct;
            }
            if (step.Result == LaserCastResult.None) return;
            from.SetLightAnim(true);
            switch (step.Result)
            {
                case LaserCastResult.Block: CreateSpark(from.m_data, from.in_direct); break;
                case LaserCastResult.NoReciever: CreateEmmiterContinuously(from.m_data, LaserPath.Opposite(step.Direct)); break;
                case LaserCastResult.Success: CreateLaserLine(from.m_data, pieces[step.To!.Id].m_data); break;
                case LaserCastResult.Solved:
                    from.TriggerFinAnim();
                    CreateSpark(from.m_data, from.in_direct);
                    if (!is_solveds.Contains(mapId) && await Connected(mapId)) is_solveds.Add(mapId);
                    break;
            }
        }
    }

    static LaserPiece PieceOf(BaseGameObjectData piece)
    {
        var opens = moduleTpl.GetMapBuildingParamTpl(piece.resource_id);
        return new(piece.id, TypeOf(piece), piece.logic_pos, LaserPath.Opening(opens?.open1, piece.style),
            LaserPath.Opening(opens?.open2, piece.style), piece.GetFogGridType() != FogGridType.None);
    }

    // ---- requests

    static async Task<bool> Connected(int mapId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqCheckLaser($"{mapId}"))) return false;
        StoryDataManager.Instance.CheckLaserConnectedStory();
        return true;
    }

    public static Task<bool> RotatingLaser(int posId, object itemId, int style) =>
        moduleNet.SendOnceAsync(new ReqRotatingLaser(moduleMap.curMapId, posId, $"{itemId}", style));
}
