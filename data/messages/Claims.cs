namespace Town;

/// <summary>What says whether a reward was taken.</summary>
public static class Claims
{
    /// <summary>The status of a reward.</summary>
    public const int UNCLAIMED = QMConfig.COMMON_FUNC_STATUS_LOCKED, CLAIMED = QMConfig.COMMON_FUNC_STATUS_UNLOCK;

    /// <summary>Which of a row of rewards were taken, one bit each.</summary>
    public static int[] Decode(int mask, int count) => [.. Enumerable.Range(0, count).Select(i => i < 32 ? mask >> i & 1 : 0)];
}
