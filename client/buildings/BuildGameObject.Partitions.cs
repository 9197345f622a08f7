namespace Town;

// Buildings that are mounted on another one, each with a record of its own.
public partial class BuildGameObject
{
    public bool hasMountPoint => false;

    public void HandlePartitions() { }

    public void CorrectPartition() { }

    public void ClearPartitions() { }

    public bool IsAllPartitionFinish() => true;

    public bool IsPartitionComposing() => false;

    /// <summary>The building on which this part is mounted; anything else is itself.</summary>
    public BaseGameObject? GetMainBuildObj() => m_data.isPartition ? MapManager.Instance.GetGameObjectData(m_data.buildId)?.mBaseGameObject : this;
}
