namespace Town;

// Where a record gets its values from: the server, its table, another record.
public partial class BaseGameObjectData
{
    void Take(Player.MapItem item)
    {
        (resource_id, type) = (item.ResourceId, (OBJECT_TYPE)item.ResourceType);
        (style, status) = (item.Style, item.Status);
        (queue_num, can_edit) = (item.QueueNum, item.CanEdit);
        (LeftCost, left_count, cd_time) = (item.LeftCost, item.LeftCount, item.CDTime);
        (target_item_ids, build_lock_item_ids, mine_sub_task_id) = (item.TargetItemIds, item.BuildLockItemIds, item.MineSubTaskId);
        (trader_id, light_name) = (item.TraderId, item.LightName);
        (question_id, current_question) = (item.QuestionId, item.CurrQuestion);
        out_put = [.. item.Outputs ?? []];
        logic_pos = MapManager.Instance.Index2Pos(item.PosId);
        if (item.ActiveTime > 0) active_time = item.ActiveTime;
    }

    /// <summary>Takes over what the server says. What the player holds stays where it is.
    /// The caller takes the record off its cells before and puts it back on them after.</summary>
    public void UpdateDatasFromServer(Player.MapItem server_data)
    {
        var (before, locks, held) = ((type, resource_id), (target_item_ids, build_lock_item_ids), (logic_pos, style));
        Take(server_data);
        if (mBaseGameObject is not { } live) return;
        if (before != (type, resource_id))
        {
            DestoryGameObject(now: true);
            MapManager.Instance.CreateGameObject(this, Replaced);
            return;
        }
        (live.ServerLogicPos, live.ServerLogicStyle) = (logic_pos, style);
        if (live.IsInHand) (logic_pos, style) = held;
        live.SetModelName(GetResName(), null, needForceRefresh: locks != (target_item_ids, build_lock_item_ids));
        if (live is not BuildGameObject building || !building.IsPoultry() && !building.IsLiveStock()) live.SetLogicPosition(logic_pos);
        live.ChangeLight(light_name);
        (live as BuildGameObject)?.RefreshTaskHud();
    }

    void Replaced(BaseGameObject? live)
    {
        if (live is null) return;
        live.SetLogicPosition(logic_pos);
        (live.ServerLogicPos, live.ServerLogicStyle) = (logic_pos, style);
        sorting_order--; // so that the next order counts as a change
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    public void UpdateDataFromOtherObjectData(BaseGameObjectData other)
    {
        (id, resource_id, type) = (other.id, other.resource_id, other.type);
        (style, status) = (other.style, other.status);
        (LeftCost, queue_num, can_edit) = (other.LeftCost, other.queue_num, other.can_edit);
        (out_put, logic_pos) = ([.. other.out_put], other.logic_pos);
        (task_id, lock_task_id) = (other.task_id, other.lock_task_id);
        (trader_id, story_id) = (other.trader_id, other.story_id);
        (target_item_ids, build_lock_item_ids, mine_sub_task_id) =
            (other.target_item_ids, other.build_lock_item_ids, other.mine_sub_task_id);
        (light_name, question_id, current_question) = (other.light_name, other.question_id, other.current_question);
    }

    /// <summary>Fills in a record of which the server knows nothing.</summary>
    /// <param name="isCreate">Whether it is a new object, not one of the map's layout.</param>
    public void FillStaticDataFromTpl(bool isCreate)
    {
        if (type == OBJECT_TYPE.RESOURCE && ZOZire.moduleTpl.GetMapResourceTpl(resource_id) is { } resource)
        {
            LeftCost = resource.cost;
            if (isCreate) left_count = resource.totalCount;
        }
        if (type != OBJECT_TYPE.BUILD || ZOZire.moduleTpl.GetMapBuildingTpl(resource_id) is not { } building) return;
        if (isCreate) queue_num = building.FreePlaces;
        if (building.HasStrength) LeftCost = building.totalCost;
        else if (isCreate && building.logic == QMConfig.LOGIC_TYPE_BOX) status = Construction.UNUSED;
    }
}
