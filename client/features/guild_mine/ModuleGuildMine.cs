namespace Town;

/// <summary>The guild's mine.</summary>
public sealed partial class ModuleGuildMine : ModuleBase
{
    public int GetGuildMineAltarStage(string buildingId) => 0;

    public bool GetGuildMineMap() => false;

    public Task GetGuildMineDataAsync() => Task.CompletedTask;

    /// <summary>The running season's row.</summary>
    public TplGuildMine? GetTplGuildMine() => null;

    /// <summary>By how much the cost of clearing something is multiplied.</summary>
    public float GetResRealCost(BaseGameObjectData data) => 1;
}
