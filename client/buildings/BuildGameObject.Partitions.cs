namespace Town;

// Buildings that are mounted on another one, each with a record of its own.
public partial class BuildGameObject
{
    enum PartitionStyle { Whole, WholeWhenBuilt, WholeUntilBuilt, Alone }

    /// <summary>The places for partitions by their id; null when the model has none.</summary>
    Dictionary<string, ObjBuildPartitionNode>? dict_mount_points;

    public bool hasMountPoint => dict_mount_points is not null;

    public bool TryGetMountPoint(string partitionId, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ObjBuildPartitionNode? node)
    {
        node = dict_mount_points?.GetValueOrDefault(partitionId).OrNull();
        return node is not null;
    }

    /// <summary>Mounts a partition on its building, or all partitions of a building on it.</summary>
    public void HandlePartitions()
    {
        if (m_data.isPartition)
        {
            MountOnOwner();
            return;
        }
        ClearPartitions();
        var places = current_child_obj.OrNull()?.All<ObjBuildPartitionNode>(inactiveToo: true) ?? [];
        if (places.Count == 0) return;
        dict_mount_points = [];
        foreach (var place in places)
        {
            place.Node.ClearChildren();
            dict_mount_points[place.partitionId] = place;
        }
        RefreshPartitions();
    }

    void MountOnOwner()
    {
        if (GetMainBuildObj() is BuildGameObject owner && owner.TryGetMountPoint(m_data.partitionId, out var place))
            place.UpdateBuildObj(this, owner.render_order);
    }

    public void RefreshPartitions()
    {
        var map = MapManager.Instance;
        foreach (var place in dict_mount_points?.Values.ToArray() ?? [])
        {
            int globalId = Partition.GlobalId(GetID(), place.partitionId);
            if (map.GetGameObjectData(globalId) is { } present) place.UpdateBuildObj(present.mBaseGameObject, render_order);
            else if (!map.isCreateObjs && PartitionItem($"{globalId}", place.partitionId) is { } item)
            {
                item.style = GetStyle();
                map.CreateGameObject(new(item.AsPlayerMapItem()), null);
            }
        }
    }

    /// <summary>The server's record of a partition, or else one whose construction begins. Null when the tables don't know it.</summary>
    RespCommon.MapItemInfo? PartitionItem(string globalId, string partitionId)
    {
        if ((moduleOtherUser.Viewing ? moduleOtherUser.GetMapItem(globalId) : moduleMap.GetMapItem(globalId)) is { } known) return known;
        if (moduleTpl.GetMapBuildingPartition(GetConfigID(), partitionId.ToInt()) is not { } row)
        {
            Log.Error($"building {GetConfigID()} has no partition {partitionId}");
            return null;
        }
        return new()
        {
            mapId = moduleMap.curMapId,
            itemId = globalId,
            resourceType = QMConfig.MAPITEM_TYPE_BUILD,
            resourceId = row.id,
            status = Construction.Begin(row.StageCosts)
        };
    }

    /// <summary>Mounts a partition that was on the map before its building.</summary>
    public void CorrectPartition()
    {
        if (m_data.isPartition && Node.Parent == MapManager.Instance.m_map_root_obj) MountOnOwner();
    }

    public void ClearPartitions()
    {
        var places = dict_mount_points?.Values.ToArray() ?? [];
        dict_mount_points = null;
        foreach (var place in places) place.OrNull()?.Clear();
    }

    IEnumerable<BaseGameObjectData?> Partitions =>
        dict_mount_points?.Keys.Select(id => MapManager.Instance.GetGameObjectData(Partition.GlobalId(GetID(), id))) ?? [];

    public bool IsAllPartitionFinish() => Partitions.All(static part => part is { IsFinished: true });

    public bool IsPartitionComposing() =>
        Partitions.Any(static part => part?.mBaseGameObject is BuildComposeGameObject workshop && workshop.IsWorking());

    /// <summary>The building on which this part is mounted; anything else is itself.</summary>
    public BaseGameObject? GetMainBuildObj() =>
        m_data.isPartition ? MapManager.Instance.GetGameObjectData(m_data.buildId)?.mBaseGameObject : this;

    /// <summary>Some partitions answer to taps themselves, others leave it to their building.</summary>
    public override BaseGameObject? GetSelectableObj()
    {
        if (!m_data.isPartition) return this;
        var owner = moduleTpl.GetMapBuildingTpl(MapManager.Instance.GetGameObjectData(m_data.buildId)?.resource_id);
        return (PartitionStyle)(owner?.partitionBuildStyle ?? 0) switch
        {
            PartitionStyle.Alone => this,
            PartitionStyle.WholeUntilBuilt when m_data.IsFinished => this,
            PartitionStyle.WholeWhenBuilt when !m_data.IsFinished => this,
            _ => GetMainBuildObj()
        };
    }

    public override void SetRenderSortingOrder(int order)
    {
        base.SetRenderSortingOrder(order);
        foreach (var place in dict_mount_points?.Values.ToArray() ?? []) place.OrNull()?.RefreshSortingOrder(order);
    }
}
