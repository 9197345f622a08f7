namespace Town;

/// <summary>What it costs to do things in the guild mine. Client and server follow the same rules.</summary>
public static class GuildMineRules
{
    /// <summary>How much energy of the guild mine (hush) is worth one point of stamina. It comes in smaller units,
    /// because prices in stamina are so low that five per cent of them would round to nothing, or to half the price.</summary>
    public const int HUSH_AS_PEP = 5;

    /// <summary>The factor for all costs: the higher the danger level (the Hill's restlessness), the dearer everything gets.
    /// Never below 1.</summary>
    public static float AwakeFactor(TplGuildMine? season, int awakeValue)
    {
        if (season is null || season.awakeCosts is []) return 1;
        int level = AwakeLevel(season, awakeValue);
        return level == 0 ? 1 : 1 + season.awakeCosts[Math.Min(level, season.awakeCosts.Length) - 1] / 100f;
    }

    /// <summary>The danger level: how many of the season's thresholds the Hill's restlessness has reached.</summary>
    public static int AwakeLevel(TplGuildMine season, int awakeValue) =>
        Array.FindIndex(season.awakeValues, threshold => threshold > awakeValue) is >= 0 and var level ? level : season.awakeValues.Length;

    /// <summary>By how much something raises the Hill's restlessness, including what some blessings add.</summary>
    /// <param name="ratio">What blessings add, in per cent.</param>
    public static int Stirring(int amount, int ratio) => amount + (int)MathF.Ceiling(ratio / 100f * amount);

    /// <summary>Gems in place of the items that are missing for the way down to a deeper layer.</summary>
    public static int JumpGems(TplGuildMineJumpLayer jump, int missing) =>
        jump.costItemNum <= 0 ? 0 : (jump.superMoney * missing + jump.costItemNum - 1) / jump.costItemNum;

    /// <summary>How much of a cost is left with a tool, in per cent.</summary>
    public static int ToolRatio(int cost, TplGuildMineToolsAttr tool)
    {
        string[] ratios = Array.FindAll(tool.ratios, static ratio => ratio != ""); // a last "|" would make the dearest things free
        int step = Array.FindIndex(tool.costList, limit => cost < limit.ToInt());
        return ratios is [] ? 100 : (step >= 0 && step < ratios.Length ? ratios[step] : ratios[^1]).ToInt();
    }

    /// <summary>By how much the cost in energy (hush) of clearing something is multiplied.</summary>
    /// <param name="toolOf">Finds the row of a tool at its current level; null while the player has no such tool.</param>
    /// <param name="blessing">What the player's blessings of a kind add up to, in per cent.</param>
    public static float CostFactor(TplMapResource row, Func<string, TplGuildMineToolsAttr?> toolOf,
        Func<string, int> blessing, float awakeFactor)
    {
        (string Tool, string Blessing)? kind = row.mineType switch
        {
            1 => (QMConfig.GUILDMINE_TOOLSATTR_SHOVEL, QMConfig.GMINEBUFFTOOLSHOVEL),
            2 => (QMConfig.GUILDMINE_TOOLSATTR_AXE, QMConfig.GMINEBUFFTOOLAXE),
            3 => (QMConfig.GUILDMINE_TOOLSATTR_HOE, QMConfig.GMINEBUFFTOOLHOE),
            _ => null
        };
        int ratio = kind is { Tool: var name } && toolOf(name) is { } tool ? ToolRatio(row.cost, tool) : 100;
        int own = kind is { Blessing: var wish } ? blessing(wish) : 0;
        float factor = ratio / 100f * (Math.Max(100 - blessing(QMConfig.GMINEBUFFTOOLSALL), 0) / 100f) * awakeFactor;
        return own == 0 ? factor : Math.Max(100 - own, 0) / 100f * factor;
    }

    /// <summary>The row of a tool at a level. Levels beyond the last row have that one.</summary>
    public static TplGuildMineToolsAttr? At(TplGuildMineToolsAttr[]? rows, int level) =>
        rows is { Length: > 0 } ? rows[Math.Clamp(level, 0, rows.Length - 1)] : null;

    /// <summary>What a turn of the wheel against a boss (a Huff) costs in energy.</summary>
    public static int TurnCost(TplMapBuilding row, float awakeFactor) =>
        (int)MathF.Ceiling(awakeFactor * row.huntingCost - QMConfig.GUILDMINE_FLOAT_OFFSET);

    /// <summary>How many points a field of the wheel takes off a boss (a Huff) that has been given treats.</summary>
    /// <param name="ratio">What the treats add, in thousandths.</param>
    public static int Cheered(int damage, int ratio) => (int)((damage * (1000L + Math.Max(ratio, 0)) + 999) / 1000);
}
