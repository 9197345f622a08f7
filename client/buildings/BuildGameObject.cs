namespace Town;

public enum BuildingAIState { Idle, Work }

/// <summary>A building on the map, and the base of all that do something of their own.</summary>
[ForBuildings(BuildType.PoultryFood, BuildType.LivestockFood)]
public partial class BuildGameObject : BaseGameObject
{
    public MapBuildingConfig build_config;

    /// <summary>Something waits to be collected.</summary>
    protected bool hasOutput;
    protected BuildingAIState ai_state;

    public int GetBuildType() => build_config.type;

    public bool IsCanPlant() => GetBuildType() == (int)BuildType.Plant;

    public bool IsPoultry() => GetBuildType() == (int)BuildType.Poultry;

    public bool IsLiveStock() => GetBuildType() == (int)BuildType.Livestock;

    public bool IsAutoOutput() => GetBuildType() == (int)BuildType.AutoOutput;

    public bool IsStarStoneEntrance() => GetBuildType() == (int)BuildType.DeepWellEntrance;

    public int[] GetOutPutID() => build_config.compose_item_id;

    public int[] GetOutputNum() => build_config.compose_item_num;

    public int GetTotalDurability() => build_config.total_cost;

    /// <summary>It keeps the fog shut until it is finished.</summary>
    public bool IsUnlockFog() => build_config.unlock_fog != 0 && m_data.status != 0;

    /// <summary>The level that the player needs for it.</summary>
    public int GetLevelLimited() => build_config.unlock.FirstOrDefault();

    public bool IsLevelLimited() => ZOZire.moduleUser.GetLevel() < GetLevelLimited();

    /// <summary>For tips, which hide meanwhile.</summary>
    public bool IsEditing(bool editEnd) => !editEnd && MapCameraController.instance.CurEditingObj == this;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        build_config = MapBuildingConfig.GetRow(data.resource_id)!;
    }

    // ---- what kinds of buildings do in their own way

    /// <param name="editEnd">It was being edited until now.</param>
    public virtual void RefreshTips(bool editEnd, params object?[] objs) { }

    public virtual bool IsWorking() => false;

    public virtual bool CanSell => false;

    public virtual bool CanStore => false;

    public virtual bool CanRotate => false;

    /// <summary>After each update of the bubbles above it.</summary>
    public virtual void OnUpdateCurrentOutputHudsEnd() { }
}
