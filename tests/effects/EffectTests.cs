/*
 * Checks movements, turning, particle effects and the pool of cells on a bare node, without the
 * game's world. Each test starts something, lets frames pass at sixty a second and compares the
 * result with numbers worked out by hand. Steps often run slightly past the end, so that the last
 * frame is surely included.
 */
namespace Town.Tests;

/// <summary>How things fly, and effects that sort, fade and are used again.</summary>
public sealed class EffectTests : EngineTest
{
    readonly Node _node = new("thrown");

    Vector3 At => _node.Position;

    /// <summary>
    /// The way across is even, the fall grows with the square of time: after half a second 10 - 10
    /// * 0.25 = 7.5. The depth stays 5 although the target names 9.
    /// </summary>
    [Theory]
    [InlineData(30, 2, 7.5f)]
    [InlineData(61, 4, 0)]
    public void What_is_thrown_falls_faster_and_faster(int frames, float x, float y)
    {
        _node.Position = new(0, 10, 5);
        _node.DOMoveParabola(new(4, 0, 9), 1);
        Step(frames);
        Assert.Equal(x, At.X, 0.01f);
        Assert.Equal(y, At.Y, 0.01f);
        Assert.Equal(5, At.Z);
    }

    /// <summary>
    /// The top lies 1 above the higher end, and times go with the roots of the heights. To an end
    /// at 3 it rises 4 and falls 1, so 2 : 1 and the top at 2/3; to -3 it rises 1 and falls 4, so
    /// 1/3.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0.5f)] // on the level it falls as long as it rises
    [InlineData(3, 4, 2 / 3f)]
    [InlineData(-3, 1, 1 / 3f)]
    public void An_arc_has_its_top_where_a_thrown_thing_has_it(float end, float top, float when)
    {
        _node.Position = new(0, 0, 7);
        _node.DOMoveParabolaEx(new(10, end), 1, 1).SetEase(Ease.Linear);
        Step((int)MathF.Round(when * 60));
        Assert.Equal(top, At.Y, 0.01f);
        Assert.Equal(10 * when, At.X, 0.01f);
        Step(60);
        Assert.Equal(new(10, end, 0), At);
    }

    [Fact]
    public void A_sideways_move_keeps_the_height_of_its_beginning()
    {
        _node.Rect.AnchoredPosition = new(0, 20);
        _node.DoRectMoveX(100, 0.5f);
        // A height set during the move is overwritten by the one from its start.
        _node.Rect.AnchoredPosition = new(0, 90);
        Step(40);
        Assert.Equal(new(100, 20), _node.Rect.AnchoredPosition);
    }

    [Fact]
    public void What_flies_turns_to_its_way_and_keeps_that_at_rest()
    {
        var helper = _node.Add<DirectionHelper>();
        Step();
        helper.RefreshDirection(default, new(0, 2, 0), isInit: true);
        Assert.Equal(90, _node.LocalAngles.Z, 0.01f);
        // Moves the node to where it was said to be heading; the frames at rest after that mustn't
        // turn it.
        _node.Position = new(0, 2, 0);
        Step(3);
        Assert.Equal(90, _node.LocalAngles.Z, 0.01f);
        for (int i = 0; i < 30; i++)
        {
            _node.Position += new Vector3(20, 0, 0);
            Step();
        }
        // An angle close to 0 may also show up just below 360.
        Assert.True(_node.LocalAngles.Z is < 1 or > 359);
        helper.isInverse = true;
        helper.RefreshDirection(default, Vector3.UnitX, isInit: true);
        // To the right would be 0 degrees; the inversion adds half a turn.
        Assert.Equal(180, _node.LocalAngles.Z, 0.01f);
    }

    [Fact]
    public void Particle_systems_of_an_effect_sort_and_fade_together()
    {
        var light = new Node("light", _node).Add<Particles>();
        var smoke = new Node("smoke", _node).Add<Particles>();
        light.Material = new(Particles.AdditiveShader);
        light.Material.SetColor("_TintColor", new(0.5f, 0.4f, 0.3f, 0.2f));
        smoke.Node.Add<RenderOrderOffset>().Offset = 2;
        var trail = smoke.Node.Add<TrailRenderer>();
        var effect = _node.Add<ParticleParentHelper>();
        effect.MatchSorting(100);
        // The offset of 2 applies to everything on the smoke's node, the trail included.
        Assert.Equal([100, 102, 102], [light.Order, smoke.Order, trail.Order]);

        int ended = 0;
        effect.DOFade(1, 0, 0.5f, () => ended++);
        // The fade sets its starting value at once, replacing the tint's own 0.2.
        Assert.Equal(1, light.Material.GetColor("_TintColor").A);
        Step(32);
        Assert.Equal((1, 0), (ended, smoke.Material!.GetFloat("_Opaciy")));
        // Only the alpha fades, the colour stays.
        Assert.Equal(new Color(0.5f, 0.4f, 0.3f, 0), light.Material.GetColor("_TintColor"));
    }

    [Fact]
    public void Cells_are_handed_out_again_in_the_order_they_came_back()
    {
        var template = new Node("cell", _node);
        var pool = new UIItemPool(template);
        var first = pool.Get(_node);
        var second = pool.Get(_node);
        Assert.False(template.Active);
        pool.Clear(_node);
        Assert.Equal((null, false), (first.Parent, second.Active));
        // First in, first out: the cells come back in the order in which Clear returned them.
        Assert.Equal([first, second], [pool.Get(_node), pool.Get(_node)]);
        pool.Return(first);
        pool.Destroy();
        Step();
        // Destroy removes only the cells lying in the pool; the second is still in use and
        // survives.
        Assert.Equal((false, true), (first.Exists(), second.Exists()));
        Assert.NotEqual(first, pool.Get(_node));
    }
}
