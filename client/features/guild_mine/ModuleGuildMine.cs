namespace Town;

/// <summary>The guild's mine.</summary>
public sealed class ModuleGuildMine : ModuleBase
{
    public const string EVENT_BASE_UPDATE = nameof(EVENT_BASE_UPDATE);

    public int GetGuildMineAltarStage(string buildingId) => 0;

    public bool GetGuildMineMap() => false;

    public Task GetGuildMineDataAsync() => Task.CompletedTask;

    /// <summary>The running season's row.</summary>
    public TplGuildMine? GetTplGuildMine() => null;

    /// <summary>By how much the cost of clearing something is multiplied.</summary>
    public float GetResRealCost(BaseGameObjectData data) => ZOZire.moduleTpl.GetMapResourceTpl(data.resource_id) is { costType: 0 } ? StaminaFactor(ZOZire.moduleUser.GetActiveBuffsByLogic("addAccountAttr", DISCOUNT)) : 1;

    const string DISCOUNT = "mineStaminaDiscount";

    /// <summary>Discounts of one class add up; those for everywhere, for certain maps and for kinds of maps multiply.</summary>
    public static float StaminaFactor(IEnumerable<RespCommon.Buff> buffs)
    {
        float paid = 1, all = 1;
        foreach (var kind in buffs.Select(static buff => buff.tpl).OfType<TplAccountBuff>().GroupBy(static row => row.mapIds.Length > 0 ? 1 : row.mapTypes.Length > 0 ? 2 : 0))
            (paid, all) = (paid * (100 - kind.Sum(static row => row.GetParam(DISCOUNT).ToInt())), all * 100);
        return paid / all;
    }

    /// <summary>Percent, summed over everything that helps or hinders.</summary>
    public int GetBuffValueByParam(string param) => 0;

    public int GetGuildMineEntryMapId() => 0;

    public RespGuildMineBaseData? GetBaseData() => null;

    public RespGuildMineMapInfo? GetMapInfo() => null;

    public string? GetMapIdByStageId(string stageId) => null;

    public int GetMaxSpiritual() => 0;

    public float GetAwakeDebuff() => 1;
}
