namespace Town;

/// <summary>The sorting puzzle with coloured liquids in jars:
/// how they are drawn, what may be poured, and whether they can be sorted at all. Jars list their colours from the bottom up.</summary>
public static class WaterSortRules
{
    const int ATTEMPTS = 10, MOST_STATES = 30_000;

    /// <summary>The library of the next game. Libraries take turns, each for as many games as its number says.</summary>
    public static string LibraryOf(TplWaterSorting row, int finishCount)
    {
        int game = finishCount % row.levelNums.Sum(), library = 0;
        for (; game >= row.levelNums[library]; library++) game -= row.levelNums[library];
        return row.levelLibId[library];
    }

    public static bool HasExtraReward(TplWaterSorting row, int finishCount) =>
        row is { taskRewardId: not 0, taskRewardTriggerNum: not 0 } && (finishCount + 1) % row.taskRewardTriggerNum == 0;

    /// <summary>Draws the jars of a game, again and again until they are neither sorted already nor impossible to sort.</summary>
    /// <param name="isSorted">Whether the puzzle has been solved before: then each jar comes full of one colour.</param>
    public static (TplWaterSortingLevel Level, List<List<int>> Jars) Draw(TplWaterSorting row, TplWaterSortingLevel[] levels, int capacity,
        int user, int place, int finishCount, bool isSorted)
    {
        for (int attempt = 0;; attempt++)
        {
            var drawn = Draw(row, levels, capacity, unchecked((user + place + finishCount * 100 + 1) * (attempt + 1)), isSorted);
            if (isSorted || attempt == ATTEMPTS - 1 || (!IsSorted(drawn.Jars, capacity) && CanBeSorted(drawn.Jars, capacity))) return drawn;
        }
    }

    static (TplWaterSortingLevel Level, List<List<int>> Jars) Draw(TplWaterSorting row, TplWaterSortingLevel[] levels, int capacity,
        int seed, bool isSorted)
    {
        var dice = new Random(seed);
        var level = levels[dice.Next(levels.Length)];
        int colors = dice.Next(level.minColorNum, level.maxColorNum + 1);
        int groups = Math.Max(dice.Next(level.minLiquidNum, level.maxLiquidNum + 1), colors);
        int fewest = Math.Max(row.minVials - level.emptyVialNum, groups),
            most = Math.Min(row.maxVials, level.maxVials - level.emptyVialNum);
        var jars = Enumerable.Range(0, dice.Next(fewest, Math.Max(fewest, most) + 1)).Select(static _ => new List<int>()).ToList();
        for (int group = 0; group < groups; group++)
        {
            int color = group < colors ? group : dice.Next(colors);
            for (int unit = 0; unit < capacity; unit++)
            {
                var open = jars.FindAll(jar => jar.Count < capacity);
                var mixed = isSorted ? [] : open.FindAll(jar => jar.Count < capacity - 1 || jar.Exists(other => other != color));
                (mixed.Count > 0 ? mixed[dice.Next(mixed.Count)] : open[0]).Add(color);
            }
        }
        for (int i = 0; i < level.emptyVialNum; i++) jars.Insert(dice.Next(jars.Count), []);
        return (level, jars);
    }

    public static bool IsSorted(List<List<int>> jars, int capacity) =>
        jars.TrueForAll(jar => jar.Count == 0 || (jar.Count == capacity && jar.TrueForAll(color => color == jar[0])));

    /// <summary>Pours all of the top colour from one jar into another, as far as there is room. False if that isn't allowed.</summary>
    public static bool Pour(List<List<int>> jars, int capacity, int from, int to)
    {
        if (from == to || from < 0 || to < 0 || from >= jars.Count || to >= jars.Count) return false;
        var giver = jars[from];
        var taker = jars[to];
        if (giver.Count == 0 || taker.Count >= capacity || (taker.Count > 0 && taker[^1] != giver[^1])) return false;
        int color = giver[^1];
        while (giver.Count > 0 && giver[^1] == color && taker.Count < capacity)
        {
            giver.RemoveAt(giver.Count - 1);
            taker.Add(color);
        }
        return true;
    }

    /// <summary>Whether the jars can be sorted. Tries every state once, and moves that bring colours together first.</summary>
    public static bool CanBeSorted(List<List<int>> jars, int capacity)
    {
        var seen = new HashSet<string>();
        var open = new Stack<List<List<int>>>([jars]);
        while (open.TryPop(out var now) && seen.Count < MOST_STATES)
        {
            if (IsSorted(now, capacity)) return true;
            if (!seen.Add(Sign(now))) continue;
            int empty = now.FindIndex(static jar => jar.Count == 0);
            foreach (bool isOnColor in (ReadOnlySpan<bool>)[false, true])
                for (int from = 0; from < now.Count; from++)
                {
                    if (now[from] is not { Count: > 0 } giver) continue;
                    bool isPure = giver.TrueForAll(color => color == giver[0]);
                    for (int to = 0; to < now.Count; to++)
                    {
                        if ((now[to].Count > 0) != isOnColor || (!isOnColor && (isPure || to != empty))) continue;
                        var next = now.ConvertAll(static jar => new List<int>(jar));
                        if (Pour(next, capacity, from, to)) open.Push(next);
                    }
                }
        }
        return false;
    }

    /// <summary>A text for the state of all jars. It is the same if they only stand in another order.</summary>
    static string Sign(List<List<int>> jars) =>
        string.Join(' ',
            jars.Select(static jar => string.Concat(jar.Select(static color => (char)('a' + color)))).Order(StringComparer.Ordinal));
}
