/*
 * Follows clearing from taps or direct requests to the server's reply, the pep spent and the fog
 * that opens. The constructor enters the sample world and loads map 101. Tests pick objects with
 * Trees, TwoNearest or Gate, act through MapManager, and step until IsTargetMining says that the
 * work is over. Client fog is then compared with the server's PlayerMap, which has to agree after
 * success and after a refusal.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>From the tap on a tree to the fog that opens behind it.</summary>
public sealed class MiningTests : GameTest
{
    const int BOMB = 1;

    static MapManager Map => MapManager.Instance;

    public MiningTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
        Load();
    }

    void Load()
    {
        LoadMap(101);
        Step(30);
    }

    /// <summary>
    /// Evaluated afresh at each use, so trees that were cleared or uncovered meanwhile change the
    /// result. Keep an array where the same trees are needed later.
    /// </summary>
    static IEnumerable<BaseGameObjectData> Trees =>
        Map.GetGameObjectDict().Values.Where(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog());

    static BaseGameObjectData[] TwoNearest =>
        [.. Trees.OrderBy(static data => (data.logic_pos - Map.CurPlayerGameobject!.GetLogicPosition()).sqrMagnitude).Take(2)];

    /// <summary>Returns a thing beside the fog, and removes whatever else keeps the fog shut there.</summary>
    BaseGameObjectData Gate()
    {
        // Looks for an object whose block has nothing hard in it and touches a fogged block. The
        // other resources and buildings there are then removed on the server, so that clearing
        // this one is enough to open the fog.
        var gate = Trees.First(static data => BlockOf(data) is var block
            && !block.IsHaveBlock(exceptSoftBlock: true, includeLockFog: true, exceptLockWalk: true)
            && Fog.Around.Any(step => FogManager.Instance.IsFog(block.GetGridX() + step.x, block.GetGridY() + step.y)));
        string[] others =
            [.. BlockOf(gate).GetObjsInFog().Where(other => other != gate && other.type is (OBJECT_TYPE.RESOURCE or OBJECT_TYPE.BUILD))
                .Select(static other => $"{other.id}")];
        PlayerMap.Of(Account, "101").Remove(others);
        Step(10);
        return gate;
    }

    static FogGridData BlockOf(BaseGameObjectData data) => FogManager.Instance.GetFogGridData(data.logic_pos.x, data.logic_pos.y)!;

    static void Tap(BaseGameObjectData data) => Map.OnClickSceneObj(data.mBaseGameObject);

    [Fact]
    public void Only_what_has_a_price_can_be_hurried()
    {
        var place = Trees.First();
        bool Hurry(string kind, string type, int count)
        {
            // Brings the stock to exactly 2 whatever it was: with 5 in hand it gives -3.
            Account.Give("1501", 2 - Account.Count("1501"));
            var map = PlayerMap.Of(Account, "101");
            var thing = map.New(kind, Map.Pos2Index(place.logic_pos), type: (int)OBJECT_TYPE.RESOURCE);
            thing.cdTime = Account.Now + 600;
            map.Change(thing);
            Step(5);
            // The first request is left running on purpose. The second must be refused while the
            // first is still open, and only then is the first awaited.
            var asked = moduleMap.SpeedUpResource(thing.itemId, type, count);
            Assert.False(Wait(moduleMap.SpeedUpResource(thing.itemId, type, count)));
            Assert.False(asked.IsCompleted); // the second tap asks for nothing
            return Wait(asked);
        }
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        Assert.True(Hurry("31021", "", 0));
        // An empty type pays with one gem, while "item" uses up both pieces of 1501.
        Assert.Equal(gems - 1, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
        Assert.True(Hurry("31021", "item", 2));
        Assert.Equal(0, Account.Count("1501"));
        Assert.False(Hurry("31001", "", 0)); // logs can't be hurried
    }

    [Fact]
    public void The_second_tap_clears_the_gate_and_the_fog_stays_open()
    {
        var gate = Gate();
        int stamina = moduleUser.GetStamina();
        Tap(gate);
        // The first tap only selects; the second gives the order.
        Assert.Equal((gate.mBaseGameObject, false), (Map.selected_res, Map.IsTargetMining(gate)));
        Tap(gate);
        Assert.True(Map.IsTargetMining(gate));
        // Copied into an array before the fog opens, as IsInFog gives other answers afterwards.
        // All are marked as interactive, so that those uncovered are reported to the server and
        // can be compared with its list below.
        BaseGameObjectData[] hidden = [.. Map.GetGameObjectDict().Values.Where(static data => data.IsInFog())];
        foreach (var data in hidden) data.is_for_interactive = true;
        int fogged = FogManager.Instance.GetFogData()!.Count(static thickness => thickness > 0);
        Until(() => !Map.IsTargetMining(gate), 30);
        Step(30);
        // Some fog must have gone, but not all of it.
        Assert.InRange(FogManager.Instance.GetFogData()!.Count(static thickness => thickness > 0), 1, fogged - 1);
        Assert.True(moduleUser.GetStamina() < stamina);

        // Thickness is reduced to shut or open, which is what client and server have to agree on.
        bool[] seen = Shut(FogManager.Instance.GetFogData()!);
        Assert.Equal(seen, Shut(PlayerMap.Of(Account, "101").FogBytes));
        moduleNet.Disconnect();
        Enter();
        var companions = Ask(new ReqGetMinionData());
        Assert.Equal(hidden.Where(static data => !data.IsInFog()).Select(static data => $"{data.id}").Order(),
            companions.interactiveInfo.finded.Select(static one => one.itemId).Order());
        Load();
        Assert.Equal(seen, Shut(FogManager.Instance.GetFogData()!));
    }

    static bool[] Shut(byte[] fog) => [.. fog.Select(static thickness => thickness > 0)];

    [Theory]
    [InlineData("mine")]
    [InlineData("bomb")]
    public void What_the_server_refuses_to_clear_keeps_the_fog_shut_until_it_goes(string way)
    {
        var gate = Gate();
        bool[] before = Shut(FogManager.Instance.GetFogData()!);
        // Only the next request of this kind is refused, so the later attempt at mining goes
        // through.
        Server.Faults.Next(way, Fault.Refuse(ErrorCodes.SERVER));
        (way == "mine" ? Map.RequestMine(101, gate.id)
            : Map.RequestBomb(BOMB, gate.logic_pos, 0, 0, null, is_ad: false, is_mini: false)).Forget();
        // No step lies between request and check: the client opens the fog before the reply, and
        // has to shut it again when the refusal arrives.
        Assert.NotEqual(before, Shut(FogManager.Instance.GetFogData()!));
        Step(30);
        Assert.Equal(before, Shut(FogManager.Instance.GetFogData()!));

        Map.RequestMine(101, gate.id).Forget();
        Step(30);
        Assert.NotEqual(before, Shut(FogManager.Instance.GetFogData()!));
        Assert.Equal(Shut(FogManager.Instance.GetFogData()!), Shut(PlayerMap.Of(Account, "101").FogBytes));
    }

    [Fact]
    public void Further_taps_wait_in_a_queue_and_a_tired_player_does_what_he_can()
    {
        var trees = TwoNearest;
        foreach (var tree in trees)
        {
            Tap(tree);
            Tap(tree);
            // Both trees count as being mined from the second tap on, though one still waits for
            // its turn.
            Assert.True(Map.IsTargetMining(tree));
            Assert.Null(Map.selected_res?.m_data == tree ? tree : null);
        }
        Until(() => !trees.Any(Map.IsTargetMining), 60);
        // A cleared tree is either gone or replaced in the map, or still there with a time to
        // rest.
        Assert.All(trees, static tree => Assert.True(Map.GetGameObjectData(tree.id) != tree || tree.cd_time > 0));

        var tall = Trees.First(static data => data.LeftCost > 1);
        // Sets pep to exactly 1, here by giving a negative amount if there is more. The tree costs
        // more than that, so the check fails but still offers the 1 that can be paid.
        Account.Give("3", 1 - Account.Record.stamina);
        Step(5);
        Assert.False(Map.GetEnoughObjLeftCost(tall, out int value, out int paid));
        Assert.Equal((1, 1), (value, paid));
        int cost = tall.LeftCost;
        Map.RequestMine(MapManager.CurMapId, tall.id).Forget();
        Until(() => !Map.IsTargetMining(tall), 10);
        // The single pep is spent on part of the cost, and the tree stays.
        Assert.Equal(cost - 1, tall.LeftCost);
        Assert.False(Map.GetEnoughObjLeftCost(tall, out value, out _));
        Assert.Equal(0, value); // nothing left to pay with
    }

    [Fact]
    public void Nobody_sets_out_for_what_the_last_pep_no_longer_pays()
    {
        var trees = TwoNearest;
        // Leaves just enough pep for the first tree, so the order for the second can't be paid
        // when its turn comes.
        Account.Give("3", trees[0].LeftCost - Account.Record.stamina);
        Step(5);
        foreach (var tree in trees)
        {
            Tap(tree);
            Tap(tree);
        }
        Until(() => !Map.IsTargetMining(trees[0]), 30);
        Assert.False(Map.IsTargetMining(trees[1]) || Map.CurPlayerGameobject!.IsMining);
        // Full opacity shows that the dropped order leaves no mark on the tree.
        Assert.All(trees[1].mBaseGameObject!.Node.All<SpriteRenderer>(), static sprite => Assert.Equal(1, sprite.Color.A));
    }

    [Fact]
    public void What_a_sharp_axe_saves_is_there_for_the_next_order_at_once()
    {
        Account.Give("1505", 1);
        Account.Give("3", 100);
        Step(10);
        // The tree with the highest cost shows the saving best; the extra pep makes sure that the
        // full price could be paid.
        var tall = Trees.MaxBy(static data => data.LeftCost)!;
        Assert.True(Map.GetEnoughObjLeftCost(tall, out _, out int paid));
        Assert.True(paid < tall.LeftCost);
        int before = moduleUser.GetStamina();
        // With the network held, the pep shown is the client's own reckoning. It must drop by the
        // reduced price, not by LeftCost.
        moduleNet.isHeld = true;
        Map.RequestMine(MapManager.CurMapId, tall.id).Forget();
        Step(5);
        Assert.Equal(before - paid, moduleUser.GetStamina());
        moduleNet.isHeld = false;
    }
}
