namespace Town;

/// <summary>Says that a building can become something better, and stays over it.</summary>
public sealed class hud_building_change_tips : Component
{
    BuildGameObject? obj;

    public void SetData(BuildGameObject building) => obj = building;

    protected override void LateUpdate()
    {
        if (obj.Exists()) Node.LocalPosition = obj.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);
    }
}
