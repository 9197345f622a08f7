namespace Town;

// What is drawn in front of what. Changes only mark it as stale; the late step of a frame works it out.
public partial class MapManager
{
    const int SHIP_LAYERS = 30;
    const float ORDER_INTERVAL = 0.3f;

    bool _sortingOrderDirty, _needUpdateVisibleObject;
    float _lastUpdateOrderTime;

    public void UpdateAllUnitSortingOrder() => _sortingOrderDirty = true;

    /// <summary>Updates orders and free cells, after all other work of the frame.</summary>
    protected override void LateUpdate()
    {
        if (_sortingOrderDirty && TimeManager.time - _lastUpdateOrderTime > ORDER_INTERVAL)
        {
            _sortingOrderDirty = false;
            UpdateSortingOrder();
            _lastUpdateOrderTime = TimeManager.time;
        }
        if (_needUpdateVisibleObject) UpdateAllVisibleObjectNow();
        FogManager.Instance.LateUpdate();
    }

    /// <summary>Gives every object as many drawing orders as the pieces of its model take.
    /// Finished ground lies below all that stands on it.</summary>
    void UpdateSortingOrder()
    {
        int skipped = MapCameraController.instance.CurEditingObj?.GetID() ?? 0;
        int order = DrawingOrder.STANDING, groundOrder = DrawingOrder.GROUND;
        var pens = new List<LivestockBuildGameObject>();
        // Somebody who shared a cell holds none once its owner has gone on, but still stands there.
        var left = m_dict_scene_obj_datas.Values
            .Where(data => data.type == OBJECT_TYPE.ACTOR && GetGameObjectByPos(data.logic_pos) is null)
            .ToLookup(static data => data.logic_pos);
        foreach (var data in new BackToFront(m_dict_scene_obj_datas.Values, OwnerAt, skipped).Sort())
        {
            int layers = 1;
            if (data.mBaseGameObject is { } live)
            {
                int offset = _GetRenderOrderOffset(data);
                if (live.IsFlying)
                {
                    data.SetSortingOrder(order + DrawingOrder.FLYING + offset);
                    continue;
                }
                data.SetSortingOrder((IsFinishedGround(data) ? groundOrder++ : order) + offset);
                layers = live is BuildMerchantShipGameObject ? SHIP_LAYERS : live.render_order_offset + offset + 1;
                if (live is BuildMerchantShipGameObject) map_bg_com.OrNull()?.SetHoleSortingOrder(order + SHIP_LAYERS - 1);
                if (live is LivestockBuildGameObject pen) pens.Add(pen);
            }
            foreach (var other in data.GetAllRegister())
            {
                if (other.id == skipped) continue;
                int offset = _GetRenderOrderOffset(other);
                bool isFlying = other.mBaseGameObject is { IsFlying: true };
                other.SetSortingOrder(order + offset + (isFlying ? DrawingOrder.FLYING : 0));
                if (!isFlying) layers = Math.Max(layers, (other.mBaseGameObject?.render_order_offset ?? 0) + offset + 1);
                if (other.mBaseGameObject is LivestockBuildGameObject pen) pens.Add(pen);
            }
            order += layers;
        }
        for (int i = 0; i < pens.Count; i++) pens[i].UpdateHudOrder(i - pens.Count);

        BaseGameObjectData? OwnerAt(int x, int y) => GetRegistObj(x, y) ?? left[new(x, y)].FirstOrDefault();
    }

    static bool IsFinishedGround(BaseGameObjectData data) =>
        data is { type: OBJECT_TYPE.BUILD, IsFinished: true } && MapBuildingConfig.GetRow(data.resource_id) is { isGround: not 0 };

    /// <summary>What is drawn over what on the same cells: floors and fields lowest, then people, other things, and bombs on top.</summary>
    static int _GetRenderOrderOffset(BaseGameObjectData data)
    {
        if (data.type == OBJECT_TYPE.ACTOR) return 1;
        if (data.type != OBJECT_TYPE.BUILD || MapBuildingConfig.GetRow(data.resource_id) is not { } row) return 2;
        if (row.walkable != 0 && data.IsFinished) return 0;
        return (BuildType)row.type switch
        {
            BuildType.Field => 0,
            BuildType.Bomb or BuildType.MiniBomb => 3,
            _ => 2
        };
    }
}
