namespace Town;

/// <summary>Moves boats from one set of scores to the next. All arrive at the same time, so one sees which are faster.</summary>
public sealed class RaceReplay(IReadOnlyList<int[]> stages)
{
    const float BEFORE = 0.5f, SHORTEST = 1, LONGEST = 2;

    float _gone = -BEFORE;
    int _leg;

    public int[] Scores { get; private set; } = stages[0];

    /// <summary>Replays a whole round from the start, day by day. Days without a known score end with the final one.</summary>
    public static RaceReplay OfRound(IReadOnlyList<RespCommon.RespGuildActGroupRankData> boats, int days) =>
        new([new int[boats.Count],
            .. Enumerable.Range(0, Math.Max(0, days - 1))
                .Select(day => (int[])[.. boats.Select(boat => boat.scoreList?.Length > day ? boat.scoreList[day] : boat.score)]),
            [.. boats.Select(static boat => boat.score)]]);

    /// <returns>False once all have arrived.</returns>
    public bool Step(float seconds)
    {
        _gone += seconds;
        while (_leg + 1 < stages.Count && _gone >= Duration)
        {
            _gone -= Duration;
            _leg++;
        }
        if (_leg + 1 >= stages.Count)
        {
            Scores = stages[^1];
            return false;
        }
        var from = stages[_leg];
        var to = stages[_leg + 1];
        float share = (1 - MathF.Cos(MathF.Max(0, _gone) / Duration * MathF.PI)) / 2;
        Scores = [.. from.Zip(to, (start, end) => (int)MathF.Round(start + (end - start) * share))];
        return true;
    }

    float Duration =>
        Math.Clamp(
            RaceTrack.Way(stages[_leg].Zip(stages[_leg + 1], static (from, to) => to - from).DefaultIfEmpty().Max()) / RaceTrack.SPEED,
            SHORTEST, LONGEST);
}
