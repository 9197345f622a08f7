/*
 * Drives an EventListener on one button with fed touches and compares the order of its callbacks
 * with an expected list. The constructor builds camera, canvas and button, and lets the callbacks
 * write words into _heard; Touch plays a finger and returns those words joined. Note picks the
 * touched node and the reason for an ignored touch out of the log. Blocked input, spinning and the
 * story's button name are kept in statics and singletons that outlive a test, so Dispose puts them
 * back. Fed input is followed by Step, which lets the client deal with it.
 */
namespace Town.Tests;

/// <summary>Which touches of a button reach its window, and which are held back, for example while a story is told.</summary>
public sealed class EventListenerTests : ClientTest
{
    static readonly Vector2 Middle = new(960, 540);

    readonly List<string> _heard = [];
    readonly Node _button;
    readonly LuaEnv _lua = new(static _ => []);
    /// <summary>
    /// Both keep the last value that Note has found, as Touch clears _heard but not these. They
    /// start empty for each case, because xunit builds a new instance for it.
    /// </summary>
    string _whyNot = "", _touched = "";

    public EventListenerTests()
    {
        Start();
        Log.Written += Note;
        new Node("camera").Add<Camera>();
        var canvas = new Node("canvas") { Layer = Layers.UI };
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        _button = Square("btn_plant", canvas, 100);
        var listener = EventListener.Get(_button);
        // The words tell apart the two directions of onPress and onLongPress. A plain tap gives
        // "press, release, let go, click": the end of a long press is told even if no hold came
        // before.
        listener.onClick = _ => _heard.Add("click");
        listener.onPress = (_, down) => _heard.Add(down ? "press" : "release");
        listener.onLongPress = (_, down) => _heard.Add(down ? "hold" : "let go");
        listener.onBeginDrag = _ => _heard.Add("begin drag");
        listener.onEndDrag = _ => _heard.Add("end drag");
        Step(2);
    }

    void Note(string text, string stack, LogKind kind)
    {
        // The pattern fits if the marker occurs exactly once, and takes what follows it as the
        // reason. The next one also demands that the message begins with its marker, so the part
        // before it is empty.
        if (text.Split("btn_plant ignored: ") is [_, var reason]) _whyNot = reason;
        if (text.Split("touch on ") is ["", var node]) _touched = node;
    }

    public override void Dispose()
    {
        Log.Written -= Note;
        // Moves the pointer away from the button, and lets a frame pass so that this takes effect
        // before the shared state is reset.
        Input.Feed(TouchPhase.Moved, default);
        Step();
        ModuleSlot.IsBlockingInput = false;
        ModuleActivityTurntable.IsSpinning = false;
        StoryDataManager.Instance.current_button_name = "";
        StoryDataManager.Instance.is_button_dragging_trigger = false;
        _lua.Dispose();
        base.Dispose();
    }

    static Node Square(string name, Node parent, float size)
    {
        var node = new Node(name, parent) { Layer = Layers.UI };
        node.Add<Image>().Color = Color.White;
        node.Rect.Size = new(size, size);
        return node;
    }

    /// <summary>Lists what the window is told of a finger that goes down, waits, perhaps moves away, and is lifted.</summary>
    string Touch(int frames = 2, Vector2 way = default)
    {
        // Words of earlier touches are dropped here. Tests that feed their input by hand collect
        // them over several touches instead.
        _heard.Clear();
        Input.Feed(TouchPhase.Began, Middle);
        Step(frames);
        // The default is the zero vector and stands for a finger that stays, so no Moved is fed
        // then.
        if (way != default)
        {
            Input.Feed(TouchPhase.Moved, Middle + way);
            Step();
        }
        Input.Feed(TouchPhase.Ended, Middle + way);
        Step();
        return string.Join(", ", _heard);
    }

    [Fact]
    public void The_log_names_what_covers_a_button()
    {
        Touch();
        Assert.Equal("canvas/btn_plant", _touched);
        // The veil is a later sibling of the button and larger, 300 against 100, so it takes the
        // touch at Middle and the button hears nothing.
        Square("veil", _button.Parent!, 300);
        Step();
        Assert.Equal("", Touch());
        Assert.Equal("canvas/veil", _touched);
    }

    /// <summary>
    /// Replaces the method from Lua, so a story counts as running without being loaded. Which
    /// button it waits for is then up to current_button_name.
    /// </summary>
    void PlayStory() => _lua.DoString("patch('Town.StoryDataManager', 'IsCurrentStoryPlaying', function() return true end)");

    /// <summary>
    /// In a drag, release and let go are told twice, and there is no click at the end.
    /// </summary>
    const string Hold = "press, hold, release, let go", Drag = "press, begin drag, release, let go, release, let go, end drag",
        Story = "the running story doesn't ask for it";

    /// <summary>
    /// After the state and the logged reason, the columns list what is heard of a tap, a hold, a
    /// drag, and a tap once the button is a toggle. Blocked input holds back press and release but
    /// lets both ends of a drag through. A window on its way stops just the click, while a story
    /// that waits for something else stops press and click but not the release.
    /// </summary>
    [Theory]
    [InlineData("", "", "press, release, let go, click", Hold, Drag, "press, release, let go, on")]
    [InlineData("slot", "input is blocked", "", "", "begin drag, end drag", "")]
    [InlineData("turntable", "input is blocked", "", "", "begin drag, end drag", "")]
    [InlineData("window", "a window is opening or closing", "press, release, let go", Hold, Drag, "press, release, let go")]
    [InlineData("story", Story, "release, let go", "release, let go", "begin drag, release, let go, release, let go, end drag",
        "release, let go")]
    [InlineData("story elsewhere", Story, "release, let go", "release, let go", "begin drag, release, let go, release, let go, end drag",
        "release, let go")]
    [InlineData("story here", "", "press, release, let go, click", Hold, Drag, "press, release, let go, on")]
    public void The_gate_lets_through_what_comes_at_the_right_time(string state, string whyNot, string tap, string hold, string drag,
        string toggle)
    {
        if (state == "window") GUIManager.Instance.gui_request_queue.Enqueue(new(LayoutType.BagView));
        ModuleSlot.IsBlockingInput = state == "slot";
        ModuleActivityTurntable.IsSpinning = state == "turntable";
        if (state.StartsWith("story", StringComparison.Ordinal)) PlayStory();

        Assert.Equal(tap, Do());
        Assert.Equal(whyNot, _whyNot);
        // An accepted click uses up the name: with "story here" it was "btn_plant" before the tap
        // and is empty now. A click that is held back leaves "camera" in place.
        Assert.Equal(state == "story elsewhere" ? "camera" : "", StoryDataManager.Instance.current_button_name);
        Assert.Equal(hold, Do(frames: 20));
        Assert.Equal(drag, Do(way: new(30, 0)));
        _button.Add<Toggle>();
        EventListener.Get(_button).AddToggleListener(on => _heard.Add(on ? "on" : "off"));
        Assert.Equal(toggle, Do());
        GUIManager.Instance.gui_request_queue.Clear();

        string Do(int frames = 2, Vector2 way = default)
        {
            // Without this wait the click of a touch could be dropped for following the last one
            // too soon. The name is set anew each time, as a click may have cleared it.
            Step(15);
            StoryDataManager.Instance.current_button_name =
                state switch { "story elsewhere" => "camera", "story here" => "btn_plant", _ => "" };
            return Touch(frames, way);
        }
    }

    [Fact]
    public void A_second_tap_that_comes_too_soon_does_nothing()
    {
        Assert.Equal("press, release, let go, click", Touch());
        Assert.Equal("press, release, let go", Touch());
        Step(15);
        Assert.Equal("press, release, let go, click", Touch());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hasty_click_that_slips_counts_unless_it_scrolls_a_list(bool isInList)
    {
        // With nobody listening for a drag, a finger that slips by 30 still clicks. Inside a list
        // the same slip belongs to the list, and the click is lost.
        var listener = EventListener.Get(_button);
        (listener.onBeginDrag, listener.onEndDrag) = (null, null);
        if (isInList)
        {
            var list = Square("list", _button.Parent!, 200).Add<ScrollArea>();
            list.Content = Square("content", list.Node, 400);
            _button.SetParent(list.Content, keepPlace: false);
            Step(2);
        }
        Assert.Equal(isInList, !Touch(way: new(30, 0)).Contains("click", StringComparison.Ordinal));
    }

    /// <param name="goes">Whether the button disappears under the finger, and comes back.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_story_once_held_back_answers_to_the_back_key_later(bool goes)
    {
        PlayStory();
        Input.Feed(TouchPhase.Began, Middle);
        Step();
        // If the button goes, the finger is lifted while it is hidden. The held-back touch must
        // leave nothing behind that would stop ClickByKey later.
        _button.SetActive(!goes);
        Input.Feed(TouchPhase.Ended, Middle);
        Step();
        Assert.DoesNotContain("click", _heard);
        _button.SetActive(true);
        StoryDataManager.Instance.current_button_name = "btn_plant";
        EventListener.Get(_button).ClickByKey();
        Assert.Contains("click", _heard);
    }

    /// <summary>The press goes to the part under the finger, the click to the whole button.</summary>
    [Fact]
    public void What_a_story_once_held_back_answers_to_a_tap_on_a_part_that_only_looks_like_a_button()
    {
        PlayStory();
        Assert.Equal("release, let go", Touch());
        Square("look", _button, 50).Add<Button>();
        Step(15);
        StoryDataManager.Instance.current_button_name = "btn_plant";
        // The press and release of this tap stay with the part, so the click arrives alone and
        // must not be mistaken for the rest of the touch held back before.
        Assert.Equal("click", Touch());
    }

    [Fact]
    public void Whoever_heard_of_a_press_hears_of_its_end()
    {
        Input.Feed(TouchPhase.Began, Middle);
        Step();
        // Input is blocked between press and lift: release and let go still come, but no click.
        // The second round hides the button instead, and expects the same two words once.
        ModuleSlot.IsBlockingInput = true;
        Input.Feed(TouchPhase.Ended, Middle);
        Step();
        ModuleSlot.IsBlockingInput = false;
        Input.Feed(TouchPhase.Began, Middle);
        Step();
        _button.SetActive(false);
        Input.Feed(TouchPhase.Ended, Middle);
        Step();
        Assert.Equal("press, release, let go, press, release, let go", string.Join(", ", _heard));
    }

    [Fact]
    public void A_toggle_that_a_story_waits_for_flips_once_and_tells_its_window()
    {
        var toggle = _button.Add<Toggle>();
        toggle.Group = _button.Parent!.Add<ToggleGroup>();
        var other = Square("other", _button.Parent, 10).Add<Toggle>();
        (other.Group, other.On, other.Node.LocalPosition) = (toggle.Group, true, new(300, 0, 0));
        EventListener.Get(other.Node).AddToggleListener(on => _heard.Add($"other {on}"));
        EventListener.Get(_button).AddToggleListener(on => _heard.Add($"this {on}"));
        // The same button is registered twice on purpose: "this True" is expected once, so a
        // second call must not add a second answer.
        EventListener.Get(_button).AddToggleListener(on => _heard.Add($"this {on}"));
        PlayStory();
        Touch();
        Assert.False(toggle.On);
        StoryDataManager.Instance.current_button_name = "btn_plant";
        // This touch follows the first without a pause and still counts, since a touch that was
        // held back doesn't start the wait between clicks. The group switches the other toggle off
        // before this one reports.
        Assert.Equal("press, release, let go, other False, this True", Touch());
    }

    [Theory]
    [InlineData("camera", false)]
    [InlineData("btn_plant", true)]
    public void A_treat_can_be_carried_only_while_the_story_points_at_it(string pointedAt, bool isCarried)
    {
        _button.Add<TimeHuntingDragDropItem>();
        PlayStory();
        StoryDataManager.Instance.current_button_name = pointedAt;
        Step();
        Input.Feed(TouchPhase.Began, Middle);
        Step();
        Input.Feed(TouchPhase.Moved, Middle + new Vector2(100, 0));
        Step();
        // The button starts at 0, so a positive X means that it has followed the finger. After the
        // lift it has to be back at 0 in both cases.
        Assert.Equal(isCarried, _button.LocalPosition.X > 0);
        Input.Feed(TouchPhase.Ended, Middle + new Vector2(100, 0));
        Step();
        Assert.Equal(0, _button.LocalPosition.X);
    }

    [Fact]
    public void A_button_in_a_list_scrolls_it_and_lets_it_go_even_when_its_cell_is_gone()
    {
        var area = Square("list", _button.Parent!, 400).Add<ScrollArea>();
        area.Content = Square("content", area.Node, 0);
        // Square makes equal sides, so the content gets its real size here: 2000 high in an area
        // of 400, which leaves room to scroll.
        area.Content.Rect.Size = new(400, 2000);
        _button.SetParent(area.Content);
        float at = area.Content.Position.Y;
        Input.Feed(TouchPhase.Began, Middle);
        Step();
        Input.Feed(TouchPhase.Moved, Middle + new Vector2(0, 60));
        Step();
        Input.Feed(TouchPhase.Moved, Middle + new Vector2(0, 100));
        Step();
        Assert.True(area.IsDragging);
        Assert.NotEqual(at, area.Content.Position.Y);
        // The cell vanishes in the middle of the drag. The lift must still end it on both sides,
        // or the list would go on believing that a finger holds it.
        _button.SetActive(false);
        Input.Feed(TouchPhase.Ended, Middle + new Vector2(0, 100));
        Step();
        Assert.False(area.IsDragging);
        Assert.False(EventListener.Get(_button).is_drag);
    }
}
