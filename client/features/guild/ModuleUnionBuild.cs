namespace Town;

/// <summary>What all players build together.</summary>
public sealed partial class ModuleUnionBuild : ModuleBase
{
    public int GetUnionBuildStage(string buildingId) => 0;
}
