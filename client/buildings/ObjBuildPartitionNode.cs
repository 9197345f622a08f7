namespace Town;

/// <summary>A place in the model of a building on which one of its partitions stands.</summary>
public sealed class ObjBuildPartitionNode : Component
{
    public string partitionId = "";

    /// <summary>How far above the building the partition is drawn.</summary>
    public int extraOffset;

    [NonSerialized] BaseGameObject? _buildObj;

    /// <summary>Mounts an object and removes the one that stood here before.</summary>
    public void UpdateBuildObj(BaseGameObject? buildObj, int order)
    {
        if (buildObj != _buildObj || !_buildObj.Exists())
        {
            Clear();
            if (!buildObj.Exists()) return;
            _buildObj = buildObj;
            buildObj.Node.SetParent(Node, keepPlace: false);
            buildObj.Node.ResetPlace();
        }
        RefreshSortingOrder(order);
    }

    public void RefreshSortingOrder(int order) => _buildObj.OrNull()?.SetRenderSortingOrder(order + extraOffset);

    /// <summary>Removes what is mounted, with its record.</summary>
    public void Clear()
    {
        var mounted = _buildObj.OrNull();
        _buildObj = null;
        if (mounted is not null) MapManager.Instance.DestroyGameObject(mounted.GetID(), now: true, isBomb: false);
    }
}
