namespace Town;

/// <summary>The badge over a decorated building while there is something new for one.</summary>
public sealed class HudDecorate : Component
{
    public Image rawIcon;

    public void SetData(BuildDecorateGameObject building)
    {
        Node.OnTap(building.OnClick);
        if (ZOZire.moduleTpl.GetMapBuildingParamTpl(building.GetConfigID())?.GetParam("hudIcon")?.Split('|') is [var bundle, var picture])
            rawIcon.SetTexture(bundle, picture);
    }
}
