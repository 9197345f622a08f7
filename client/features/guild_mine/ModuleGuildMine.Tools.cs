namespace Town;

// Tools that get better, the shop, and the report of a run.
public sealed partial class ModuleGuildMine
{
    [Unbuilt] void ForgetTools() { }

    /// <summary>Each stage has other goods.</summary>
    [Unbuilt] void ForgetShops() { }

    [Unbuilt] public int GetToolsLevel(string attr) => 0;

    [Unbuilt] public Task<bool> GuildMineGetToolsAttrData() => Task.FromResult(true);

    /// <summary>Shows what the last run has brought.</summary>
    [Unbuilt] public Task<bool> GuildMineGetStatisticsData() => Task.FromResult(true);
}
