/*
 * Checks that two leaders and two followers appear side by side on map 101 and that orders to work
 * pass from one leader to the next. The test names the main characters through moduleMap, loads
 * the map again so that they are placed, and then hands out two orders.
 */
namespace Town.Tests;

/// <summary>Several main characters share the orders.</summary>
public sealed class LeadersTests : GameTest
{
    static readonly int[] Leaders = [25001, 25005], Followers = [25010, 25012];

    static MapManager Map => MapManager.Instance;

    public LeadersTests() : base(sampleWorld: true)
    {
        Start();
        Enter("lashwood");
        LoadMap(101);
    }

    [Fact]
    public void Leaders_stand_in_a_row_with_their_followers_and_take_turns()
    {
        moduleMap.MapSetMainActor([.. Leaders.Select(static id => $"{id}")], [.. Followers.Select(static id => $"{id}")], [],
            delOtherActor: false);
        Step(30);
        LoadMap(101);
        var start = Map.CurPlayerGameobject!.GetLogicPosition();
        Assert.Equal([start, start + 1, start + 2, start + 3],
            Leaders.Concat(Followers).Select(static id => Map.GetActorObjectData(id)!.logic_pos));

        // Resources in the fog or with nothing left to mine can't be worked on; ties in distance
        // go by id, which keeps the choice the same in each run.
        var nearest = Map.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.RESOURCE, LeftCost: > 0 } && !data.IsInFog())
            .OrderBy(data => (data.logic_pos - start).sqrMagnitude).ThenBy(static data => data.id).Take(2).ToArray();
        foreach (var (leader, target) in Leaders.Zip(nearest))
        {
            // The order given below must pass the turn on, or the second round would still find
            // 25001 here instead of 25005.
            Assert.Equal(leader, Map.CurPlayerGameobject.GetConfigID());
            Map.NoticeActorMine(target);
        }
        Assert.All(Leaders, static id => Assert.True(((ActorGameObject)Map.GetActorObjectData(id)!.mBaseGameObject!).IsMining));
        Until(() => !nearest.Any(Map.IsTargetMining), 60);
    }
}
