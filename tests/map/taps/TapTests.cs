/*
 * Plays the game as a client against a test server and checks that repeated or slow taps have the
 * effect of one. A test signs in through Come, which also begins to record the names of sent
 * requests, and many then repeat an action through Tap. The outcome is read from two sides: Asked
 * tells how often a request went out, and the account tells what was given or taken. Some tests
 * look at hit shapes, signs, animation or counters instead. Come has to run before Asked means
 * anything, and Dispose ends the recording.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Taps come faster than replies: a hundred of them in a second give and take as much as one.</summary>
public sealed class TapTests : GameTest
{
    /// <summary>
    /// Keeps repeats and order, since Asked counts equal names. The test runner makes a new
    /// instance for a test, so the list starts empty.
    /// </summary>
    readonly List<string> _sent = [];

    public TapTests() : base(sampleWorld: true) => Start();

    /// <summary>
    /// Waits for the interface before signing in, then loads the map and lets it run a few steps.
    /// Tests that count requests rely on the order here.
    /// </summary>
    void Come(string account, int map = 1)
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter(account);
        LoadMap(map);
        Step(5);
        // Listens only now, so requests sent by the sign-in and the loading of the map stay out of
        // the counts.
        Log.Written += Count;
    }

    void Count(string text, string stack, LogKind kind)
    {
        // Cutting at the quotation marks puts the first quoted word second: >send< "packUp"
        // becomes >send<, packUp and an empty rest, and packUp is kept. A line without a quotation
        // mark gives a single piece and is passed over.
        if (text.Contains(">send<") && text.Split('"') is [_, var op, ..]) _sent.Add(op);
    }

    int Asked(string op) => _sent.Count(sent => sent == op);

    /// <summary>
    /// Taps in pairs: a step follows after i = 1, 3, 5 and so on, 50 steps for 100 taps. So some
    /// taps come with no step between them and others while a request may be under way. The last 60
    /// steps leave time for replies before a test compares numbers.
    /// </summary>
    void Tap(Action tap)
    {
        for (int i = 0; i < 100; i++)
        {
            tap();
            if (i % 2 == 1) Step();
        }
        Step(60);
    }

    /// <summary>A heap of stones is a single shape, without gaps between the stones. So are three sheep on one stalk.</summary>
    [Fact]
    public void Whatever_can_be_cleared_is_hit_in_the_middle_of_its_picture()
    {
        Come("told");
        // The query is lazy: IsHit first runs when Assert.Empty walks through it, and a failure
        // lists the names that were missed. Rows may share a picture, so a name is tried once.
        var missed = Account.Tables.Sorted<TplMapResource>().Select(static row => row.resName).Distinct().Where(name => !IsHit(name));
        Assert.Empty(missed);

        bool IsHit(string name)
        {
            Node? model = null;
            ObjectPoolManager.Instance.GetObject(name, name, loaded => model = loaded);
            Until(() => model is not null);
            var picture = model!.All<SpriteRenderer>().First(static sprite => sprite.Node.Get<Shape>() is not null);
            var points = picture.Sprite!.Outlines.SelectMany(static outline => outline).ToArray();
            // This is the middle of the box around the outlines, not their centre of mass: x from
            // -1 to 3 gives 1. It may lie in a gap between separate outlines, which is just what
            // must still be hit.
            var middle = new Vector2(points.Min(static point => point.X) + points.Max(static point => point.X),
                points.Min(static point => point.Y) + points.Max(static point => point.Y)) / 2;
            // The outline is in the sprite's own space, so the point goes through the node's world
            // matrix first. Other shapes may lie there too; it is enough that this one is among
            // them.
            return Shapes.At(Vector3.Transform(new(middle, 0), picture.Node.World).xy()).Exists(shape => shape.Node == picture.Node);
        }
    }

    [Fact]
    public void A_sign_at_the_edge_of_the_screen_leads_to_what_it_shows()
    {
        Come("told");
        // The thing has to be out of sight at the start, otherwise the last wait would succeed
        // without the sign having done anything.
        var far = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => !data.IsInFog() && data.mBaseGameObject.OrNull() is { } live && !IsSeen(live)).mBaseGameObject!;
        var hud = GUIManager.Instance.HUDController!;
        hud.SetOffScreenIndicator(far, 10, type: 1);
        Step(10);
        Tap(hud.Node.GetBelow<hud_offscreen_indicator>()!.obj_indicator);
        Until(() => IsSeen(far), 5);

        // The pattern only gives the screen point a name for the comparisons. A point exactly on
        // the border counts as not seen.
        static bool IsSeen(BaseGameObject thing) => Camera.Main!.ToScreen(thing.GetCenterWorldPos()) is var at
            && at.X > 0 && at.Y > 0 && at.X < Screen.Width && at.Y < Screen.Height;
    }

    [Fact]
    public void A_chest_opens_once()
    {
        Come("new");
        var trunk = MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == 51000 && !data.IsInFog());
        var live = trunk.mBaseGameObject!;
        // The chest may be gone from the map while the taps go on, so the object is checked before
        // it is touched.
        Tap(() => { if (live.Exists()) live.OnClick(); });
        // Comparing both numbers as a pair shows them together on failure. The 4 is all the
        // account holds of this item, not a difference, so it depends on what "new" starts with.
        Assert.Equal((1, 4), (Asked("receiveChest"), Account.Count("1007")));
    }

    /// <summary>A long press means something else only for what can be picked up, or has something to say about itself.</summary>
    [Fact]
    public void A_slow_hand_opens_a_chest_too()
    {
        Come("told");
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Step(60);
        var chest = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => data.mBaseGameObject is ChestGameObject && !data.IsInFog()).mBaseGameObject!;
        // The click below goes to a place on the screen, so the chest has to be in view and the
        // camera at rest before that place is worked out.
        MapCameraController.instance.MoveToTarget(chest.m_data, ZoomType.Stay);
        Step(60);
        // Goes through the pointer with a hold of 60, where the other chest tests call OnClick
        // directly and would not notice how long the press lasted.
        ClickAt(Hand.PlaceOf(chest), 60, holds: 60);
        Assert.Equal(1, Asked("receiveChest"));
    }

    [Fact]
    public void What_is_in_a_chest_flies_out_of_it_though_a_tree_falls_meanwhile()
    {
        Come("told");
        var chest = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => data.mBaseGameObject is ChestGameObject && !data.IsInFog());
        chest.mBaseGameObject!.OnClick();
        UIItemAnimationManager.Instance.cache_world_position = default; // there stood the tree
        Until(() => Asked("receiveChest") == 1);
        // The position was overwritten after the click, so it must have been set to the chest's
        // place again by the time the request has gone out.
        Assert.Equal(new Vector3(MapManager.Logic2WorldPos(chest.logic_pos), 0), UIItemAnimationManager.Instance.cache_world_position);
    }

    [Fact]
    public void A_barrel_organ_dances_as_long_as_it_plays()
    {
        Come("level8");
        SoundManager.Instance.PlayBGM("home"); // this loads the music
        var organ = PutUp("2020037").mBaseGameObject!;
        Step(120);
        for (int tap = 0; tap < 4; tap++)
        {
            MapManager.Instance.OnClickSceneObj(organ);
            Step(120);
            // A tap switches between playing and silence: taps 0 and 2 must leave "work" true,
            // taps 1 and 3 false.
            Assert.Equal(tap % 2 == 0, ((BuildGameObject)organ).current_child_obj!.GetBelow<Animator>()!.GetBool("work"));
        }
    }

    [Fact]
    public void A_special_chest_counts_at_once()
    {
        Come("cove", 102);
        var chest = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => moduleTpl.GetMapChestTpl(data.resource_id) is { type: not 0 });
        Assert.Equal((0, 2), MainMenuSpecialTips.Count);
        Ask(new ReqReceiveChest("102", $"{chest.id}", costItemId: null));
        // No step comes between the request and this line, so the first number has to be up to
        // date as soon as Ask returns.
        Assert.Equal((1, 2), MainMenuSpecialTips.Count);
    }

    [Fact]
    public void A_box_opens_once()
    {
        Come("lashwood", 101);
        var box = MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == 2450018);
        // Read before the first tap, because the prize is checked as a difference to it.
        int gold = Account.Count("2");
        var live = box.mBaseGameObject!;
        Tap(() => { if (live.Exists()) live.OnClick(); });
        Assert.Equal((1, gold + Account.PrizeIn("5004", "2")), (Asked("openBuildingBox"), Account.Count("2")));
        Assert.Null(MapManager.Instance.GetGameObjectData(box.id));
    }

    [Fact]
    public void A_building_is_stored_once()
    {
        Come("builder");
        var bench = PutUp("2030001");
        // Read after the bench was put up, so whatever that did to the stock is already in the
        // number.
        int stock = Account.Stock("2030001");
        Tap(() => { if (bench.mBaseGameObject is not null) moduleMap.BuildPackup(bench.id).Forget(); });
        Assert.Equal((1, stock + 1), (Asked("packUp"), Account.Stock("2030001")));
    }

    [Fact]
    public void A_building_is_changed_once()
    {
        Come("builder");
        // Five are given so that a second change could be paid for. Only then does a loss of
        // exactly one prove that the other taps cost nothing.
        Account.Give("1502", 5);
        var data = PutUp("2010002");
        int owned = Account.Count("1502");
        data.status = 1; // a building site has to be finished first, whatever the player owns
        MapManager.Instance.OnClickSceneObj(data.mBaseGameObject, show_nearby: false);
        Opened<BuildBuildingsView>();
        GUIManager.Instance.HideLayout(LayoutType.BuildBuildingsView);
        data.status = 0;
        MapBuildingChangeView.Show(data);
        var window = Opened<MapBuildingChangeView>();
        // The button is called directly, which would work on a hidden window too, so taps stop
        // counting once the window is closed.
        Tap(() => { if (window.Node.Active) EventListener.Get(window.btn_ok).OnClick(new()); });
        Assert.Equal((1, owned - 1, 2010003), (Asked("mapBuildingChange"), Account.Count("1502"), data.resource_id));
    }

    [Fact]
    public void What_is_left_of_a_map_is_changed_once()
    {
        Come("attic");
        for (int i = 0; i < 70; i++) Step(60);
        MapExclusiveItemView.Show("201");
        var window = Opened<MapExclusiveItemView>();
        Tap(() => { if (window.Node.Active) EventListener.Get(window.okBtn).OnClick(new()); });
        Assert.Equal(1, Asked("getMapExclusiveItemReward"));
    }

    public override void Dispose()
    {
        // Log.Written outlives the test and would keep it alive and listening during later ones.
        // Removing a handler that was never added does nothing, so this also holds when Come was
        // not reached.
        Log.Written -= Count;
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
