namespace Town;

/// <summary>A tree, a rock or anything else that is cleared for what it gives. MapManager does the clearing.</summary>
public sealed class ResourceGameObject : BaseGameObject
{
    TplMapResource? Row => moduleTpl.GetMapResourceTpl(GetConfigID());

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        Listen(moduleStory, ModuleStory.EVENT_STORY_START, _UpdateResCostInfo);
        Listen(moduleStory, ModuleStory.EVENT_STORY_END, _UpdateResCostInfo);
        Listen(moduleMap, ModuleMap.EVENT_REFRESH_HUD_COST, _UpdateResCostInfo);
    }

    /// <summary>Changes the model of a resource that has grown back.</summary>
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

    /// <summary>Keeps the cost of resources with a map_guide_index in view, as long as they can be tapped.</summary>
    void ShowGuidedCost()
    {
        if (m_data.map_guide_index <= 0 || GUIManager.Instance.HUDController is not { } hud) return;
        if (IsHideModel() || StoryDataManager.Instance.IsCurrentStoryPlaying() || !current_child_obj.Exists() || m_data.IsInFog()
                || m_data.LeftCost < 1)
            hud.RemoveCostHud(m_data);
        else hud.AddGuidedCostInfo(m_data);
    }

    public override (string? NameId, IEnumerable<int> Items) GetYield()
    {
        IEnumerable<string> ids = [.. Row?.endOutputIds ?? [], .. Row?.outputIds ?? []];
        if (moduleMap.GetMapItem($"{m_data.id}") is { } item && (item.totalOutput?.Count > 0 || item.endOutput?.Count > 0))
        {
            var unfinished = (item.totalOutput ?? []).Where(total => (item.output?.GetValueOrDefault(total.Key, -1) ?? -1) < total.Value);
            ids = [.. (item.endOutput ?? []).Keys, .. unfinished.Select(static total => total.Key)];
        }
        return (Row?.nameId, ids.Select(static id => id.ToInt()));
    }
}
