namespace Town;

// Tools that get better, and the shop.
public sealed partial class ModuleGuildMine
{
    [Unbuilt] void ForgetTools() { }

    /// <summary>Each stage has other goods.</summary>
    [Unbuilt] void ForgetShops() { }

    [Unbuilt] public int GetToolsLevel(string attr) => 0;

    [Unbuilt] public Task<bool> GuildMineGetToolsAttrData() => Task.FromResult(true);
}
