namespace Town;

/// <summary>Everything that hangs over the map: labels, costs, tips. It moves with the camera.</summary>
public sealed partial class HUDController : Component
{
    public void HideAllHUD() { }

    /// <summary>Puts every label where its object is on the screen now.</summary>
    public void UpdateAllHUD() { }

    /// <summary>A text that rises from a point of the world. While one with the same key is there, no other comes.</summary>
    public void AddTips(Vector3 world_pos, string text, string key) { }

    public void AddStaticTips(string text, string key, string color) { }

    public void SetResCostInfo(BaseGameObjectData data, bool show_nearby) { }

    public void RemoveCostHud(BaseGameObjectData data) { }

    public void SetResHoldInfo(BaseGameObjectData data) { }

    public void HideResHoldInfo() { }

    /// <summary>Labels lie as their objects do.</summary>
    public void SetHudTarget(Node hud, BaseGameObject target) { }

    public void Init() { }

    public void Hide3DTips() { }

    public void HideUITips() { }
}
