/*
 * Checks hunts at two levels: the sums in Hunts on a made-up area, and whole hunts that
 * moduleTimeHunting starts and whose costs and finds are read back from Account. The constructor
 * does no more than Start, so a test that needs a player calls Enter("cat") first, and LoadMap as
 * well when it looks at the house itself. Time passes by moving Server.World.Ahead or by stepping
 * frames.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The cat flap: what a hunt costs, what it finds, and that each find is taken once.</summary>
public sealed class TimeHuntingTests : GameTest
{
    static readonly TplHuntingArea Area = new()
    {
        id = "1", costTime = 3600, defaultRewardItemId = "9", defaultRewardItemNum = 5, rewardItemIds = ["1", "2", "3", "4"],
        rewardItemNums = [2, 3, 1, 1], rewardItemRatios = [40, 60, 95, 5], specialItems = ["7"], specialItemAddRatios = ["10,0,5"]
    };

    public TimeHuntingTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Time_luck_and_price_are_the_same_on_both_sides()
    {
        // A cut of 15 percent leaves 3600 * 0.85 = 3060 seconds.
        Assert.Equal(3060, Hunts.Duration(Area, 15));
        // Item 7 adds 10, 0 and 5 to the first three slots, so 40, 60 and 95 become 50, 60 and
        // 100. The fourth slot has no such entry and keeps its 5.
        Assert.Equal([50, 60, 100, 5], Enumerable.Range(0, 4).Select(static slot => Hunts.Chance(Area, slot, 0, "7")));
        // The price of 2 is due for each started 300 seconds: 1 and 300 cost 2, 301 costs 4, and
        // no time left costs nothing.
        Assert.Equal([0, 2, 2, 4], new[] { 0, 1, 300, 301 }.Select(static left => Hunts.HurryPrice(left, 2)));
        Assert.Equal([2, 5, 0, 1], new[] { 1, 0, 2, 1 }.Select(static (state, slot) => Hunts.Worth(Area, slot, state).Count));
        Assert.Equal(0, Hunts.Worth(Area, 3, Hunts.MISSED).Count); // the bonus has no consolation
    }

    [Fact]
    public void A_hunt_ends_in_time_and_every_find_is_taken_once()
    {
        Enter("cat");
        string house = PlayerMap.Home(Account).Objects.First(static item => item.resourceId == "2453021").itemId;
        Assert.False(Wait(moduleTimeHunting.StartHunting(house, "2", ""))); // the cat doesn't know the way yet
        Assert.False(Wait(moduleTimeHunting.StartHunting(house, "1", "1001"))); // this isn't a treat
        Assert.True(Wait(moduleTimeHunting.StartHunting(house, "1", "1205")));
        Assert.False(Wait(moduleTimeHunting.StartHunting(house, "1", "")));
        Assert.Equal(2, Account.Count("1205"));
        Server.World.Ahead += TimeSpan.FromMinutes(30);
        Until(() => moduleTimeHunting.GetQueueRewardIdsByBuilding(house).Count > 0);

        // The same id may wait twice, so the finds are counted per id, and before the first tap,
        // since taking them empties the queue.
        var found = moduleTimeHunting.GetQueueRewardIdsByBuilding(house).Where(static id => id != 1503).CountBy(static id => $"{id}")
            .ToDictionary();
        var before = found.Keys.ToDictionary(static id => id, id => Account.Count(id));
        for (int tap = 0; tap < 4; tap++)
        {
            // Both requests are out before either is awaited, so a find paid twice would show in
            // the counts below.
            var (first, second) = (moduleTimeHunting.GetReward(house), moduleTimeHunting.GetReward(house)); // a double tap
            Until(() => first.IsCompleted && second.IsCompleted);
            Step(5);
        }
        Assert.Empty(moduleTimeHunting.GetQueueRewardIdsByBuilding(house));
        foreach (var (id, count) in found) Assert.Equal(before[id] + count, Account.Count(id));
        Assert.True(Wait(moduleTimeHunting.StartHunting(house, "1", "")));
        // Read after the start, so that the 12 gems are the price of hurrying alone.
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        Assert.True(Wait(moduleTimeHunting.SpeedupQueue(house)));
        Assert.Equal(gems - 12, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    [Fact]
    public void The_cat_is_not_seen_at_home_while_it_is_out()
    {
        Enter("cat");
        LoadMap(1);
        var house = MapManager.Instance.GetObjectDataByResourceID(2453021)!;
        Assert.False(IsOut());
        Assert.True(Wait(moduleTimeHunting.StartHunting($"{house.id}", "1", "")));
        Step(70);
        Assert.True(IsOut());

        bool IsOut() => house.mBaseGameObject!.current_child_obj!.All<Animator>().Exists(static model => model.IsState("work"));
    }
}
