namespace Town;

/// <summary>The guild's mine.</summary>
public sealed class ModuleGuildMine : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_GUILDMINE_UPDATE = nameof(EVENT_GUILDMINE_UPDATE), EVENT_TARGET_UPDATE = nameof(EVENT_TARGET_UPDATE);

    /// <summary>The season is over, and the player is in a guild: now there are only rewards.</summary>
    public bool HasEnded() => false;

    public bool GetRankStatus() => false;

    public bool HasAltarReward() => false;

    public bool GetHasRewardTarget() => false;

    public int GetGuildMineAltarStage(string buildingId) => 0;

    public bool GetGuildMineMap() => false;

    public Task GetGuildMineDataAsync() => Task.CompletedTask;

    /// <summary>The running season's row.</summary>
    public TplGuildMine? GetTplGuildMine() => null;

    /// <summary>By how much the cost of clearing something is multiplied.</summary>
    public float GetResRealCost(BaseGameObjectData data) => ZOZire.moduleTpl.GetMapResourceTpl(data.resource_id) is { costType: 0 } ? Buffs.StaminaFactor(ZOZire.moduleUser.GetActiveBuffs()) : 1;

    /// <summary>Percent, summed over everything that helps or hinders.</summary>
    public int GetBuffValueByParam(string param) => 0;

    public int GetGuildMineEntryMapId() => 0;

    public RespGuildMineBaseData? GetBaseData() => null;

    public RespGuildMineMapInfo? GetMapInfo() => null;

    public string? GetMapIdByStageId(string stageId) => null;

    public int GetMaxSpiritual() => 0;

    public float GetAwakeDebuff() => 1;
}
