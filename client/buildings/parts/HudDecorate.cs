namespace Town;

/// <summary>The badge over a building that can be decorated, while there is a new part.</summary>
public sealed class HudDecorate : Component
{
    public Image rawIcon;

    public void SetData(BuildDecorateGameObject building)
    {
        Node.OnTap(building.OnClick);
        if (moduleTpl.GetMapBuildingParamTpl(building.GetConfigID())?.hudIcon is [var bundle, var picture])
            rawIcon.SetTexture(bundle, picture);
    }
}
