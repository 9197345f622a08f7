namespace Town;

// What things cost in the guild mine: less with tools and blessings, more with the danger level (restlessness).
public sealed partial class ModuleGuildMine
{
    /// <summary>The factors by kind of resource. They are kept, as a search for bombs asks for thousands of objects.</summary>
    readonly Dictionary<string, float> _costFactors = [];

    /// <summary>To be called after every change of tools, blessings or restlessness.</summary>
    void ForgetCosts() => _costFactors.Clear();

    /// <summary>By how much the cost of clearing something is multiplied.</summary>
    public float GetResRealCost(BaseGameObjectData data)
    {
        var row = moduleTpl.GetMapResourceTpl(data.resource_id);
        if (row is { costType: 0 }) return Buffs.StaminaFactor(moduleUser.GetActiveBuffs());
        if (row is not { costType: QMConfig.MAPITEM_TYPE_FINANCE, costId: QMConfig.PRICE_TYPE_SPIRITUAL }) return 1;
        if (!_costFactors.TryGetValue(row.id, out float factor))
            _costFactors[row.id] = factor = GuildMineRules.CostFactor(row, ToolOf, GetBuffValueByParam, GetAwakeDebuff());
        return factor;
    }

    TplGuildMineToolsAttr? ToolOf(string attr) =>
        GetToolsLevel(attr) is > 0 and var level ? GuildMineRules.At(moduleTpl.GetGuildMineToolsTplByAttr(attr), level) : null;

    /// <summary>The factor by which the danger level raises every price.</summary>
    public float GetAwakeDebuff() => _baseData is { } data ? GuildMineRules.AwakeFactor(GetTplGuildMine(), data.awakeValue) : 1;

    public int GetMaxSpiritual() =>
        GetTplGuildMine() is { } season ? season.initMaxSpiritual + ToolValue(QMConfig.GUILDMINE_TOOLSATTR_SPIRITUAL) : 0;

    /// <summary>How many stacks of finds the player may take home after a run.</summary>
    public int GetPocketSize() =>
        GetTplGuildMine() is { } season ? season.initItemMax + ToolValue(QMConfig.GUILDMINE_TOOLSATTR_ITEMCOUNT) : 0;

    int ToolValue(string attr) => GuildMineRules.At(moduleTpl.GetGuildMineToolsTplByAttr(attr), GetToolsLevel(attr))?.value ?? 0;
}
