namespace Town;

/// <summary>How many copies of a building a player may have, and what the next one costs. Client and server work it out alike.</summary>
public static class BuildingTrade
{
    /// <summary>The highest step that a level has reached; -1 before the first.</summary>
    public static int Step(int[] unlock, int level) => Array.FindLastIndex(unlock, needed => needed <= level);

    /// <summary>How many copies a player of this level may have; 0 before the first step. Only for buildings with a limit:
    /// the others have no steps.</summary>
    public static int Limit(int[] unlock, int[] maxNum, int level) =>
        Step(unlock, level) is >= 0 and var step && step < maxNum.Length ? maxNum[step] : 0;

    /// <summary>The price of one more. Without a limit every copy costs the same.</summary>
    /// <param name="standing">Copies on the map, and those already ordered.</param>
    public static int Price(int[] price, int[] maxNum, int limit, int standing)
    {
        if (price.Length == 0) return 0;
        return maxNum.Length == 0 ? price[0] : price[Math.Clamp(Math.Min(standing, limit - 1), 0, price.Length - 1)];
    }
}

/// <summary>The stages in which a building is raised. Its status is the stage under way, or FINISHED.</summary>
public static class Construction
{
    /// <summary>FINISHED: also a puzzle that is solved. UNUSED: it can be used once, and is FINISHED after that.</summary>
    public const int FINISHED = 0, UNUSED = -1;

    /// <summary>How many stages there are, given the costs of each.</summary>
    public static int Stages(params int[][] costs) => Array.FindLastIndex(costs, static cost => cost.Length > 0) + 1;

    /// <summary>The status of a new building.</summary>
    public static int Begin(params int[][] costs) => Stages(costs) > 0 ? 1 : FINISHED;

    /// <summary>The status that follows a stage.</summary>
    public static int After(int status, int stages) => status >= stages ? FINISHED : status + 1;

    /// <summary>What each stage of a building costs and gives.</summary>
    /// <param name="own">The row for players who had a high level when they first entered the map, see <see cref="EntryLevels"/>.</param>
    public static (int[][] Costs, int[] Experience, string[] Gifts, int[] GiftNums) StagesOf(TplMapBuilding row, TplMapBuildingDynamic? own) =>
        own is null
            ? (row.StageCosts, row.stageRewards, row.stageRewardItemIds, row.stageRewardItemNums)
            : ([own.stageCost1, own.stageCost2, own.stageCost3], own.stageRewards, own.stageRewardItemIds, own.stageRewardItemNums);

    /// <summary>The id of the cost row for the next copy; null if the list has none for it.</summary>
    /// <param name="finished">Finished copies on the same map.</param>
    public static int? Cost(int[] costs, int finished) => finished < costs.Length ? costs[finished] : null;

    /// <summary>How much of a material is needed after two discounts, given in per cent. At least one piece.</summary>
    public static int Reduced(int needed, int discount, int starPlateDiscount) => discount == 0 && starPlateDiscount == 0
        ? needed
        : Math.Max(1, (int)MathF.Ceiling((100 - starPlateDiscount) * (100 - discount) / 100f / 100f * needed - 0.0000001f));
}
