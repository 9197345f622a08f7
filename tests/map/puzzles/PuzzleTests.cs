/*
 * Checks puzzle rules directly on hand-made data, with no client or server started. The water
 * tests lay pieces on a small grid and compare the ids that Waterway.Run reports as wet. The mole
 * test draws schedules for many seeds and checks counts, gaps and crowding in each.
 */
namespace Town.Tests;

/// <summary>The rules of map puzzles that client and server share.</summary>
public sealed class PuzzleTests
{
    /// <summary>
    /// The id holds the cell, so 12 is column 1, row 2. Pieces are 2 by 2 at doubled coordinates,
    /// so neighbours share an edge. Side 0 faces smaller y, 1 larger x, 2 larger y and 3 smaller x.
    /// </summary>
    static Waterway.Piece Piece(int x, int y, int[] open, Waterway.Kind kind = Waterway.Kind.Piece) =>
        new(10 * x + y, kind, new(2 * x, 2 * y), new(2, 2), open);

    [Fact]
    public void Water_runs_from_open_side_to_open_side_and_no_further()
    {
        // Piece 20 opens towards piece 10, but 10 has no opening on side 1, so 20 stays dry: both
        // sides must be open.
        Waterway.Piece[] pieces = [Piece(0, 0, [1], Waterway.Kind.Entrance), Piece(1, 0, [3, 2]), Piece(1, 1, [0, 2]),
            Piece(1, 2, [0], Waterway.Kind.Exit), Piece(2, 0, [3, 1])];
        var wet = Waterway.Run(pieces);
        Assert.Equal([0, 10, 11, 12], wet.Keys.Order());
        Assert.Equal(new(Sides.Opposite(1), 2), wet[10]);
        pieces[2] = pieces[2] with { Open = [1, 3] };
        Assert.Equal([0, 10], Waterway.Run(pieces).Keys.Order());
    }

    [Fact]
    public void A_ring_without_a_spring_stays_dry()
    {
        Waterway.Piece[] ring = [Piece(0, 0, [1, 2]), Piece(1, 0, [3, 2]), Piece(1, 1, [0, 3]), Piece(0, 1, [0, 1])];
        Assert.Empty(Waterway.Run(ring));
    }

    /// <summary>
    /// The style is added to each side modulo 4: side 1 with style 3 gives 4, which wraps to 0.
    /// </summary>
    [Theory]
    [InlineData("0", "2", 0, new[] { 0, 2 })]
    [InlineData("0", "1", 3, new[] { 3, 0 })]
    [InlineData("2", "", 1, new[] { 3 })]
    public void Open_sides_turn_with_the_piece(string first, string second, int style, int[] expected) => Assert.Equal(expected,
        Waterway.OpenSides(new() { paraname1 = "open1", para1 = first, paraname2 = second == "" ? "" : "open2", para2 = second }, style));

    [Fact]
    public void Moles_keep_their_distance_and_never_crowd()
    {
        const int MARGIN = 1;
        var row = new TplWhackAMole
        {
            moleIds = [1, 2], scoreNums = [1, -2], count = [14, 4], duration = [2, 1], upperLimit = 3, timer = 60
        };
        for (int seed = 0; seed < 300; seed++)
        {
            var schedule = MoleSchedule.Draw(row, 6, MARGIN, new(seed), out bool isComplete);
            Assert.True(isComplete);
            Assert.Equal([14, 4], new[] { 1, 2 }.Select(kind => schedule.Sum(hole => hole.Values.Count(mole => mole == kind))));
            foreach (var hole in schedule)
            {
                var times = hole.OrderBy(static mole => mole.Key).ToArray();
                for (int i = 1; i < times.Length; i++) Assert.True(times[i].Key - times[i - 1].Key >= row.duration[times[i - 1].Value - 1]);
                // For the mole that lasts 2 seconds the latest start is 60 - 1 - 2 = 57.
                Assert.All(times, mole => Assert.InRange(mole.Key, 1, row.timer - MARGIN - row.duration[mole.Value - 1]));
            }
            Assert.All(Enumerable.Range(1, row.timer), second =>
                Assert.InRange(
                    schedule.Count(hole => hole.Any(mole => second >= mole.Key && second < mole.Key + row.duration[mole.Value - 1])), 0,
                    row.upperLimit + 1));
        }
        // Starts may only lie in 1 to 10 and 9 apart, so two holes take four moles at most, not
        // 50.
        MoleSchedule.Draw(new() { moleIds = [1], scoreNums = [1], count = [50], duration = [9], upperLimit = 1, timer = 20 }, 2, MARGIN,
            new(1), out bool fits);
        Assert.False(fits);
    }
}
