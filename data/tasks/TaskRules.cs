namespace Town;

/// <summary>Rules for tasks that client and server follow alike.</summary>
public static class TaskRules
{
    /// <summary>Gems that finish a goal now, at least one. Goals of making something cost one gem less.</summary>
    public static int FinishPrice(TplTaskSub goal, int current) =>
        Math.Max(1, (goal.count - current) * goal.speedCost - (goal.logic == QMConfig.TASKSUB_LOGIC_PRODUCE ? 1 : 0));

    /// <summary>How full a bar with chests is, from 0 to 1. Each chest has the same share of the bar, whatever it asks for.</summary>
    /// <param name="points">What every chest asks for, the least first.</param>
    /// <param name="from">The place of the first chest on this bar, which begins at what the chest before it asks for.</param>
    /// <param name="to">The place after the last chest on this bar.</param>
    public static float BarAt(float shown, int[] points, int from, int to)
    {
        int next = from;
        while (next < to && shown >= points[next]) next++;
        if (next == to) return 1;
        int start = next == 0 ? 0 : points[next - 1];
        return (next - from + MathF.Max(0, shown - start) / (points[next] - start)) / (to - from);
    }

    /// <summary>The main map to which a map belongs, or itself.</summary>
    public static string MainMapId(this Tables tables, string mapId) => tables.Owner<TplMap>(mapId, MapsBelow)?.id ?? mapId;

    static readonly Func<TplMap, string[]> MapsBelow = static map => map.subMapIdList;
}
