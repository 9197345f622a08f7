/*
 * Throws things into a whirlpool by way of moduleWhirlPool, then checks the dream bag on the
 * server and the client's list of eggs. A sock is exchanged at once, but an egg stays in the pipes
 * until GetWhirlpoolReward fetches it out as a duck. The flag self of GetEggList tells whether the
 * eggs still have to wait: it is true in the pool where they have just gone down, and false in the
 * pool of another dream or after waking up and coming back.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Whirlpools of the guild mine: what comes back, and where eggs come up.</summary>
public sealed class WhirlPoolTests : GuildMineTest
{
    const string POOL = "7201", OTHER = "7202", EGG = "2981", SOCK = "2811", DUCK = "2983";

    public WhirlPoolTests() : base("huff", 711) { }

    int Dreamt(string item) => Account.Count(item, Bags.Dream);

    [Fact]
    public void What_goes_down_the_bath_comes_back_as_something_else_and_the_Hill_stirs()
    {
        int before = GuildMine.Need(Account).awakeValue, things = Account.StacksIn(Bags.Dream).Sum(static stack => stack.stack);
        Assert.True(Wait(moduleWhirlPool.UseWhirlpool("711", POOL, SOCK)));
        // The sum over all stacks stays the same, so one thing came back for the sock.
        Assert.Equal((4, things, before + 5),
            (Dreamt(SOCK), Account.StacksIn(Bags.Dream).Sum(static stack => stack.stack), GuildMine.Need(Account).awakeValue));
        Assert.Empty(moduleWhirlPool.GetEggList(POOL, out _));
        Assert.False(Wait(moduleWhirlPool.UseWhirlpool("711", POOL, "2800")));
    }

    [Fact]
    public void Two_equal_things_that_are_thrown_in_quickly_both_count()
    {
        // ToArray starts both throws before either is waited for. Left lazy, the second would
        // begin only after the first had ended, and nothing would overlap.
        var throws = new[] { SOCK, SOCK }.Select(static sock => moduleWhirlPool.UseWhirlpool("711", POOL, sock)).ToArray();
        Assert.Equal([true, true], throws.Select(one => Wait(one)));
    }

    [Fact]
    public void An_egg_that_missed_the_water_can_be_picked_up_again()
    {
        WhirlPoolView.Show(MapManager.Instance.GetGameObjectDict()[POOL.ToInt()]);
        Step(90);
        var egg = Window<WhirlPoolView>()!.item_list.GetItemByIndex(0)!.Get<WhirlPoolItem>()!.icon.Node;
        var place = Hand.PlaceOf(egg)!.Value;
        Assert.Equal(egg, PointerEvents.Hit(place));
        var pull = CoroutineManager.instance!.StartRoutine(Hand.Press(place, place + new Vector2(0, 330 * Screen.Scale)));
        Until(() => pull.IsOver);
        Step(30);
        Assert.Equal(egg, PointerEvents.Hit(place));
    }

    [Fact]
    public void Eggs_come_up_in_the_bath_of_another_dream()
    {
        // Three eggs fill the pool; the fourth is refused and stays in the bag, which leaves 2 of
        // 5.
        for (int egg = 0; egg < 3; egg++) Assert.True(Wait(moduleWhirlPool.UseWhirlpool("711", POOL, EGG)));
        Assert.False(Wait(moduleWhirlPool.UseWhirlpool("711", POOL, EGG)));
        Assert.Equal((3, 2), (moduleWhirlPool.GetEggList(POOL, out bool self).Length, Dreamt(EGG)));
        Assert.True(self);
        Assert.False(Wait(moduleWhirlPool.GetWhirlpoolReward("711", POOL)));

        // Set before Go, so that stage 201 leads to the map with the other pool.
        GuildMine.Need(Account).maps["201"] = "715";
        GuildMineWays.Go(Account, "201");
        PlayerMap.Of(Account, "715").LiftFog();
        LoadMap(715);
        // Each call fetches one egg, so the list has 3, 2 and 1 entries before the calls.
        for (int egg = 2; egg >= 0; egg--)
        {
            Assert.Equal(egg + 1, moduleWhirlPool.GetEggList(OTHER, out self).Length);
            Assert.False(self);
            Assert.True(Wait(moduleWhirlPool.GetWhirlpoolReward("715", OTHER)));
        }
        Assert.Equal((3, 0), (Dreamt(DUCK), moduleWhirlPool.GetEggList(OTHER, out _).Length));
        Assert.False(Wait(moduleWhirlPool.GetWhirlpoolReward("715", OTHER)));
    }

    [Fact]
    public void Whoever_wakes_up_and_comes_back_finds_his_eggs_hatched_where_they_went_down()
    {
        Assert.True(Wait(moduleWhirlPool.UseWhirlpool("711", POOL, EGG)));
        LoadMap(1);
        Server.World.Ahead += TimeSpan.FromMinutes(1);
        LoadMap(711);
        Assert.Equal((1, false), (moduleWhirlPool.GetEggList(POOL, out bool self).Length, self));
        Assert.True(Wait(moduleWhirlPool.GetWhirlpoolReward("711", POOL)));
        Assert.Equal(1, Dreamt(DUCK));
    }

    [Fact]
    public void The_end_of_a_run_empties_the_pipes()
    {
        Wait(moduleWhirlPool.UseWhirlpool("711", POOL, EGG));
        Assert.True(Wait(moduleGuildMine.GuildMineFinishMap()));
        // Loads the module's data again, so that the empty list doesn't rest on what the client
        // remembered.
        Assert.True(Wait(moduleWhirlPool.OnGameInit()));
        Assert.Empty(moduleWhirlPool.GetEggList(POOL, out _));
    }
}
