namespace Town;

/// <summary>What both sides must work out alike about tasks.</summary>
public static class TaskRules
{
    /// <summary>Gems that finish a goal now. What is being made already counts for one.</summary>
    public static int FinishPrice(TplTaskSub goal, int current) =>
        Math.Max(1, (goal.count - current) * goal.speedCost - (goal.logic == QMConfig.TASKSUB_LOGIC_PRODUCE ? 1 : 0));

    /// <summary>The main map to which a map belongs, or itself.</summary>
    public static string MainMapId(this Tables tables, string mapId) => tables.Owner<TplMap>(mapId, MapsBelow)?.id ?? mapId;

    static readonly Func<TplMap, string[]> MapsBelow = static map => map.subMapIdList;
}
