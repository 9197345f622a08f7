namespace Town;

/// <summary>The rules of the stacking game (a cake tower): what each layer is worth, and the scores that bring a reward.
/// After the last fixed score they go on for ever.</summary>
public static class FlyingCakeRules
{
    /// <summary>The states of a game.</summary>
    public const int OVER = 0, RUNNING = 1;

    /// <summary>What happened to a layer. A miss ends the game, unless the player has another chance.</summary>
    public const int MISSED = 0, STACKED = 1, PERFECT = 2;

    /// <summary>More layers than anybody can stack by hand. From there on each is worth a little less,
    /// and at twice the height nothing.</summary>
    const int REACH = 100;

    const int POINTS = 10;

    /// <param name="layer">Its place in the tower, from 1.</param>
    public static int Points(int result, bool isDouble, int layer) =>
        result * POINTS * (isDouble ? 2 : 1) * Math.Clamp(2 * REACH - layer, 0, REACH) / REACH;

    /// <summary>How many ranking items a game brings.</summary>
    public static int EndReward(TplFlyingCake row, int score) => (int)MathF.Floor(row.scoreRatio * score);

    /// <summary>How well a layer landed, by its distance from the one below it.</summary>
    public static int Judge(TplFlyingCake row, float distance, float width) =>
        distance <= width * row.stackPrefectRatio / 100 ? PERFECT : distance <= width * row.stackRatio / 100 ? STACKED : MISSED;

    /// <summary>The first target above a score.</summary>
    public static int NextTarget(TplFlyingCake row, int score)
    {
        int next = Array.FindIndex(row.targetPoints, point => point > score);
        if (next >= 0) return row.targetPoints[next];
        int last = row.targetPoints[^1];
        return last + ((score - last) / row.loopPoint + 1) * row.loopPoint;
    }

    /// <summary>The reward library of a target.</summary>
    public static string RewardOf(TplFlyingCake row, int target) =>
        Array.IndexOf(row.targetPoints, target) is >= 0 and var index ? row.targetRewardIds[index] : row.loopId;
}
