/*
 * Looks up buildings with their parts, limits, costs and looks. GetMapBuildingTpl is the centre:
 * it accepts the id of a building or of a partition and, for the kinds that can change their
 * looks, writes the chosen look into the row before returning it. The checks for market and home
 * go through it, so they accept partitions as well. The chosen look comes from
 * moduleBuildingAppearance and the level for GetDynamicTpl from moduleMap, so those results depend
 * on the state of the player and not on the tables alone.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplMapBuilding[] mapBuildings => Sorted<TplMapBuilding>();
    public TplMapBuildingLimit[] mapBuildingLimits => Sorted<TplMapBuildingLimit>();

    public TplMapBuildingAppearance? GetMapBuildingAppearanceTpl(object? key) => Row<TplMapBuildingAppearance>(key);
    public TplMapBuildingPartition? GetMapBuildingPartitionTpl(object? key) => Row<TplMapBuildingPartition>(key);
    public TplMapBuildingLimit? GetMapBuildingLimitTpl(object? key) => Row<TplMapBuildingLimit>(key);
    public TplMapBuildingCost? GetMapBuildingCostTpl(object? key) => Row<TplMapBuildingCost>(key);
    public TplMapBuildingTurn? GetMapBuildingTurnTpl(object? key) => Row<TplMapBuildingTurn>(key);
    public TplMapBuildingParam? GetMapBuildingParamTpl(object? key) => Row<TplMapBuildingParam>(key);
    public TplMapBuildingPart? GetMapBuildingPartTpl(object? key) => Row<TplMapBuildingPart>(key);
    public TplMapBuildingChange? GetMapBuildingChangeTpl(object? key) => Row<TplMapBuildingChange>(key);
    public TplEternalSpring? GetEternalSpringTpl(object? key) => Row<TplEternalSpring>(key);

    public TplBuildingQuestion? GetBuildingQuestionTpl(object? key) => Row<TplBuildingQuestion>(key);

    /// <summary>A building, or a part of one as if it were a building itself. Buildings with several looks get the one that the
    /// player has chosen.</summary>
    public TplMapBuilding? GetMapBuildingTpl(object? key)
    {
        // Buildings are tried first; only a key that isn't among them is looked up as a partition.
        // Null comes back when it is neither.
        if (Row<TplMapBuilding>(key) is not { } tpl) return GetMapBuildingPartitionTpl(key)?.AsTplMapBuilding();
        // Only these three kinds have looks to choose from; the rest return here with their row
        // untouched.
        if (tpl.logic is not (QMConfig.LOGIC_TYPE_LIKED or QMConfig.LOGIC_TYPE_GARDEN or QMConfig.LOGIC_TYPE_PLANT_CULTIVATION)) return tpl;
        // A look that is being previewed wins over the one in use, so the player sees it before
        // deciding.
        string preview = moduleBuildingAppearance.GetPreviewAppearanceIdByBuildingId(tpl.id);
        // Without a preview, the looks are searched from the end for one in use. If several are,
        // the one that comes last in the order of ids counts; if none is, look is null and the
        // building keeps the values it has.
        var look = preview != "" ? GetMapBuildingAppearanceTpl(preview) : GetMapBuildingAppearanceListById(tpl.id).LastOrDefault(IsUsed);
        ChangeTplMapBuilding(tpl, look);
        return tpl;

        // A look for which no state is known counts as not in use, since the pattern doesn't match
        // null.
        static bool IsUsed(TplMapBuildingAppearance look) => moduleBuildingAppearance.GetBuildAppearanceById(look.id) is { isUse: not 0 };
    }

    /// <summary>
    /// Overwrites names, models, icons and the unlock condition of tpl in place; its id, logic and
    /// other fields stay as they are. Whoever holds the same object sees the new look too. Nothing
    /// is remembered of the old values, so going back means applying another look. A null look
    /// changes nothing.
    /// </summary>
    public void ChangeTplMapBuilding(TplMapBuilding tpl, TplMapBuildingAppearance? appearanceTpl)
    {
        if (appearanceTpl is not { } look) return;
        tpl.nameId = look.nameId;
        tpl.desc = look.desc;
        tpl.resName = look.resName;
        tpl.styleCount = look.styleCount;
        tpl.simpleResName = look.simpleResName;
        tpl.simpleMirrorResName = look.simpleMirrorResName;
        tpl.icon = look.icon;
        tpl.bigIcon = look.bigIcon;
        tpl.unlockLogic = look.unlockLogic;
        // The condition is kept as text on the building, hence the conversion.
        tpl.unlockParam = $"{look.unlockParam}";
    }

    /// <summary>
    /// The order by id matters to GetMapBuildingTpl, which takes the last look in use. Empty, never
    /// null, for a building without looks.
    /// </summary>
    public TplMapBuildingAppearance[] GetMapBuildingAppearanceListById(string buildingId) =>
        Group<TplMapBuildingAppearance>(static row => row.buildingId, static row => Tables.Order(row.id))[buildingId] ?? [];

    /// <summary>
    /// False for an unknown key as well, because the pattern needs a building before it compares
    /// the tag.
    /// </summary>
    public bool GetMapBuildingInMarket(object? key) =>
        GetMapBuildingTpl(key) is { tag: not (QMConfig.BUILD_TAG_NONE or QMConfig.BUILD_TAG_EVENT) };

    public bool GetMapBuildingInHome(object? key) => GetMapBuildingTpl(key) is { forHome: QMConfig.BUILD_FORHOME_HOME };

    /// <summary>The building itself if it can be given up, else null.</summary>
    public string? GetGiveUpBuildId(string buildId) => Settings.GiveUpBuildId.Contains(buildId) ? buildId : null;

    /// <summary>
    /// The id of a partition is that of the building times 100 plus its number, so partition 3 of
    /// building 12 is 1203. Numbers from 100 on would run into the ids of the next building.
    /// </summary>
    public TplMapBuildingPartition? GetMapBuildingPartition(int buildId, int partitionId) =>
        Part<TplMapBuildingPartition>(buildId, partitionId, per: 100);

    /// <summary>The decorations of a building, sorted by place, then by their order there.</summary>
    public TplMapBuildingPart[]? GetMapBuildingPartTplsByBuildingId(string buildingId) =>
        Group<TplMapBuildingPart>(static row => row.buildingId, static row => (row.placeId, row.order))[buildingId];

    /// <inheritdoc cref="EntryLevels.AtLevel"/>
    public T? GetDynamicTpl<T>(object? id, object? mapId) where T : class =>
        _tables.AtLevel<T>(id, moduleMap.GetMapInfo(mapId)?.enterLevel ?? 0);
}
