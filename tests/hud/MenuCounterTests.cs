/*
 * Drives a MenuCounter by hand, with a queue in place of the game's pending changes. Change adds
 * to the queue and to _owned at once, while the counter shows the new amount only after Land or a
 * wait. Pass feeds it frames, and _shown collects each number it displays.
 */
namespace Town.Tests;

/// <summary>Numbers at the top of the screen.</summary>
public sealed class MenuCounterTests
{
    readonly Queue<(int Old, int New)> _changes = [];
    readonly List<int> _shown = [];
    readonly MenuCounter _counter;
    int _owned;

    public MenuCounterTests() => _counter = new(() => _changes.TryPeek(out var next) ? next.Old : null, Take, () => _owned, _shown.Add);

    /// <summary>
    /// Takes one change, or all of them, and returns the last new value: (20, 15) and (15, 10)
    /// together give 10. The queue must not be empty.
    /// </summary>
    int Take(bool all)
    {
        var last = _changes.Dequeue();
        while (all && _changes.TryDequeue(out var next)) last = next;
        return last.New;
    }

    void Change(int by)
    {
        _changes.Enqueue((_owned, _owned + by));
        _owned += by;
    }

    void Pass(float seconds)
    {
        // A part of a frame counts as a whole one: 0.11 seconds are 6.6 frames, so 7 updates.
        for (int i = 0; i < seconds * 60; i++) _counter.Update(1 / 60f);
    }

    [Fact]
    public void A_number_in_the_menu_rises_when_something_lands_and_never_before()
    {
        _owned = 100;
        _counter.Reset();
        Change(1000);
        Change(50);
        Pass(1);
        Assert.Equal([100], _shown);
        _counter.Land(all: false);
        Pass(0.4f);
        Assert.Equal(1100, _shown[^1]);
        Assert.Equal(_shown.Order(), _shown);
        _counter.Land(all: false);
        Pass(0.4f);
        Assert.Equal(1150, _shown[^1]);
    }

    [Fact]
    public void What_nothing_flies_for_counts_after_a_while()
    {
        _owned = 20;
        Change(-5);
        // Reset with a change pending shows the old 20, not the 15 already owned.
        _counter.Reset();
        Assert.Equal([20], _shown);
        Change(-5);
        Pass(2.9f);
        Assert.Equal([20], _shown);
        Pass(0.5f);
        Assert.Equal(10, _shown[^1]);
        Assert.Empty(_changes);
    }

    [Fact]
    public void However_changes_and_landings_mix_the_number_is_right_in_the_end()
    {
        // The fixed seed repeats the same sequence in each run, so a failure can be reproduced.
        var random = new System.Random(7);
        _counter.Reset();
        for (int i = 0; i < 1000; i++)
        {
            Change(random.Next(-500, 1000));
            if (random.Next(3) > 0) _counter.Land(random.Next(5) == 0);
            if (random.Next(50) == 0) _counter.Reset();
            Pass(random.NextSingle() * 0.2f);
        }
        Pass(5);
        Assert.Equal(_owned, _shown[^1]);
    }
}
