namespace Town;

// Buildings that are mounted on another one, each with a record of its own.
public partial class BuildGameObject
{
    public bool hasMountPoint => false;

    public void HandlePartitions() { }

    public BaseGameObject? GetMainBuildObj() => m_data.isPartition ? MapManager.Instance.GetGameObjectData(m_data.buildId)?.mBaseGameObject : this;
}
