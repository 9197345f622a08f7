namespace Town;

/// <summary>The sign that a building can be changed into a better one. A tap on it counts as a tap on the building.</summary>
public sealed class hud_building_change_tips : Component
{
    public void SetData(BuildGameObject building) => Node.OnTap(() => MapManager.Instance.OnClickSceneObj(building, show_nearby: true));
}
