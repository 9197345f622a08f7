/*
 * Feeds touches, the wheel and escape into Input and checks which events come out of EventManager.
 * The constructor starts the client and registers a recorder for the events in Names. Do empties
 * the record, feeds at most one touch, runs one frame and returns what was posted in it, so an
 * empty string means that nobody was told. Dispose undoes what a test may leave behind before the
 * base class takes the client down.
 */
namespace Town.Tests;

/// <summary>Which gestures reach the map, and which the windows keep to themselves.</summary>
public sealed class GestureTests : ClientTest
{
    static readonly string[] Names =
    [
        EventConfig.EVENT_SCENE_TOUCH_DOWN, EventConfig.EVENT_SCENE_TOUCH_UP, EventConfig.EVENT_SCENE_HOLD, EventConfig.EVENT_SCENE_MOVE,
        EventConfig.EVENT_SCENE_SCROLL_CHANGED, EventConfig.EVENT_ESCAPE, EventConfig.EVENT_CLICKED_SPRITE_ON_UI
    ];

    readonly List<string> _heard = [];

    public GestureTests()
    {
        Start();
        foreach (string name in Names)
            EventManager.Instance.RegisterEvent(name,
                all => _heard.Add($"{name["EVENT_".Length..]} {string.Join(' ', all.Select(Text))}".Trim()));

        static string Text(object? value) => value switch
        {
            Vector2 place => $"{place.X:0.#},{place.Y:0.#}",
            float number => $"{number:0.##}",
            _ => $"{value}"
        };
    }

    public override void Dispose()
    {
        ModuleSlot.IsInSlot = false;
        // The tests use fingers 0 and 1. Both are lifted here, also after a failed assertion, and
        // the frames must run while the client still exists.
        foreach (int finger in (int[])[0, 1]) Input.Feed(TouchPhase.Ended, default, finger);
        Step(2);
        base.Dispose();
    }

    /// <summary>
    /// Without a phase it runs a frame with no new input, which shows what a resting finger goes on
    /// posting.
    /// </summary>
    string Do(TouchPhase? phase = null, float x = 0, float y = 0, int finger = 0)
    {
        _heard.Clear();
        if (phase is { } given) Input.Feed(given, new(x, y), finger);
        Step();
        return string.Join("; ", _heard);
    }

    [Fact]
    public void A_finger_holds_until_it_moves_far_enough_and_is_a_drag_from_then_on()
    {
        Assert.Equal("SCENE_TOUCH_DOWN 100,100", Do(TouchPhase.Began, 100, 100));
        Assert.Equal("SCENE_HOLD 103,100", Do(TouchPhase.Moved, 103, 100));
        Assert.Equal("SCENE_HOLD 103,100", Do());
        // The second pair is the way since the last frame, 108 - 103 = 5, not the 8 since the
        // finger came down.
        Assert.Equal("SCENE_MOVE 108,100 5,0", Do(TouchPhase.Moved, 108, 100));
        Assert.Equal("SCENE_MOVE 108,100 0,0", Do());
        Assert.Equal("SCENE_MOVE 109,100 1,0", Do(TouchPhase.Moved, 109, 100));
        // The second pair of a release is a speed: 1 unit up in a frame of 1/60 second makes 60 a
        // second.
        Assert.Equal("SCENE_TOUCH_UP 109,101 0,60", Do(TouchPhase.Ended, 109, 101));
        Do(TouchPhase.Began, 0, 0);
        Assert.Equal("SCENE_HOLD 0,0", Do());
        // Steps of 2 still count as holding at 10 from the start and become a drag at 12, whereas
        // above one step of 5 was enough at a distance of 8.
        for (int x = 2; x <= 10; x += 2) Assert.Equal($"SCENE_HOLD {x},0", Do(TouchPhase.Moved, x));
        Assert.Equal("SCENE_MOVE 12,0 2,0", Do(TouchPhase.Moved, 12)); // slowly, but on its way
    }

    [Fact]
    public void Who_goes_elsewhere_with_the_button_held_has_tapped_nothing_and_drags_no_more()
    {
        Do(TouchPhase.Began, 100, 100);
        // A cancelled touch posts no release, which a listener could take for a tap, and the later
        // move has no finger down to belong to.
        Assert.Equal("", Do(TouchPhase.Cancelled, 100, 100));
        Assert.Equal("", Do(TouchPhase.Moved, 150, 100));
    }

    [Fact]
    public void Two_fingers_pinch_and_the_one_that_stays_means_nothing()
    {
        Do(TouchPhase.Began, 100, 100);
        Assert.Equal("SCENE_SCROLL_CHANGED 0", Do(TouchPhase.Began, 200, 100, finger: 1));
        // The fingers go from 100 to 110 apart, and this growth of 10 comes out as 0.2. The frame
        // before had no earlier distance to compare with, hence its 0.
        Assert.Equal("SCENE_SCROLL_CHANGED 0.2", Do(TouchPhase.Moved, 210, 100, finger: 1));
        Do(TouchPhase.Ended, 210, 100, finger: 1);
        Assert.Equal("", Do(TouchPhase.Moved, 150, 100));
        Assert.Equal("", Do(TouchPhase.Ended, 150, 100));
        Do();
        Assert.Equal("SCENE_TOUCH_DOWN 10,10", Do(TouchPhase.Began, 10, 10));
    }

    [Fact]
    public void The_wheel_zooms_and_escape_goes_back_unless_a_window_is_on_its_way()
    {
        Input.FeedWheel(-2);
        Input.FeedEscape();
        // A turn of -2 is spread over six frames of -2 / 6 = -0.33: one here and five in the loop,
        // then silence.
        Assert.Equal("SCENE_SCROLL_CHANGED -0.33; ESCAPE", Do());
        for (int i = 0; i < 5; i++) Assert.Equal("SCENE_SCROLL_CHANGED -0.33", Do());
        Assert.Equal("", Do());
        // A waiting request is enough to silence both escape and touch, before any window is
        // shown. The queue is emptied at the end, as it belongs to the shared GUIManager.
        GUIManager.Instance.gui_request_queue.Enqueue(new(LayoutType.BagView));
        Input.FeedEscape();
        Assert.Equal("", Do(TouchPhase.Began, 10, 10));
        GUIManager.Instance.gui_request_queue.Clear();
    }

    [Fact]
    public void What_lies_under_a_window_does_not_hear_of_its_touches()
    {
        var camera = new Node("camera").Add<Camera>();
        var canvas = new Node("canvas") { Layer = Layers.UI };
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        var panel = new Node("panel", canvas) { Layer = Layers.UI };
        panel.Add<Image>().Color = Color.White;
        panel.Rect.Size = new(200, 200); // in the middle of the screen
        Step();
        Assert.Equal("", Do(TouchPhase.Began, 960, 540));
        // What counts is where the finger is now, not where it came down: at 100 it has left the
        // panel, so the map hears a move of 100 - 960 = -860.
        Assert.Equal("SCENE_MOVE 100,540 -860,0", Do(TouchPhase.Moved, 100, 540));
        Assert.StartsWith("SCENE_TOUCH_UP", Do(TouchPhase.Ended, 100, 540));

        GUIManager.Instance.m_ui_camera = camera;
        var sprite = new Node("sprite", panel) { Layer = Layers.UI };
        // A square of 100 by 100 around the middle of the panel, so the tap at 960,540 hits it.
        sprite.Add<Shape>().Polygons = [[new(-50, -50), new(50, -50), new(50, 50), new(-50, 50)]];
        Do(TouchPhase.Began, 960, 540);
        Assert.Equal("CLICKED_SPRITE_ON_UI sprite (Node) panel (Node)", Do(TouchPhase.Ended, 960, 540));
        using (Input.Block()) Assert.Equal("", Do(TouchPhase.Began, 960, 540) + Do(TouchPhase.Ended, 960, 540));
        GUIManager.Instance.m_ui_camera = null;
    }

    [Fact]
    public void The_slot_machine_takes_everything()
    {
        ModuleSlot.IsInSlot = true;
        Assert.Equal("", Do(TouchPhase.Began, 10, 10) + Do(TouchPhase.Moved, 90, 10) + Do(TouchPhase.Ended, 90, 10));
    }
}
