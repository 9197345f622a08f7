namespace Town;

/// <summary>Which of a row of rewards were taken, one bit each.</summary>
public static class Claims
{
    public static int[] Decode(int mask, int count) => [.. Enumerable.Range(0, count).Select(i => i < 32 ? mask >> i & 1 : 0)];
}
