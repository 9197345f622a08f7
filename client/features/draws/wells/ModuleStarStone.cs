/*
 * Answers each attempt to drop a stone with a finished false.
 */
namespace Town;

/// <summary>Star stones.</summary>
public sealed class ModuleStarStone : ModuleBase
{
    [Unbuilt] public Task<bool> PutStarStoneToWell(string mapId, string itemId, string starStoneId) => Task.FromResult(false);
}
