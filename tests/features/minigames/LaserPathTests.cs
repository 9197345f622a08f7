/*
 * Checks how LaserPath follows light over a few pieces placed by hand, without a map or a server.
 * Lamp, Gear, Ear and Stone build the pieces, and Follow reduces a trace to its last step: the
 * piece it starts from and its result. The expected numbers are piece ids: 1 is the lamp, 8 a
 * stone, 9 the ear, and gears are numbered from 2.
 */
namespace Town.Tests;

public sealed class LaserPathTests
{
    static LaserPiece Lamp(int x, int y, LaserDirect to) => new(1, LaserObjType.Out, new(x, y), to, LaserDirect.None, InFog: false);

    /// <summary>
    /// A gear is open on two sides whose numbers follow each other. The remainder closes the
    /// circle, so style 3 opens sides 3 and 0.
    /// </summary>
    static LaserPiece Gear(int id, int x, int y, int style, bool fog = false) =>
        new(id, LaserObjType.Column, new(x, y), (LaserDirect)style, (LaserDirect)((style + 1) % 4), fog);

    static LaserPiece Ear(int x, int y, LaserDirect to) => new(9, LaserObjType.In, new(x, y), to, LaserDirect.None, InFog: false);

    static LaserPiece Stone(int x, int y) => new(8, LaserObjType.BlockRed, new(x, y), LaserDirect.Back, LaserDirect.None, InFog: false);

    /// <summary>
    /// When light is blocked or heard, the last step starts from the stone or the ear itself. When
    /// nothing takes it, the last step starts from the piece that sent it. Without steps the id is
    /// null.
    /// </summary>
    static (int? Last, LaserCastResult End) Follow(params LaserPiece[] pieces) =>
        LaserPath.Trace(pieces) is [.., var end] ? (end.From.Id, end.Result) : (null, LaserCastResult.None);

    [Theory]
    [InlineData(LaserDirect.Back, 10, 4)]
    [InlineData(LaserDirect.Left, 16, 10)]
    [InlineData(LaserDirect.Forward, 10, 16)]
    [InlineData(LaserDirect.Right, 4, 10)]
    public void A_lamp_shines_out_of_the_side_that_it_names(LaserDirect side, int x, int y)
    {
        // A stone stands six cells away on each side, so a lamp that shines the wrong way hits the
        // wrong stone instead of nothing.
        var stones = new[] { (10, 4), (16, 10), (10, 16), (4, 10) }.Select(static place => Stone(place.Item1, place.Item2));
        var step = LaserPath.Trace([Lamp(10, 10, side), .. stones])[0];
        Assert.Equal((new Vector2i(x, y), LaserPath.Opposite(side)), (step.To!.Cell, step.Direct));
    }

    [Theory]
    [InlineData(0, LaserDirect.Back, LaserDirect.Right)]
    [InlineData(0, LaserDirect.Left, LaserDirect.Forward)]
    [InlineData(0, LaserDirect.Forward, LaserDirect.None)]
    [InlineData(3, LaserDirect.Right, LaserDirect.Forward)]
    [InlineData(3, LaserDirect.Back, LaserDirect.Left)]
    public void A_gear_leads_from_one_open_side_to_the_other(int style, LaserDirect entry, LaserDirect next) =>
        Assert.Equal(next, LaserPath.NextInDir(Gear(2, 0, 0, style), entry));

    [Fact]
    public void The_ear_hears_what_comes_from_before_or_behind()
    {
        Assert.Equal((9, LaserCastResult.Solved), Follow(Lamp(0, 0, LaserDirect.Left), Ear(8, 0, LaserDirect.Left)));
        Assert.Equal((9, LaserCastResult.Solved), Follow(Lamp(0, 0, LaserDirect.Left), Ear(8, 0, LaserDirect.Right)));
        var steps = LaserPath.Trace([Lamp(0, 0, LaserDirect.Left), Ear(8, 0, LaserDirect.Back)]);
        Assert.Equal((LaserCastResult.NoReciever, 9), (steps.Single().Result, steps[0].To!.Id)); // hit from the side, where no beam enters
    }

    [Fact]
    public void Light_ends_at_the_first_thing_in_its_way()
    {
        Assert.Equal((8, LaserCastResult.Block), Follow(Lamp(0, 0, LaserDirect.Left), Stone(4, 0), Ear(8, 0, LaserDirect.Left)));
        // Style 3 is open to this beam, so it is the fog alone that stops it. In the next line the
        // gear is clear, but style 0 is closed on the side that is hit.
        Assert.Equal((1, LaserCastResult.NoReciever), Follow(Lamp(0, 0, LaserDirect.Left), Gear(2, 4, 0, 3, fog: true)));
        Assert.Equal((1, LaserCastResult.NoReciever), Follow(Lamp(0, 0, LaserDirect.Left), Gear(2, 4, 0, 0), Ear(8, 0, LaserDirect.Left)));
        Assert.Equal((null, LaserCastResult.None), Follow(Gear(2, 4, 0, 0), Ear(8, 0, LaserDirect.Left)));
    }

    [Fact]
    public void Odd_openings_send_no_light_round_for_ever()
    {
        // Unlike Gear, this allows openings that face each other or are the same side twice, which
        // could throw light back and forth. The trace has to end within twenty steps.
        LaserPiece Odd(int id, int x, int y, LaserDirect a, LaserDirect b) => new(id, LaserObjType.Column, new(x, y), a, b, InFog: false);
        var steps = LaserPath.Trace([Lamp(0, 0, LaserDirect.Left), Odd(2, 4, 0, LaserDirect.Right, LaserDirect.Left),
            Odd(3, 8, 0, LaserDirect.Right, LaserDirect.Right), Odd(4, 6, 0, LaserDirect.Left, LaserDirect.Left)]);
        Assert.InRange(steps.Count, 1, 20);
    }
}
