/*
 * Checks that finished effects return to the object pool. A returned effect is recognised by
 * taking the same name again and getting the same node.
 */
namespace Town.Tests;

/// <summary>Effects of the sample world go back to their pool by themselves.</summary>
public sealed class EffectPoolTests : ClientTest
{
    public EffectPoolTests() : base(sampleWorld: true) => Start();

    [Theory]
    [InlineData("fanfare", true)]
    [InlineData("glimmers", false)] // it never ends
    public void An_effect_goes_home_when_nothing_of_it_is_left(string name, bool ends)
    {
        var recycle = Take(name).GetOrAdd<ParticleAutoRecycle>();
        // The names must be those that Take asks for, or the effect would go back under another
        // key.
        recycle.bundle_name = name;
        recycle.asset_name = name;
        Step(20);
        Assert.False(recycle.isFinished);
        Step(240);
        Assert.Equal(ends, recycle.isFinished);
        Assert.Equal(ends, Take(name) == recycle.Node);
        // An effect that is taken again must have its flag reset.
        Assert.False(recycle.isFinished);
    }

    [Fact]
    public void A_clip_sends_its_effect_home()
    {
        var smoke = Take("fanfare").GetOrAdd<MineEffectComponent>();
        smoke.bundle_name = "fanfare";
        smoke.asset_name = "fanfare";
        smoke.OnPlayEnd();
        Assert.Equal(smoke.Node, Take("fanfare"));
    }

    Node Take(string name)
    {
        Node? taken = null;
        // The node arrives through a callback, perhaps some frames later, so the test waits for
        // it.
        ObjectPoolManager.Instance.GetObject(name, name, node => taken = node);
        Until(() => taken is not null);
        return taken!;
    }
}
