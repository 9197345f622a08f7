namespace Town;

/// <summary>Other looks for buildings.</summary>
public sealed partial class ModuleBuildingAppearance : ModuleBase
{
    /// <summary>The look that the player is trying on; empty when there is none.</summary>
    public string GetPreviewAppearanceIdByBuildingId(string buildingId) => "";

    /// <summary>Null when the player doesn't own this look.</summary>
    public BuildingAppearanceData? GetBuildAppearanceById(string appearanceId) => null;

    /// <summary>The player is trying on a look.</summary>
    public bool isPreview => false;
}
