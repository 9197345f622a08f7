/*
 * Checks the arithmetic of the shared building against one small table of three stages: the
 * progress number, the lit part of the bar, and the share and date on a plaque. Nothing is built
 * on the map, as the methods under test take plain values.
 */
namespace Town.Tests;

/// <summary>The progress of a building that all players share, and how its window shows it.</summary>
public sealed class UnionBuildingTests : ClientTest
{
    public UnionBuildingTests() => Start();

    static readonly TplUnionBuildStage[] Stages =
    [
        new() { stage = 1, score = 0, intervalScores = [20, 50, 80] },
        new() { stage = 2, score = 100, intervalScores = [150, 200, 250] },
        new() { stage = 3, score = 300 }
    ];

    /// <summary>
    /// Progress is the stage times ten plus the interval scores reached: 210 lies in stage 2 and
    /// has passed 150 and 200, so 22.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(60, 12)]
    [InlineData(99, 13)]
    [InlineData(100, 20)]
    [InlineData(210, 22)]
    [InlineData(299, 23)]
    [InlineData(300, 30)]
    [InlineData(int.MaxValue, 30)]
    public void Points_make_stages_and_steps(int total, int progress) => Assert.Equal(progress, UnionBuilding.ProgressAt(Stages, total));

    [Fact]
    public void Without_stages_there_is_nothing_to_build() =>
        Assert.Equal((0, 0), (UnionBuilding.ProgressAt(null, 50), UnionBuilding.ProgressAt([], 50)));

    /// <summary>
    /// With 200 points, stage 2 starts after 100 of 200 lengths, at 0.5, and is half done on its
    /// way to 300: 0.5 + 80 / 200 / 2 = 0.7.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(50, 0, 0.25f)]
    [InlineData(100, 0.5f, 0.5f)]
    [InlineData(200, 0.5f, 0.7f)]
    [InlineData(300, 0.9f, 0.9f)] // nothing comes after the last stage
    public void Each_stage_fills_its_part_of_the_bar(int total, float low, float high)
    {
        var reach = UnionBuildView.ReachOf(Stages, total, [100, 80, 20], 200);
        Assert.Equal(low, reach.Low, 0.0001f);
        Assert.Equal(high, reach.High, 0.0001f);
    }

    /// <summary>
    /// The shares fit 100 - 40 * rank / total, so 3 of 7 gives 82.86.
    /// </summary>
    [Theory]
    [InlineData(1, 10, "96.00%")]
    [InlineData(5, 10, "80.00%")]
    [InlineData(3, 7, "82.86%")]
    [InlineData(0, 10, "0.0%")]
    [InlineData(3, 0, "0.0%")]
    public void A_plaque_says_how_bright_somebody_was(int rank, int total, string share) =>
        Assert.Equal(share, UnionBuildNameView.Share(rank, total));

    [Fact]
    public void A_plaque_has_the_date_of_its_own_place() => Assert.Equal("2026-03-03",
        UnionBuildNameView.DateOf((int)new DateTimeOffset(2026, 3, 2, 22, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds(), TimeSpan.FromHours(8)));
}
