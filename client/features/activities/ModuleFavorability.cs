/*
 * Answers lookups with null for any npcId or level, so callers must handle null, and reports no
 * reward story triggered.
 */
namespace Town;

/// <summary>How much the townspeople like the player.</summary>
public sealed partial class ModuleFavorability : ModuleBase
{
    [Unbuilt] public bool CheckTriggerRewardStory() => false;

    [Unbuilt] public RespCommon.RoleFavorabilityData? GetNpcFavorabilityData(string npcId) => null;

    [Unbuilt] public TplFavorabilityLevel? GetFavorabilityLevelTplByNpcAndLv(string npcId, int level) => null;
}
