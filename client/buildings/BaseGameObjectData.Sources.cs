namespace Town;

// Where a record gets its values from: the server, its table, another record.
public partial class BaseGameObjectData
{
    void CopyFrom(Player.MapItem item)
    {
        resource_id = item.ResourceId;
        type = (OBJECT_TYPE)item.ResourceType;
        style = item.Style;
        status = item.Status;
        queue_num = item.QueueNum;
        can_edit = item.CanEdit;
        LeftCost = item.LeftCost;
        left_count = item.LeftCount;
        cd_time = item.CDTime;
        target_item_ids = item.TargetItemIds;
        build_lock_item_ids = item.BuildLockItemIds;
        mine_sub_task_id = item.MineSubTaskId;
        trader_id = item.TraderId;
        light_name = item.LightName;
        question_id = item.QuestionId;
        current_question = item.CurrQuestion;
        out_put = [.. item.Outputs ?? []];
        logic_pos = MapManager.Instance.Index2Pos(item.PosId);
        if (item.ActiveTime > 0) active_time = item.ActiveTime;
    }

    /// <summary>Takes over what the server says. What the player holds stays where it is.
    /// The caller takes the record off its cells before and puts it back on them after.</summary>
    public void UpdateDatasFromServer(Player.MapItem server_data)
    {
        var before = (type, resource_id);
        var locks = (target_item_ids, build_lock_item_ids);
        var held = (logic_pos, style);
        CopyFrom(server_data);
        if (mBaseGameObject is not { } live) return;
        if (before != (type, resource_id))
        {
            DestoryGameObject(now: true);
            MapManager.Instance.CreateGameObject(this, Replaced);
            return;
        }
        live.ServerLogicPos = logic_pos;
        live.ServerLogicStyle = style;
        if (live.IsInHand) (logic_pos, style) = held;
        live.SetModelName(GetResName(), null, needForceRefresh: locks != (target_item_ids, build_lock_item_ids));
        if (live is not BuildGameObject building || (!building.IsPoultry() && !building.IsLiveStock())) live.SetLogicPosition(logic_pos);
        live.ChangeLight(light_name);
        (live as BuildGameObject)?.RefreshTaskHud();
    }

    void Replaced(BaseGameObject? live)
    {
        if (live is null) return;
        live.SetLogicPosition(logic_pos);
        live.ServerLogicPos = logic_pos;
        live.ServerLogicStyle = style;
        sorting_order--; // so that the next order counts as a change
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    public void UpdateDataFromOtherObjectData(BaseGameObjectData other)
    {
        id = other.id;
        resource_id = other.resource_id;
        type = other.type;
        style = other.style;
        status = other.status;
        LeftCost = other.LeftCost;
        queue_num = other.queue_num;
        can_edit = other.can_edit;
        out_put = [.. other.out_put];
        logic_pos = other.logic_pos;
        task_id = other.task_id;
        lock_task_id = other.lock_task_id;
        trader_id = other.trader_id;
        story_id = other.story_id;
        target_item_ids = other.target_item_ids;
        build_lock_item_ids = other.build_lock_item_ids;
        mine_sub_task_id = other.mine_sub_task_id;
        light_name = other.light_name;
        question_id = other.question_id;
        current_question = other.current_question;
    }

    /// <summary>Fills in a record of which the server knows nothing.</summary>
    /// <param name="isCreate">Whether it is a new object, not one of the map's layout.</param>
    public void FillStaticDataFromTpl(bool isCreate)
    {
        if (type == OBJECT_TYPE.RESOURCE && moduleTpl.GetMapResourceTpl(resource_id) is { } resource)
        {
            LeftCost = resource.cost;
            if (isCreate) left_count = resource.totalCount;
        }
        if (type != OBJECT_TYPE.BUILD || moduleTpl.GetMapBuildingTpl(resource_id) is not { } building) return;
        if (isCreate) queue_num = building.FreePlaces;
        if (building.HasStrength) LeftCost = building.totalCost;
        else if (isCreate && building.logic == QMConfig.LOGIC_TYPE_BOX) status = Construction.UNUSED;
    }
}
