/*
 * Serves the tables of the guild mine, the whirlpool and the dream star plate with its gems and
 * backgrounds. Rows are found by key through Row, while altar stages and tool attributes are
 * grouped. Gem levels have no lookup by plain key here: their id is put together from the gem and
 * the level. The lists of ids at the end are built from the keys of the tables, so they name what
 * exists and not what a player owns.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplWhirlPoolLib[] whirlPoolLib => Sorted<TplWhirlPoolLib>();
    public TplGuildMineMilepost[] guildMineMilepost => Sorted<TplGuildMineMilepost>();
    public TplGuildMineTarget[] guildMineTarget => Sorted<TplGuildMineTarget>();
    public TplGuildMineSpirtual[] guildMineSpirtual => Sorted<TplGuildMineSpirtual>();
    public TplGuildMineSpirtualOptional[] guildMineSpirtualOptional => Sorted<TplGuildMineSpirtualOptional>();
    /// <summary>
    /// Comes sorted like the tables above, so it can be walked through in order.
    /// </summary>
    public TplGuildMineJumpLayer[] guildMineJumpLayer => Sorted<TplGuildMineJumpLayer>();

    public TplGuildMine? GetGuildMineTpl(object? key) => Row<TplGuildMine>(key);
    public TplGuildMineMap? GetGuildMineMapTpl(object? key) => Row<TplGuildMineMap>(key);
    public TplGuildMineMapStage? GetGuildMineMapStageTpl(object? key) => Row<TplGuildMineMapStage>(key);
    public TplGuildMineBuff? GetGuildMineBuffTpl(object? key) => Row<TplGuildMineBuff>(key);
    public TplGuildMineShopLib? GetGuildMineShopLibTpl(object? key) => Row<TplGuildMineShopLib>(key);
    public TplGuildMineStatistics? GetGuildMineStatisticsTpl(object? key) => Row<TplGuildMineStatistics>(key);
    public TplGuildMineMilepost? GetGuildMineMilepostTpl(object? key) => Row<TplGuildMineMilepost>(key);
    public TplGuildMineSpirtualOptional? GetGuildMineSpirtualOptionalTpl(object? key) => Row<TplGuildMineSpirtualOptional>(key);
    public TplGuildMineExclusiveItem? GetGuildMineExclusiveItemTpl(object? key) => Row<TplGuildMineExclusiveItem>(key);
    public TplWhirlPool? GetWhirlPoolTpl(object? key) => Row<TplWhirlPool>(key);
    public TplHuntingAttribute? GetHuntingAttributeTpl(object? key) => Row<TplHuntingAttribute>(key);
    public TplDreamStarPlateGem? GetDreamStarPlateGemTpl(object? key) => Row<TplDreamStarPlateGem>(key);
    public TplDreamStarPlateBackground? GetDreamStarPlateBackgroundTpl(object? key) => Row<TplDreamStarPlateBackground>(key);

    /// <summary>
    /// The stages of one altar, sorted by stage; null for a building that has none.
    /// </summary>
    public TplGuildMineAltarStage[]? GetGuildMineAltarStageTpls(object? key) =>
        Group<TplGuildMineAltarStage>(static row => row.buildId, static row => row.stage)[key];

    /// <summary>All attributes that tools can have.</summary>
    public List<string> GetGuildMineToolsAttrKeyList() => [.. ToolsByAttr.Keys];

    /// <summary>
    /// The rows of one attribute; null for an attribute that GetGuildMineToolsAttrKeyList doesn't
    /// name.
    /// </summary>
    public TplGuildMineToolsAttr[]? GetGuildMineToolsTplByAttr(object? key) => ToolsByAttr[key];

    /// <summary>
    /// Both methods above read this one grouping, so the attributes in the list are exactly those
    /// for which rows can be found. Within an attribute the rows follow the order of their ids.
    /// </summary>
    RowGroups<TplGuildMineToolsAttr> ToolsByAttr =>
        Group<TplGuildMineToolsAttr>(static row => row.attr, static row => Tables.Order(row.id));

    /// <summary>
    /// Level ids are the gem id times 100 plus the level: level 3 of gem 5 is 503. The level is
    /// used as it is, unlike the achievement stages, which are counted from 0 and need 1 added.
    /// </summary>
    public TplDreamStarPlateGemLevel? GetDreamStarPlateGemLevelTpl(object? tplId, int level) =>
        Part<TplDreamStarPlateGemLevel>(tplId, level, per: 100);

    /// <summary>
    /// A new list on each call, so the caller may change it without touching the table.
    /// </summary>
    public List<string> GetDreamStarPlateGemTplIds() => [.. Rows<TplDreamStarPlateGem>().Keys];

    /// <summary>
    /// Also a new list, in the order in which the table gives its keys.
    /// </summary>
    public List<string> GetDreamStarPlateBackgroundTplIds() => [.. Rows<TplDreamStarPlateBackground>().Keys];

    /// <summary>All items with which gems can be improved.</summary>
    public List<string> GetDreamStarPlateGemLevelMaterials() =>
        [.. Rows<TplDreamStarPlateGemLevel>().Values.SelectMany(static level => level.costIds).Distinct()];
}
