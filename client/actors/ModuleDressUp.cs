namespace Town;

/// <summary>Clothes.</summary>
public sealed partial class ModuleDressUp : ModuleBase
{
    /// <summary>The model of a townsperson in the clothes of the day.</summary>
    public string GetResNameByNPCId(string npcId) => ZOZire.moduleTpl.GetNPCTpl(npcId)?.resName ?? "";
}
