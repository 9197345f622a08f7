/*
 * Feeds made-up touches and camera calls to a running client and checks where the camera ends up.
 * The constructor writes the tables, starts the client, builds open ground of 120 x 120 cells and
 * only then begins to count taps through an event. Touch hands over one phase and runs a frame,
 * and the tests read the outcome from Place, ZDistance, AssertInside or the count. A test that
 * needs another map calls Build again.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>How the camera moves over the map: the player's drags, flicks and pinches, and moves that the game makes.</summary>
public sealed class CameraTests : ClientTest
{
    static MapCameraController MapCamera => MapCameraController.instance;

    /// <summary>
    /// Grows when the map takes a touch for a tap, so zero after a drag means that the drag wasn't
    /// mistaken for one.
    /// </summary>
    int _taps;

    public CameraTests()
    {
        WriteTables(Content);
        Start();
        Build(120, 120);
        EventManager.Instance.RegisterEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI, _ => _taps++);
    }

    void Build(int width, int height)
    {
        OpenGround(Content, width, height);
        Step(35); // the test before may just have closed a window: the map ignores taps right after that
        Until(static () => !GUIManager.Instance.IsMapBusy);
        Look(MapManager.Logic2WorldPos(width / 2, height / 2));
    }

    static void Look(Vector2 place) => MapCamera.SetCameraXYPosition(place.X, place.Y);

    static Vector2 Place => MapCamera.main_camera.Node.Position.xy();

    void Touch(TouchPhase phase, Vector2 at, int finger = 0)
    {
        Input.Feed(phase, at, finger);
        Step();
    }

    void Tap(Vector2 at)
    {
        Touch(TouchPhase.Began, at);
        Touch(TouchPhase.Ended, at);
    }

    /// <summary>
    /// X and Y of the bounds are the least and greatest x, Z and W the least and greatest y; the
    /// view's Top is its smaller y. The small allowance is for rounding at the edge.
    /// </summary>
    static void AssertInside()
    {
        var bounds = MapManager.Instance.GetMapMaxAndMixPos();
        var view = MapCamera.main_camera.View;
        const float some = 0.001f;
        Assert.True(view.Left >= bounds.X - some && view.Right <= bounds.Y + some && view.Top >= bounds.Z - some
                && view.Bottom <= bounds.W + some,
            $"{view} leaves {bounds}");
    }

    /// <summary>
    /// The last move ends 40, 16 from the start. Letting go at 60, 24 adds a last stretch; letting
    /// go at 40, 16 adds none, so there only the glide itself can move the camera on.
    /// </summary>
    [Theory]
    [InlineData(60, 24)]
    [InlineData(40, 16)] // where the mouse was already
    public void The_ground_stays_under_the_finger_and_glides_on_after_a_flick(int right, int up)
    {
        var from = new Vector2(400, 300);
        var under = MapCamera.main_camera.ToGround(from);
        Touch(TouchPhase.Began, from);
        Touch(TouchPhase.Moved, from + new Vector2(20, 8));
        Touch(TouchPhase.Moved, from + new Vector2(40, 16));
        Assert.Equal(0, Vector3.Distance(under, MapCamera.main_camera.ToGround(from + new Vector2(40, 16))), 1e-3f);
        var before = Place;
        Touch(TouchPhase.Ended, from + new Vector2(right, up));
        Assert.True(Place.X < before.X);
        Step(35);
        var rest = Place;
        Assert.InRange(before.X - rest.X, 1, 20);
        Step(10);
        Assert.Equal(rest, Place);
        Assert.Equal(0, _taps);
    }

    [Fact]
    public void A_click_is_no_hold_however_long_a_frame_takes()
    {
        // With frames of half a second and all three phases queued before the first one runs, slow
        // frames alone mustn't turn the click into a hold.
        FrameTime = 0.5f;
        foreach (var phase in (TouchPhase[])[TouchPhase.Began, TouchPhase.Moved, TouchPhase.Ended]) Input.Feed(phase, new(400, 300));
        Step(3);
        Assert.Equal(1, _taps);
    }

    /// <summary>Wherever a gesture ends, the next tap is a tap.</summary>
    [Fact]
    public void A_thousand_gestures_neither_leave_the_map_nor_swallow_a_tap()
    {
        // The fixed seed repeats the same gestures, so the number in a failure message leads back
        // to the gesture.
        var random = new Random(7);
        var window = new Node("Canvas") { Layer = Layers.UI };
        window.Add<Canvas>();
        window.Add<CanvasScaler>();
        var panel = new Node("Panel", window) { Layer = Layers.UI };
        panel.Add<Image>().Color = Color.White;
        panel.Rect.Size = new(600, 600); // in the middle of the screen
        Step(2);
        for (int i = 0; i < 1000; i++)
        {
            var at = Somewhere();
            Touch(TouchPhase.Began, at);
            for (int moves = random.Next(4); moves > 0; moves--) Touch(TouchPhase.Moved, at = Somewhere());
            bool opens = random.Next(5) == 0, pinches = random.Next(4) == 0;
            if (opens) GUIManager.Instance.gui_request_queue.Enqueue(new(LayoutType.BagView));
            if (pinches)
            {
                Touch(TouchPhase.Began, Somewhere(), finger: 1);
                Touch(TouchPhase.Moved, Somewhere(), finger: 1);
                Touch(TouchPhase.Ended, Somewhere(), finger: 1);
            }
            Touch(TouchPhase.Ended, at);
            // Drops requests that still wait, so that they can't open a bag over the taps below.
            GUIManager.Instance.gui_request_queue.Clear();
            AssertInside();
            Step();
            _taps = 0;
            // 340 to the right of the middle is outside the panel, whose half width is 300. The
            // count isn't reset before the second tap, so it must stay 1; a 2 means that the panel
            // let the tap through.
            Tap(new(1300, 400));
            if (_taps != 1) Assert.Fail($"gesture {i}: the next tap came {_taps} times");
            Tap(new(960, 540));
            if (_taps != 1) Assert.Fail($"gesture {i}: a tap on the window went through");
        }

        Vector2 Somewhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));
    }

    [Theory]
    [InlineData(120, 15, 25)]
    [InlineData(24, 11, 11)] // smaller than the widest view
    [InlineData(3, 1, 1)]
    public void A_map_is_seen_as_far_as_it_goes(int size, int closest, int widest)
    {
        Build(size, size);
        Assert.Equal((closest, widest), (MapCamera.min_z_distance, MapCamera.max_z_distance));
        MapCamera.SetCameraZPosition(-100);
        // -100 is far out of range: it becomes the widest distance, as a positive number, and that
        // is also what gets stored.
        Assert.Equal((widest, widest), (MapCamera.ZDistance, Preferences.GetFloat("CAMERA_Z_POS")));
        Assert.Equal(widest, MapCamera.bg_camera.Size);
        Look(new(-1000, 1000));
        if (size > 3) AssertInside();
    }

    [Fact]
    public void The_game_shows_places_and_gives_the_view_back()
    {
        Look(MapManager.Logic2WorldPos(60, 60));
        MapCamera.ZDistance = 20;
        // Zooming in goes to 15, the closest for this map, and the 20 from before must be kept for
        // the way back.
        MapCamera.MoveToPosLerp(new(50, 70), 4, ZoomType.In);
        Step(40);
        Assert.Equal(0, Vector2.Distance(MapManager.Logic2WorldPos(50, 70) + new Vector2(0, 4), Place), 0.01f);
        Assert.Equal(15, MapCamera.ZDistance, 0.01f);
        MapCamera.MoveZPosRevert();
        Step(40);
        Assert.Equal(20, MapCamera.ZDistance, 0.01f);

        int arrived = 0;
        MapCamera.TweenCameraPos(new(-1000, 0, 0), () => arrived++, ZoomType.Stay);
        Step(5);
        MapCamera.KillCameraTween(invokeOnComplete: true);
        Assert.Equal(1, arrived);
        MapCamera.ZDistance = 15;
        MapCamera.TweenCameraPos(new(-1000, 0, 0), () => arrived++, ZoomType.Out);
        // Place and width of the view change together here, so the bounds must hold in all frames
        // on the way and not just at the end.
        for (int frame = 0; frame < 40; frame++)
        {
            Step();
            AssertInside();
        }
        Assert.Equal(2, arrived);

        var before = Place;
        MapCamera.PlayShakeAnimation(1, 1, 10, 0.3f);
        Step(2);
        Assert.NotEqual(before, Place);
        Step(30);
        Assert.Equal(before, Place);
    }
}
