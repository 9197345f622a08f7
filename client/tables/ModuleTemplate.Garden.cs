/*
 * Covers the garden: seeds, plants, pollen, crossing formulas, plant families, prestige levels and
 * the reproduction tasks. A seed leads through its library to the plants it may become, and a
 * plant leads through its pollen to the formulas that cross it with another. Most other questions
 * are answered by going through the rows of a table, with the family keys ModuleGarden.ALL and
 * Gardening.STRAYS treated apart from real families.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplGardenSeed? GetGardenSeedTpl(object? key) => Row<TplGardenSeed>(key);
    public TplGardenPlant? GetGardenPlantTpl(object? key) => Row<TplGardenPlant>(key);
    public TplGardenHybridizationFormula? GetGardenHybridizationFormulaTpl(object? key) => Row<TplGardenHybridizationFormula>(key);
    public TplGardenPlantType? GetGardenPlantTypeTpl(object? key) => Row<TplGardenPlantType>(key);
    public TplGardenReagent? GetGardenReagentTpl(object? key) => Row<TplGardenReagent>(key);
    public TplReproductionConversion? GetReproductionConversionTpl(object? key) => Row<TplReproductionConversion>(key);
    public TplReproductionTask? GetReproductionTaskTpl(object? key) => Row<TplReproductionTask>(key);
    public TplReproductionTaskSub? GetReproductionTaskSubTpl(object? key) => Row<TplReproductionTaskSub>(key);

    /// <summary>
    /// The level number itself is the key of the row.
    /// </summary>
    public TplGardenPrestigeLevel? GetGardenPrestigeLevelTpl(int level) => Row<TplGardenPrestigeLevel>(level);

    /// <summary>
    /// The settings for trading plants are read from a single row, the one with key 1.
    /// </summary>
    public TplPlantingTradingBase? GetPlantingTradingTpl() => Row<TplPlantingTradingBase>(1);

    /// <summary>What a seed may grow into; null stands for a plant that is missing.</summary>
    public List<TplGardenPlant?>? GetGardenPlantLibByLibId(string libId) =>
        Group<TplGardenPlantLib>(static row => row.libId)[libId]?.Select(row => GetGardenPlantTpl(row.plantId)).ToList();

    /// <summary>The plant that gives this pollen.</summary>
    public TplGardenPlant? GetPollenTpl(string id) => Group<TplGardenPlant>(static row => row.pollenId)[id]?[0];

    /// <summary>The formula for two pollens, in either order.</summary>
    public TplGardenHybridizationFormula? GetGardenHybridizationFormulaIdByPollenIds(string pollenIdOne, string pollenIdTwo)
    {
        // Formulas name the parent plants, not their pollen, so both pollens are first traced back
        // to the plants that give them. If either has no plant, there is nothing to cross.
        if (GetPollenTpl(pollenIdOne)?.id is not { } one || GetPollenTpl(pollenIdTwo)?.id is not { } two) return null;
        // Parents (A, B) match whether the pollen of A or that of B was given first. A formula
        // with fewer than two parents is passed over, and parents beyond the second are ignored.
        return Rows<TplGardenHybridizationFormula>().Values.FirstOrDefault(formula =>
            formula.parentPlantIds is [var first, var second, ..] && ((first, second) == (one, two) || (first, second) == (two, one)));
    }

    /// <summary>The families of plants in their order, without the two tabs that show all plants and strays.</summary>
    public List<string> GetGardenFamilies() =>
        [.. Rows<TplGardenPlantType>().Where(static row => row.Key is not (ModuleGarden.ALL or Gardening.STRAYS))
            .OrderBy(static row => row.Value.sort).Select(static row => row.Key)];

    /// <summary>
    /// Leaves out only the strays, so unlike GetGardenFamilies it still counts the tab for all
    /// plants if the table has it.
    /// </summary>
    public int GetGardenPlantTypeCount() => Rows<TplGardenPlantType>().Keys.Count(static type => type != Gardening.STRAYS);

    /// <summary>
    /// When no family has this sort number, FirstOrDefault yields an empty pair whose key is null,
    /// which becomes an empty string.
    /// </summary>
    public string GetGardenPlantTypeBySortId(int sort) =>
        Rows<TplGardenPlantType>().FirstOrDefault(row => row.Value.sort == sort).Key ?? "";

    public int GetGardenLevelByExp(int exp) =>
        Gardening.Level(Rows<TplGardenPrestigeLevel>(), exp);

    /// <summary>
    /// Goes through all plants on each call; an unknown type gives an empty list.
    /// </summary>
    public List<string> GetPlantIdsByType(string type) =>
        [.. Rows<TplGardenPlant>().Where(row => row.Value.type == type).Select(static row => row.Key)];

    /// <summary>
    /// True as soon as one conversion uses the item as its currency.
    /// </summary>
    public bool IsReproductionCurrency(string itemId) =>
        Rows<TplReproductionConversion>().Values.Any(conversion => conversion.currencyId == itemId);

    /// <summary>The task that covers a reproduction map; the map itself when none does.</summary>
    public string GetMainMapIdForReproduction(string mapId) =>
        Owner<TplReproductionTask>(mapId, static row => row.relatedMapIds)?.id ?? mapId;
}
