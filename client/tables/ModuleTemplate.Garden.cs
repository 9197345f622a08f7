namespace Town;

public partial class ModuleTemplate
{
    public TplGardenSeed? GetGardenSeedTpl(object? key) => Row<TplGardenSeed>(key);
    public TplGardenPlant? GetGardenPlantTpl(object? key) => Row<TplGardenPlant>(key);
    public TplGardenHybridizationFormula? GetGardenHybridizationFormulaTpl(object? key) => Row<TplGardenHybridizationFormula>(key);
    public TplGardenPlantType? GetGardenPlantTypeTpl(object? key) => Row<TplGardenPlantType>(key);
    public TplGardenReagent? GetGardenReagentTpl(object? key) => Row<TplGardenReagent>(key);
    public TplGardenPlantLib? GetGardenPlantLibTpl(object? key) => Row<TplGardenPlantLib>(key);
    public TplReproductionConversion? GetReproductionConversionTpl(object? key) => Row<TplReproductionConversion>(key);
    public TplReproductionTask? GetReproductionTaskTpl(object? key) => Row<TplReproductionTask>(key);
    public TplReproductionTaskSub? GetReproductionTaskSubTpl(object? key) => Row<TplReproductionTaskSub>(key);
}
