/*
 * Sends the client from map to map and checks that it arrives on the right one, once, with the old
 * ones let go. Travel makes a whole journey and is used where nothing disturbs it; other tests
 * call SwitchMap themselves and step in at a chosen moment with a pushed message, a changed map or
 * a late or refused reply. The end of a load is seen by its event, by the current map and by
 * SwitchSceneView being gone. The constructor makes a first journey to map 1, where the tests
 * begin.
 */
using System.Runtime.CompilerServices;
using Town.Server;

namespace Town.Tests;

/// <summary>Travelling: every load ends on the right map, and nothing of the old ones stays behind.</summary>
public sealed class SwitchTests : GameTest
{
    /// <summary>
    /// The round ends at home, so after 3 and after 21 journeys the client is on the same map and
    /// the measurements can be compared.
    /// </summary>
    static readonly string[] Journey = ["101", "102", "1"];

    public SwitchTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("cove");
        Travel("1");
    }

    /// <summary>
    /// Listens before it sets out and waits until the load has ended, the cover is gone and the
    /// interface is free. The 60 steps after that give a second end of the same load time to show
    /// itself, as exactly one is allowed. The listener is removed so that it doesn't count later
    /// journeys.
    /// </summary>
    void Travel(string map)
    {
        int ends = 0;
        void Count(string name, object?[] args) => ends++;
        moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, Count);
        moduleMap.SwitchMap(map, force: false);
        Until(() => ends > 0 && Window<SwitchSceneView>() is null && !GUIManager.Instance.IsBusy);
        Step(60);
        moduleMap.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, Count);
        Assert.Equal((1, map, map.ToInt()), (ends, moduleMap.curMapId, MapManager.CurMapId));
        Assert.Equal(moduleTpl.GetMapTpl(map)!.bgm, SoundManager.Instance.GetCurrentBGM());
    }

    [Fact]
    public void Twenty_one_journeys_leave_nothing_behind()
    {
        int objects = 0;
        long memory = 0L;
        for (int i = 1; i <= 21; i++)
        {
            string map = Journey[(i - 1) % Journey.Length];
            Travel(map);
            // Measured after the first full round, when these maps have all been loaded once and
            // the pools are filled. Later rounds should add little: 1000 components may become
            // 1050 at most.
            if (i == 3)
            {
                objects = Objects();
                memory = Machine.Memory();
            }
        }
        Assert.InRange(Objects(), 1, objects * 1.05);
        Assert.InRange(Machine.Memory(), 1, memory * 1.15); // 18 maps would be far more; what threads keep for later varies

        // The pools keep as many spare pieces of fog as the largest map took of each shape.
        static int Objects() => Scene.AllRoots.Sum(static root => root.All<Component>().Count);
    }

    [Fact]
    public void A_map_is_forgotten_when_it_was_left()
    {
        var left = Things();
        Travel("101");
        Travel("102");
        // Two journeys lie between, so the old map isn't the one left last. Several rounds are
        // needed because finalizers and steps may release things that only the next collection can
        // take.
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            Step(5);
        }
        // A label may still hold the thing that it belonged to, but not everything around it.
        Assert.InRange(left.Count(static thing => thing.IsAlive), 0, left.Length / 10);
    }

    /// <summary>
    /// Must not be inlined: the caller's frame could otherwise keep a reference to the data, and
    /// the collector would leave it alone. Only weak references come out.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference[] Things() => [.. MapManager.Instance.GetGameObjectDict().Values.Select(static data => new WeakReference(data))];

    /// <summary>
    /// The order to leave comes either when the client has just turned to map 101 or after that
    /// load has ended. In both cases two ends are counted, so an interrupted load must report its
    /// end as well.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_sent_away_during_a_load_goes_on_from_there(bool isUncovered)
    {
        int ends = 0;
        moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, (_, _) => ends++);
        moduleMap.SwitchMap("101", force: false);
        Until(() => isUncovered ? ends == 1 : moduleMap.curMapId == "101");
        Account.Push(new RespLeaveMap { from = "101", to = "102" });
        Until(() => ends == 2 && Window<SwitchSceneView>() is null);
        Assert.Equal("102", moduleMap.curMapId);
    }

    [Fact]
    public void Who_has_set_out_for_another_map_stays_there()
    {
        Travel("101");
        moduleMap.SwitchMap("1", force: false);
        // Sent for map 101 when the client is already on its way to map 1. It names a place the
        // player has left, so it must have no effect, even after the 120 steps below.
        Account.Push(new RespLeaveMap { from = "101", to = "102" });
        Until(static () => moduleMap.IsStillOn("1") && Window<SwitchSceneView>() is null);
        Step(120);
        Assert.Equal("1", moduleMap.curMapId);
    }

    [Fact]
    public void A_signpost_asks_and_leads_on()
    {
        MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == 2450014).mBaseGameObject!.OnClick();
        Tap(Opened<ConfirmView>().btn_ok);
        Until(static () => moduleMap.curMapId == "302" && moduleMap.IsMapSettled());
    }

    [Fact]
    public void What_changes_during_a_load_holds_nobody_up()
    {
        var map = PlayerMap.Of(Account, "101");
        var trees = map.Objects.Where(static item => item.resourceType == (int)OBJECT_TYPE.RESOURCE).Take(2).ToArray();
        string gone = trees[0].itemId;
        string other = trees[1].itemId;
        // The missing signpost puts a failed model into the same load; its error is taken up at
        // the end.
        Content.Remove(Town.Pack.Job.Bundles + "signpost");
        moduleMap.SwitchMap("101", force: false);
        // Waits for the moment when the objects are being created, so that the change and the
        // removal fall into the middle of it.
        Until(static () => moduleMap.curMapId == "101" && MapManager.Instance.isCreateObjs);
        var changed = map.Get(other);
        changed.resourceId = "31001";
        map.Change(changed);
        map.Remove(gone);
        Until(static () => moduleMap.IsMapSettled() && Window<SwitchSceneView>() is null);
        Step(60);
        Assert.Equal((null, 31001),
            (MapManager.Instance.GetGameObjectData(gone.ToInt()), MapManager.Instance.GetGameObjectData(other.ToInt())!.resource_id));
        ExpectError("资源不存在");
    }

    /// <summary>On a slow connection the reply and the removal come together.</summary>
    [Fact]
    public void What_goes_right_behind_the_answer_is_gone()
    {
        string id = PutUp("2000101").id.ToString();
        Travel("101");
        var late = TimeSpan.FromSeconds(1);
        Server.Faults.Each = op =>
        {
            if (op != "getPartitions") return null;
            // The reply is held back one second and the removal follows a single tick later on the
            // same clock, so it arrives before the client has worked through the answer. The timer
            // fires once.
            Server.World.Clock.CreateTimer(_ => TakeAway(), null, late + TimeSpan.FromTicks(1), Timeout.InfiniteTimeSpan);
            return Fault.Late(late.TotalSeconds);
        };
        Travel("1");
        Assert.Null(MapManager.Instance.GetGameObjectData(id.ToInt()));

        void TakeAway() => PlayerMap.Home(Account).Remove(id);
    }

    [Fact]
    public void What_comes_during_a_load_stands_there_once()
    {
        // The late reply keeps the load open long enough to swap the tree for a bench after the
        // map was entered but before it has settled.
        Server.Faults.Next("getOrderMapData", Fault.Late(1));
        moduleMap.SwitchMap("101", force: false);
        Until(static () => moduleMap is { curMapId: "101", hasEntered: true });
        var map = PlayerMap.Of(Account, "101");
        var tree = map.Objects.First(static item => item.resourceType == (int)OBJECT_TYPE.RESOURCE);
        map.Remove(tree.itemId);
        var bench = map.New("2020019", tree.posId);
        map.Change(bench);
        Until(static () => moduleMap.IsMapSettled() && Window<SwitchSceneView>() is null);
        // Counts the live objects under the map's root. The dictionary has one entry for an id and
        // couldn't show a second bench.
        Assert.Single(MapManager.Instance.MapRoot!.All<BaseGameObject>(), thing => $"{thing.GetID()}" == bench.itemId);
    }

    /// <summary>
    /// The two requests are refused in turn. Either way the cover has to go as well, or the login
    /// window would lie hidden under it.
    /// </summary>
    [Theory]
    [InlineData("enterMap"), InlineData("getPartitions")]
    public void A_refused_load_ends_at_the_login_window(string op)
    {
        Server.Faults.Next(op, Fault.Refuse(ErrorCodes.NOT_THERE));
        moduleMap.SwitchMap("101", force: false);
        Until(static () => Window<LoginView>() is not null && Window<SwitchSceneView>() is null, 30);
    }
}
