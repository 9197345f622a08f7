namespace Town;

/// <summary>Something that is cleared for what it gives. The mining itself is the map's business.</summary>
public sealed class ResourceGameObject : BaseGameObject
{
    TplMapResource? Row => ZOZire.moduleTpl.GetMapResourceTpl(GetConfigID());

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (ZOZire.moduleOtherUser.Viewing) return;
        Listen(ZOZire.moduleStory, ModuleStory.EVENT_STORY_START, _UpdateResCostInfo);
        Listen(ZOZire.moduleStory, ModuleStory.EVENT_STORY_END, _UpdateResCostInfo);
        Listen(ZOZire.moduleMap, ModuleMap.EVENT_REFRESH_HUD_COST, _UpdateResCostInfo);
    }

    /// <summary>What grows back changes its model when it has.</summary>
    public override void UpdatePerSecond()
    {
        if (Row is { cdTime: > 0 }) SetModelName(m_data.GetResName());
    }

    public override void OnModelHideChange(bool setting) => ShowGuidedCost();

    public override void OnHold()
    {
        if (MapCameraController.instance.InputStatus == MapInputStatus.Normal && Row is { mineType: not 0 })
            MapManager.Instance.OnShowResInfo(m_data);
    }

    void _UpdateResCostInfo(string eventName, object?[] param) => ShowGuidedCost();

    /// <summary>The guide keeps the cost of some resources in view, as long as one can tap them.</summary>
    void ShowGuidedCost()
    {
        if (m_data.map_guide_index <= 0 || GUIManager.Instance.HUDController is not { } hud) return;
        if (IsHideModel() || StoryDataManager.Instance.IsCurrentStoryPlaying() || !current_child_obj.Exists() || m_data.IsInFog()
                || m_data.LeftCost < 1)
            hud.RemoveCostHud(m_data);
        else hud.AddGuidedCostInfo(m_data);
    }
}
