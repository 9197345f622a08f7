namespace Town;

/// <summary>The guild's mine.</summary>
public sealed class ModuleGuildMine : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE), EVENT_GUILDMINE_UPDATE = nameof(EVENT_GUILDMINE_UPDATE), EVENT_TARGET_UPDATE = nameof(EVENT_TARGET_UPDATE);

    /// <summary>The season is over, and the player is in a guild: now there are only rewards.</summary>
    [Unbuilt] public bool HasEnded() => false;

    [Unbuilt] public bool GetRankStatus() => false;

    [Unbuilt] public bool HasAltarReward() => false;

    [Unbuilt] public bool GetHasRewardTarget() => false;

    [Unbuilt] public int GetGuildMineAltarStage(string buildingId) => 0;

    [Unbuilt] public bool GetGuildMineMap() => false;

    [Unbuilt] public Task GetGuildMineDataAsync() => Task.CompletedTask;

    /// <summary>The player has come into a guild, or left one.</summary>
    [Unbuilt] public Task GetBaseDataWhenGuildChange() => Task.CompletedTask;

    /// <summary>The running season's row.</summary>
    [Unbuilt] public TplGuildMine? GetTplGuildMine() => null;

    /// <summary>By how much the cost of clearing something is multiplied.</summary>
    public float GetResRealCost(BaseGameObjectData data) => ZOZire.moduleTpl.GetMapResourceTpl(data.resource_id) is { costType: 0 } ? Buffs.StaminaFactor(ZOZire.moduleUser.GetActiveBuffs()) : 1;

    /// <summary>Percent, summed over everything that helps or hinders.</summary>
    [Unbuilt] public int GetBuffValueByParam(string param) => 0;

    [Unbuilt] public int GetGuildMineEntryMapId() => 0;

    [Unbuilt] public RespGuildMineBaseData? GetBaseData() => null;

    [Unbuilt] public RespGuildMineMapInfo? GetMapInfo() => null;

    [Unbuilt] public RespGuildMineScoeData? GetScoreData() => null;

    /// <summary>A new season has begun: nothing of the last one counts any more.</summary>
    [Unbuilt] public void ResetCacheData() { }

    [Unbuilt] public string? GetMapIdByStageId(string stageId) => null;

    [Unbuilt] public int GetMaxSpiritual() => 0;

    [Unbuilt] public float GetAwakeDebuff() => 1;

    /// <summary>Its own story; nobody else keeps whether it was told.</summary>
    [Unbuilt] public bool IsGuildMineStoryId(string storyId) => false;
}
