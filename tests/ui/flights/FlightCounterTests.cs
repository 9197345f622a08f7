/*
 * Drives a FlightCounter through starts and landings and checks the steps that it shows. Counter
 * builds it over the queue _pending: a test enqueues a whole change there, calls Start for each
 * icon and Land for each arrival, and the handler of the "counted" event moves one step from that
 * same queue to _shown. Counter has to come first, as it also starts the client and registers the
 * handler.
 */
namespace Town.Tests;

/// <summary>A counter that climbs while what was won flies to it.</summary>
public sealed class FlightCounterTests : ClientTest
{
    readonly Queue<(int From, int To)> _pending = new();
    readonly List<(int From, int To)> _shown = [];
    int _owned;

    FlightCounter<(int From, int To)> Counter()
    {
        Start();
        // One event stands for one step: Dequeue throws if the event is raised while the queue is
        // empty.
        EventManager.Instance.RegisterEvent("counted", _ => _shown.Add(_pending.Dequeue()));
        return new(_pending, static change => change.From, static (from, to) => (from, to), () => _owned, "counted");
    }

    [Fact]
    public void A_counter_climbs_with_every_landing_from_where_it_was()
    {
        var counter = Counter();
        (_owned, int icons) = (1100, 20);
        _pending.Enqueue((100, 1100));
        for (int i = 0; i < icons; i++) counter.Start();
        for (int i = 0; i < icons; i++) counter.Land(50);
        Assert.Equal(icons, _shown.Count);
        Assert.Equal([(100, 150), (1050, 1100)], [_shown[0], _shown[^1]]);
    }

    [Fact]
    public void Overlapping_bursts_never_show_more_than_there_is_and_end_exactly()
    {
        var counter = Counter();
        _owned = 1000;
        _pending.Enqueue((0, 1000));
        for (int i = 0; i < 4; i++) counter.Start();
        counter.Land(300);
        _owned = 1500;
        _pending.Enqueue((1000, 1500));
        for (int i = 0; i < 4; i++) counter.Start();
        // With the landing before, seven icons bring 2100 for a total of 1500, so the steps have
        // to be capped.
        for (int i = 0; i < 6; i++) counter.Land(300);
        counter.Land(0); // got lost on its way
        int at = 0;
        foreach (var (from, to) in _shown)
        {
            // Steps must join without a gap: each begins where the last one ended.
            Assert.Equal(at, from);
            Assert.InRange(to, from, _owned);
            at = to;
        }
        Assert.Equal(1500, at);
        Assert.Empty(_pending);
    }

    [Fact]
    public void What_is_shown_already_is_not_counted_again()
    {
        var counter = Counter();
        _owned = 70;
        counter.Start();
        counter.Land(20);
        Assert.Empty(_shown);
    }
}
