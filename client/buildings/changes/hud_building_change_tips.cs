namespace Town;

/// <summary>Says that a building can become something better. A tap on it is a tap on the building.</summary>
public sealed class hud_building_change_tips : Component
{
    public void SetData(BuildGameObject building) => Node.OnTap(() => MapManager.Instance.OnClickSceneObj(building, show_nearby: true));
}
