namespace Town;

/// <summary>What both sides must work out alike about tasks.</summary>
public static class TaskRules
{
    /// <summary>Gems that finish a goal now. What is being made already counts for one.</summary>
    public static int FinishPrice(TplTaskSub goal, int current) =>
        Math.Max(1, (goal.count - current) * goal.speedCost - (goal.logic == QMConfig.TASKSUB_LOGIC_PRODUCE ? 1 : 0));

    /// <summary>How full a bar with some chests is. Each has the same share of it, whatever it asks for.</summary>
    /// <param name="points">What every chest asks for, the least first.</param>
    /// <param name="from">The first chest of this bar; it begins at what the one before it asks for.</param>
    /// <param name="to">Behind the last one.</param>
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
