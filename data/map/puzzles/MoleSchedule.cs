namespace Town;

/// <summary>Draws at random when each mole looks out of which hole. Two never need the same hole,
/// and never too many are out at once.</summary>
public static class MoleSchedule
{
    const int TRIES = 10; // for each mole

    /// <param name="margin">Seconds that a mole needs to come and to go.</param>
    /// <returns>For each hole, the kind of mole by the second in which it appears. Moles that find no place are left out.</returns>
    public static Dictionary<int, int>[] Draw(TplWhackAMole row, int holes, int margin, Random random, out bool isComplete)
    {
        Dictionary<int, int>[] schedule = [.. Enumerable.Range(0, holes).Select(static _ => new Dictionary<int, int>())];
        isComplete = true;
        for (int kind = 0; kind < row.moleIds.Length; kind++)
        {
            int width = margin + row.duration[kind], latest = row.timer - width, left = row.count[kind];
            for (int tries = left * TRIES; left > 0 && tries >= 0; tries--)
            {
                var hole = schedule[random.Next(holes)];
                int[] free = [.. Enumerable.Range(1, Math.Max(latest, 0)).Where(second =>
                    hole.Keys.All(taken => Math.Abs(taken - second) >= width) && CountOut(second, width) <= row.upperLimit)];
                if (free.Length == 0) continue;
                hole[free[random.Next(free.Length)]] = row.moleIds[kind];
                left--;
            }
            isComplete &= left == 0;
        }
        return schedule;

        int CountOut(int second, int width) => schedule.Count(hole =>
            hole.Any(mole => second <= mole.Key + margin + DurationOf(mole.Value) && mole.Key < second + width));

        int DurationOf(int id) => row.duration[Math.Max(Array.IndexOf(row.moleIds, id), 0)];
    }
}
