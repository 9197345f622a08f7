namespace Town;

/// <summary>The steps of a contest for points. After the last one they go on at the same distance,
/// with the same prizes over again.</summary>
public static class ScoreTargets
{
    const int MOST = 1000;

    /// <summary>All steps in the order of their scores. A step without a score lies one stride above the one before it.</summary>
    public static List<RespCommon.RewardTargetList> Extend(RespCommon.RewardTargetList[]? targets)
    {
        var steps = new List<RespCommon.RewardTargetList>();
        if (targets is not { Length: > 0 }) return steps;
        int score = 0, stride = 0, first = 0;
        for (int i = 0; i < targets.Length; i++)
        {
            if (targets[i].score != 0)
            {
                if (i > 0) stride = targets[i].score - score;
                score = targets[i].score;
                first = i;
                steps.Add(targets[i]);
            }
            else steps.Add(GetNextReward(targets[i], score += stride));
        }
        if (stride <= 0) return steps; // without a stride, a single point would win everything
        for (int next = first; steps.Count < MOST; next = next < targets.Length - 1 ? next + 1 : first)
            steps.Add(GetNextReward(targets[next], score += stride));
        return steps;
    }

    /// <summary>A step with the same prizes at another score.</summary>
    public static RespCommon.RewardTargetList GetNextReward(RespCommon.RewardTargetList before, int score) => new()
    {
        score = score, icon = before.icon, rewardIds = before.rewardIds, rewardNums = before.rewardNums, rewardTypes = before.rewardTypes
    };
}
