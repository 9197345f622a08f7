namespace Town.Tests;

/// <summary>The chests on the way to a score, as both client and server work them out.</summary>
public sealed class ScoreTargetTests
{
    [Theory]
    [InlineData("100 200 0 0", "100 200 300 400 500 600 700 800", "a b c d b c d b")]
    [InlineData("100 250", "100 250 400 550", "a b b b")]
    [InlineData("50", "50", "a")]
    [InlineData("", "", "")]
    public void Chests_go_on_in_the_same_stride_after_the_last_in_the_table(string given, string scores, string prizes)
    {
        var targets = Targets(given);
        foreach (int _ in (int[])[1, 2]) // the second time, too: nothing was changed in the row
        {
            var steps = ScoreTargets.Extend(targets);
            int count = scores.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;
            Assert.Equal(scores, string.Join(' ', steps.Take(count).Select(static step => step.score)));
            Assert.Equal(prizes, string.Join(' ', steps.Take(count).Select(static step => step.rewardIds[0])));
        }
    }

    static RespCommon.RewardTargetList[] Targets(string scores) =>
        [.. scores.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static (score, i) => new RespCommon.RewardTargetList
        {
            score = int.Parse(score), rewardIds = [$"{(char)('a' + i)}"], rewardNums = [1], rewardTypes = [6], icon = []
        })];
}
