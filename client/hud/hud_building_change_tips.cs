namespace Town;

/// <summary>Says that a building can become something better.</summary>
public sealed class hud_building_change_tips : Component
{
    public void SetData(BuildGameObject building) { }
}
