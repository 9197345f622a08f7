/*
 * Tries out the companion's behaviour tree in a small world: a map of 40 by 40 cells with one
 * thing on it, a hero, and a friend tied to the minion row by his minionId. The constructor writes
 * tables, tree and map before Start and then waits until the friend has his tree. The tests move
 * or tap the actors and read from the tree what he says and looks at, while moduleMinion tells
 * what has been used up.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>The companion who follows the player and has a few words to say.</summary>
public sealed class MinionTests : GameTest
{
    static MapManager Map => MapManager.Instance;

    static ActorGameObject Friend => (ActorGameObject)Map.GetActorObjectData(FRIEND)!.mBaseGameObject!;

    public MinionTests()
    {
        WriteTables(Content);
        Content.Table("NPCTemplate",
            $"{{'{HERO}': {{id: '{HERO}', resName: 'hero'}}, '{FRIEND}': {{id: '{FRIEND}', resName: 'friend', minionId: '1'}}}}");
        Content.Table("MinionTemplate", """
            {'1': {id: '1', followDistance: 2, followDistanceMin: 1, followDistanceMax: 5, turnAroundDelayTime: 4, gossipCDTime: 60, gossipDelayTime: 10, gossipRate: 100,
              gossipClickCount: 3, gossipClickResetInterval: 5, gossipLibId: 'g', interactiveLibId: 'i', interactiveCDTime: 5, interactiveCheckInterval: 60,
              interactiveDistanceMax: 30, interactivePriorityForType: [1], interactivePriorityForDelay: [9, 0]}}
            """);
        Content.Table("MinionGossipTemplate",
            "{'1': {id: '1', libId: 'g', desc: 'hello', types: [1], weight: 1, noRepeat: 1}, '2': {id: '2', libId: 'g', desc: 'ow', types: [4], weight: 1}}");
        Content.Table("MinionInteractiveTemplate",
            "{'3': {id: '3', libId: 'i', resId: '311', type: 1, delayTime: 1, rate: 100, weight: 1, content: [',look,']}}");
        // The tree is packed here from its XML, because the game reads it from a bundle.
        var bundle = new Pack.BundleWriter();
        bundle.Add(new("text", "Minion", "Minion.xml"),
            File.ReadAllText(Path.Combine(TestContent.Packed, "../content/actors/minds/Minion.xml")));
        Content.File(Pack.Job.Bundles + "behaviortree", bundle.Finish());
        Write(Content, 1, Layout(40, 40, Thing(2, 311, 20, 20)));
        Start();
        Enter();
        LoadMap(1, force: false, seconds: 10);
        // The tree comes later than the map, and the tests use it at once.
        Until(() => Friend.MinionBehaviorTree is not null, 5);
    }

    /// <summary>
    /// The squared distance in cells: 36 stands for six cells in a straight line.
    /// </summary>
    int Away => (Friend.GetLogicPosition() - Map.CurPlayerGameobject!.GetLogicPosition()).sqrMagnitude;

    [Fact]
    public void The_companion_comes_along_and_speaks_only_now_and_then()
    {
        Map.CurPlayerGameobject!.Move(new(25, 6), 7);
        Until(() => !Map.CurPlayerGameobject.isMoving, 10);
        Until(() => Away <= 36 && !Friend.isMoving, 10);
        var tree = Friend.MinionBehaviorTree!;
        double start = Clock.Time;
        Until(() => tree.gossipID == "1", 120);
        // The row asks for a pause of 60 and a delay of 10 seconds, 70 together, which lies well
        // within the range.
        Assert.InRange(Clock.Time - start, 55, 90);
        Assert.True(moduleMinion.IsGossipTriggered($"{FRIEND}", "1"));
        moduleNet.Disconnect();
        Enter();
        // Gossip 1 is marked noRepeat, so that it was said has to outlast the login.
        Assert.True(moduleMinion.IsGossipTriggered($"{FRIEND}", "1"));
    }

    [Fact]
    public void Player_and_companion_come_to_one_cell_and_whoever_stays_is_still_drawn_before_what_stands_behind_him()
    {
        var hero = Map.CurPlayerGameobject!;
        Assert.Equal(hero.GetLogicPosition(), Friend.GetLogicPosition());
        Friend.Move(new(9, 9), 7);
        Until(() => !Friend.isMoving, 10);
        Step(60);
        Assert.InRange(hero.render_order, DrawingOrder.STANDING, int.MaxValue);
    }

    [Fact]
    public void Who_pokes_the_companion_three_times_hears_about_it()
    {
        Step(120);
        for (int i = 0; i < 3; i++)
        {
            Friend.OnClick();
            // Twenty frames are a third of a second, so the three taps stay within the 5 seconds
            // after which the count starts again. The third reaches gossipClickCount and brings
            // gossip 2, the one of type 4.
            Step(20);
        }
        Assert.Equal("2", Friend.MinionBehaviorTree!.gossipID);
    }

    [Fact]
    public void The_companion_has_a_look_once_at_what_the_fog_gave_back()
    {
        // Thing 2 is the 311 at 20, 20, for which interactive row 3 is written.
        moduleMinion.FindInteractiveTarget("1", 2);
        Until(() => Friend.MinionBehaviorTree!.interactiveID == "3", 120);
        // 32 allows four cells off on both axes, 16 + 16.
        Until(() => (Friend.GetLogicPosition() - new Vector2i(20, 20)).sqrMagnitude <= 32, 10);
        Until(() => Away <= 36, 20); // then he comes back
        // The one row there is has been used, so nothing is left to look at.
        Assert.Null(moduleMinion.GetRandomInteractiveId("1", $"{FRIEND}"));
    }
}
