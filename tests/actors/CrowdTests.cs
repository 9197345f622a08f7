/*
 * Lets the people of the sample world walk, talk and be tapped, and measures where they, their
 * bubbles and their words are on the screen. The constructor builds the windows, enters "wishes",
 * puts two arches into the saved map and then loads it, so the tests start with people and gates
 * in place. Tests about speech first wait for the day's gift to open and then hide it. Random
 * walks draw on one seeded generator, and they also assert how much was checked, lest a quiet run
 * pass.
 */
using Town.Server;
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>Many people walking about at once, in the sample world.</summary>
public sealed class CrowdTests : GameTest
{
    const string ARCH = "2020011";
    const float SPEED = 7;
    const int MAYOR = 25003;

    static MapManager Map => MapManager.Instance;

    /// <summary>
    /// The fixed seed repeats the same walks in each run, so a failure can be reproduced.
    /// </summary>
    readonly Random _random = new(8);

    public CrowdTests() : base(sampleWorld: true)
    {
        Start();
        // The windows are built by a coroutine that must be over before the player enters, as the
        // tests use HUDController and the menus.
        var windows = CoroutineManager.instance!.StartRoutine(GUIManager.Instance.InitCo());
        Until(() => windows.IsOver);
        Enter("wishes");
        var map = PlayerMap.Of(Account, "1");
        // The arches go into the player's saved map before LoadMap, which then builds them like
        // things he placed himself. They are the gates that people walk through below.
        foreach (var cell in (Vector2i[])[new(82, 84), new(86, 86)])
            map.Keep(new RespCommon.MapItemInfo
            {
                mapId = "1", itemId = map.NewId(), resourceId = ARCH, resourceType = QMConfig.MAPITEM_TYPE_BUILD,
                posId = map.IndexOf(cell)
            });
        LoadMap(1);
        Step(30);
    }

    /// <summary>
    /// Things whose game object isn't there have null here, and OfType drops them together with
    /// whatever isn't a person.
    /// </summary>
    static List<ActorGameObject> People =>
        [.. Map.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<ActorGameObject>()];

    [Fact]
    public void Bubbles_stay_glued_to_people_who_walk_while_the_camera_moves()
    {
        Until(static () => GUIManager.Instance.IsWindowOpen); // the gift of the day: nobody chats while it is open
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Until(static () => !GUIManager.Instance.IsWindowOpen);
        var camera = MapCameraController.instance;
        var people = People;
        int checks = 0;
        float worst = 0f;
        for (int i = 0; i < 200; i++)
        {
            var somebody = people[_random.Next(people.Count)];
            somebody.Move(new(_random.Next(78, 94), _random.Next(78, 94)), SPEED);
            if (i % 20 == 0) CoroutineManager.instance!.StartRoutine(NpcTalkHudEx.Say(somebody.GetConfigID(), "hello"));
            var eye = camera.main_camera.Node.Position;
            // Next leaves out its upper bound, so the camera moves by -3 to 3 on either axis, and
            // it does so before the frames in which the bubbles have to follow.
            camera.SetCameraXYPosition(eye.X + _random.Next(-3, 4), eye.Y + _random.Next(-3, 4));
            Step(_random.Next(1, 6));
            foreach (var (bubble, owner) in Bubbles())
            {
                var place = owner.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);
                if (MathF.Abs(place.X) > 600 || MathF.Abs(place.Y) > 250) continue; // at the edge it stays where it can be read
                worst = MathF.Max(worst, Vector3.Distance(bubble.LocalPosition, place));
                checks++;
            }
        }
        // Without this a run in which hardly a bubble was shown, or in which they all were at the
        // edge, would pass with worst still near 0.
        Assert.InRange(checks, 200, int.MaxValue);
        Assert.InRange(worst, 0, 0.5f);
    }

    [Fact]
    public void Whoever_is_tapped_says_his_name_while_his_neighbour_talks_but_not_over_his_words()
    {
        Until(static () => GUIManager.Instance.IsWindowOpen);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Until(static () => !GUIManager.Instance.IsWindowOpen);
        var hud = GUIManager.Instance.HUDController!;
        var speaker = People.Single(static one => one.GetConfigID() == MAYOR);
        // The nearest one who isn't a trader and has the normal status, so that he is likely to be
        // on the screen with the speaker.
        var neighbour = People.Where(one => one != speaker && one.m_data is { trader_id: 0, status: QMConfig.NPC_STATUS_NORMAL })
            .MinBy(one => Vector3.Distance(one.Node.Position, speaker.Node.Position))!;
        MapCameraController.instance.SetCameraXYPosition(speaker.Node.Position.X, speaker.Node.Position.Y);
        CoroutineManager.instance!.StartRoutine(NpcTalkHudEx.Say(MAYOR, "hello"));
        Until(static () => NpcTalkHudEx.IsSpeaking);
        Step(20);
        speaker.OnClick();
        // The speaker's own name must not cover his words, so a tap on him brings up no name for
        // 0.2 seconds.
        Never(() => hud.FrontPanel.All<hud_tips_info>() is not [], 0.2f);
        neighbour.OnClick();
        Step(20);
        var name = hud.FrontPanel.All<hud_tips_info>().Single().plate.Rect.WorldCorners;
        var words = hud.TalkPanel.All<NpcTalkHudEx>().Single().spr_bg.Rect.WorldCorners;
        // Corner 0 is the lower left and 2 the upper right. The name has to lie wholly below, left
        // or right of the words; a name above them fails as well.
        Assert.True(name[2].Y < words[0].Y || name[2].X < words[0].X || name[0].X > words[2].X, $"{name[2]} {words[0]}");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.7f)]
    [InlineData(0.8f)]
    public void The_tail_of_what_somebody_says_stands_at_him_also_at_the_top_of_the_screen(float height)
    {
        const float NEAR = 60;
        Until(static () => GUIManager.Instance.IsWindowOpen);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Until(static () => !GUIManager.Instance.IsWindowOpen);
        var speaker = People.Single(static one => one.GetConfigID() == MAYOR);
        var eye = MapCameraController.instance;
        var at = speaker.Node.Position;
        // Moving the camera down moves the speaker up on the screen: 0 keeps him in the middle,
        // 0.7 and 0.8 bring him near the top, where words above his head run short of room.
        eye.SetCameraXYPosition(at.X, at.Y - height * eye.ZDistance);
        CoroutineManager.instance!.StartRoutine(NpcTalkHudEx.Say(MAYOR, "hello"));
        Until(static () => NpcTalkHudEx.IsSpeaking);
        Step(30);
        var canvas = GUIManager.Instance.ugui_cache_root!;
        var words = GUIManager.Instance.HUDController!.TalkPanel.All<NpcTalkHudEx>().Single().spr_bg;
        // Everything is compared in the canvas's own units; the tail is the last child of the
        // words' background.
        float tail = canvas.ToLocal(words.Children[^1].Position).Y, head = NpcTalkHudEx.Above(speaker).Y,
            feet = BaseGameObject.ToCanvas(speaker.Node.Position).Y;
        Assert.InRange(tail, feet - NEAR, head + NEAR);
        // The words may stand above his head or below his feet, but their position may not fall
        // between the two.
        Assert.False(canvas.ToLocal(words.Position).Y is var middle && middle > feet && middle < head, "it lies over him");
    }

    [Fact]
    public void What_somebody_says_ends_before_the_buttons_at_the_side()
    {
        const float SIDE = 0.9f;
        Until(static () => GUIManager.Instance.IsWindowOpen);
        GUIManager.Instance.HideLayouts(GUIManager.AllMainMenuViews);
        Until(static () => !GUIManager.Instance.IsWindowOpen);
        var speaker = People.Single(static one => one.GetConfigID() == MAYOR);
        var eye = MapCameraController.instance;
        var at = speaker.Node.Position;
        // The camera goes left, so the speaker stands far to the right. The factor Width / Height
        // turns the share of the height into one of the width: at 16:9 the shift is 0.9 * 16 / 9 =
        // 1.6 times ZDistance.
        eye.SetCameraXYPosition(at.X - SIDE * eye.ZDistance * Screen.Width / Screen.Height, at.Y);
        CoroutineManager.instance!.StartRoutine(NpcTalkHudEx.Say(MAYOR, "Lamps are very patient moths."));
        Until(static () => NpcTalkHudEx.IsSpeaking);
        Step(30);
        float end = GUIManager.Instance.HUDController!.TalkPanel.All<NpcTalkHudEx>().Single().spr_bg.Rect.WorldCorners[2].X;
        Assert.InRange(end, 0, Scene.Find("btn_setting")!.Rect.WorldCorners[0].X);
    }

    /// <summary>
    /// Bubbles come from two places: the one a person shows himself and the speeches on the
    /// TalkPanel. A speech whose speaker is gone is passed over, as there is no place to compare it
    /// with.
    /// </summary>
    static IEnumerable<(Node, BaseGameObject)> Bubbles()
    {
        var hud = GUIManager.Instance.HUDController!;
        foreach (var somebody in People)
            if (somebody.ShownBubble is { } bubble) yield return (bubble, somebody);
        foreach (var speech in hud.TalkPanel.All<NpcTalkHudEx>())
            if (speech.npc_obj.Exists()) yield return (speech.Node, speech.npc_obj);
    }

    [Fact]
    public void A_bubble_stays_over_its_building_and_leaves_with_it()
    {
        var building = Map.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<BuildGameObject>().First();
        var bubble = new PooledHud("hud_ad");
        bubble.Show(building);
        // The bubble's node arrives some time after Show, so Piece is null until then.
        Until(() => bubble.Piece is not null);
        var eye = MapCameraController.instance.main_camera.Node.Position;
        MapCameraController.instance.SetCameraXYPosition(eye.X + 3, eye.Y);
        Step();
        Assert.InRange(Vector3.Distance(bubble.Piece!.LocalPosition,
            building.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false)), 0, 0.5f);
        // Clearing the building has to take the bubble along at once, without another frame.
        building.Clear();
        Assert.Null(bubble.Piece);
        bubble.Show(building); // this time the map goes before the bubble has appeared
        building.Node.DestroyNow();
        Assert.Null(bubble.Piece);
    }

    [Theory]
    [InlineData("npc_task_ui")]
    [InlineData("npc_task_ui_manual")]
    [InlineData("npc_trader_ui")]
    [InlineData("hud_dress_tips")]
    [InlineData("hud_building_change")]
    [InlineData("hud_decorate")]
    [InlineData("hud_collection_tips")]
    [InlineData("hud_special_tips")]
    [InlineData("hud_ad")]
    [InlineData("hud_friend_gift")]
    [InlineData("hud_cost_info")]
    public void A_finger_on_a_bubble_reaches_whoever_listens_to_it(string asset)
    {
        Node? bubble = null;
        ObjectPoolManager.Instance.GetObject("layout", asset, made => bubble = made, is_ui: true);
        Until(() => bubble is not null);
        var it = bubble!;
        // The listener sits on the bubble's root, and a tap on any picture that takes hits has to
        // climb up to it.
        it.OnTap(static () => { });
        var reachable = it.All<Image>().FindAll(static picture => picture.Hits);
        // Assert.All passes on an empty list, so a bubble that no finger can hit has to fail here.
        Assert.NotEmpty(reachable);
        Assert.All(reachable, picture =>
        {
            Assert.Same(it, PointerEvents.Handler<IClick>(picture.Node));
            // Length is the diagonal: a picture of 180 by 240 is just at the limit of 300.
            Assert.InRange(picture.Node.Rect.Size.Length(), 1, 300); // and it doesn't take taps on things beside it
        });
    }

    [Fact]
    public void Nobody_jumps_however_he_is_sent_about_also_through_gates()
    {
        var gates = Map.GetGameObjectDict().Values.Where(static data => data.IsWalkable()).ToArray();
        // Companions go their own ways.
        var people = People.FindAll(static one => one.MinionBehaviorTree is null);
        float worst = 0f;
        int through = 0;
        var before = people.ToDictionary(static one => one, static one => CellOf(one));
        for (int i = 0; i < 500; i++)
        {
            // One order in three leads to a gate; the others go to cells from 78 to 93 on both
            // axes.
            var target = _random.Next(3) == 0
                ? gates[_random.Next(gates.Length)].logic_pos + Vector2i.one
                : new(_random.Next(78, 94), _random.Next(78, 94));
            // One or two people, drawn by shuffling, get the order, often while they still walk to
            // an earlier target.
            foreach (var one in people.OrderBy(_ => _random.Next()).Take(_random.Next(1, 3))) one.Move(target, SPEED);
            for (int frames = _random.Next(1, 40); frames > 0; frames--)
            {
                Step();
                foreach (var one in people)
                {
                    var now = CellOf(one);
                    bool seen = one.mRenderer.Count == 0 || one.mRenderer[0].Color.A > 0.1f;
                    float step = Vector2.Distance(now, before[one]);
                    // Kept up to date also for those who have faded out, or their hidden jump
                    // would be counted when they appear again.
                    before[one] = now;
                    if (Array.Exists(gates, gate => gate.mBaseGameObject!.IsContains(new(now)))) through++;
                    if (seen || step <= SPEED / 60 * 1.05f) worst = MathF.Max(worst, step); // people who have faded out may be anywhere
                }
            }
        }
        // A frame at speed 7 covers 7 / 60 = 0.117 cells. The upper bound forbids jumps; the lower
        // one proves that somebody walked at full speed.
        Assert.InRange(worst, SPEED / 60 * 0.9f, SPEED / 60 * 1.05f);
        Assert.InRange(through, 100, int.MaxValue);
    }
}
