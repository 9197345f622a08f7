namespace Town;

/// <summary>The guild's mine.</summary>
public sealed partial class ModuleGuildMine : ModuleBase
{
    public int GetGuildMineAltarStage(string buildingId) => 0;

    public bool GetGuildMineMap() => false;

    public Task GetGuildMineDataAsync() => Task.CompletedTask;
}
