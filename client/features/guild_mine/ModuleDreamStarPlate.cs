namespace Town;

/// <summary>The star plate.</summary>
public sealed class ModuleDreamStarPlate : ModuleBase
{
    public const string EVENT_PLATE_UPDATE = nameof(EVENT_PLATE_UPDATE);

    /// <summary>Null while the player has none.</summary>
    [Unbuilt] public RespDreamStarPlate.Plate? GetCurPlateData() => null;

    [Unbuilt] public bool IsUnlocked() => false;

    [Unbuilt] public bool HasNewBackgrounds() => false;

    /// <summary>Something new can be done to the plate.</summary>
    [Unbuilt] public bool ShowNotice() => false;

    [Unbuilt] public bool CanEdit() => true;

    public string[]? GetGemIcon(string tplId, bool isSelf) => ZOZire.moduleTpl.GetDreamStarPlateGemLevelTpl(tplId, 0)?.icon;

    [Unbuilt] public bool IsGemUpgradeMaterial(string itemId) => false;
}
