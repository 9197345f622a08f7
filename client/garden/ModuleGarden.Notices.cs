namespace Town;

// What the player has not seen yet. The marks are kept on this device, for each player.
public partial class ModuleGarden
{
    /// <summary>The marks that are kept. A thing marked as SEEN never counts as new again.</summary>
    const int NEW = 1, SEEN = 2;

    /// <inheritdoc cref="GameSettings.GardenExpItemId"/>
    public static string GardenExpItemId => Settings.GardenExpItemId;

    static string NoticeOf(string gId) => "gardenNotice_" + gId;

    /// <summary>Marks something as new or as seen.</summary>
    /// <param name="gId">A seed, a plant, a look for the beds, a tea or a pollen.</param>
    /// <param name="status">1 new, 0 not.</param>
    /// <param name="checkPrev">Whether it can be new only once, like plants and looks.</param>
    public void SetNotice(string gId, int status, bool checkPrev)
    {
        if (checkPrev && UtilsFunc.GetInt(NoticeOf(gId)) == SEEN) return;
        UtilsFunc.SetInt(NoticeOf(gId), status != 0 ? NEW : checkPrev ? SEEN : 0);
    }

    public bool GetNotice(string gId) => UtilsFunc.GetInt(NoticeOf(gId)) == NEW;

    /// <summary>Whether something of that kind is new.</summary>
    /// <param name="category">One of QMConfig.GARDEN_TYPE_*.</param>
    /// <param name="type">A family, or "all".</param>
    public bool HasNoticeInCategory(int category, string type)
    {
        IEnumerable<string>? ids = category switch
        {
            QMConfig.GARDEN_TYPE_SEED => GetSeedGIdsByType(type, isTrading: false),
            QMConfig.GARDEN_TYPE_PLANT => GetPlantGIdsByType(type, isTrading: false),
            QMConfig.GARDEN_TYPE_FIELD =>
                moduleBuildingAppearance.GetMapBuildingAppearanceList(Settings.PlantCultivationBuildingId)?.Select(static look => look.id),
            QMConfig.GARDEN_TYPE_REAGENT => GetReagentIds(),
            QMConfig.GARDEN_TYPE_POLLEN => GetPollenIdsByType(type),
            _ => null
        };
        return ids?.Any(GetNotice) == true;
    }

    /// <summary>Whether the storage holds anything new.</summary>
    public bool HasNotice() =>
        HasNoticeInCategory(QMConfig.GARDEN_TYPE_SEED, ALL) || HasNoticeInCategory(QMConfig.GARDEN_TYPE_REAGENT, "")
        || HasNoticeInCategory(QMConfig.GARDEN_TYPE_PLANT, ALL) || HasNoticeInCategory(QMConfig.GARDEN_TYPE_POLLEN, ALL)
        || HasNoticeInCategory(QMConfig.GARDEN_TYPE_FIELD, "");

    // ---- the handbook

    public bool HasHandbookData() => _handbookPlantDataList is not null && _handbookTypeDataList is not null;

    /// <summary>How many rewards wait in the handbook.</summary>
    public int GetHandbookNoticeCount() => _handbookPlantDataList is null ? 0 : CountNotices(null);

    public int GetHandbookNoticeCountByType(string type) => CountNotices(type);

    int CountNotices(string? type) =>
        (_handbookPlantDataList ?? [])
            .Count(entry => entry.HasReward && (type is null || moduleTpl.GetGardenPlantTpl(entry.plantId)?.type == type))
        + (_handbookTypeDataList ?? []).Count(entry => entry.HasReward && (type is null || entry.type == type));

    public RespGarden.HandbookPlantData? GetHandbookPlantDataById(string plantId) =>
        _handbookPlantDataList?.Find(entry => entry.plantId == plantId);

    public RespGarden.HandbookTypeData? GetHandbookTypeDataById(string type) => _handbookTypeDataList?.Find(entry => entry.type == type);
}
