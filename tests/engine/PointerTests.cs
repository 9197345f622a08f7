/*
 * Feeds touches into the static Input and compares, word for word, what two neighbouring nodes
 * hear of them. The constructor sets up a canvas with the fields "left" and "right", each with a
 * Listener and an invisible picture as its child, which is what the finger hits. Do sends one
 * touch per frame and returns the events from the static list Heard as one line of text. Input and
 * Heard outlast a test, so the finger is parked at Nowhere before and after, and the list is
 * emptied.
 */
namespace Town.Tests;

/// <summary>Which nodes get which events of a finger, and in which order.</summary>
public sealed class PointerTests : EngineTest
{
    /// <summary>Writes down all that it hears.</summary>
    public sealed class Listener : Component, IPress, IRelease, IClick, IEnter, IExit, IMayDrag, IBeginDrag, IDrag, IEndDrag, IDrop
    {
        /// <summary>
        /// Shared by both listeners, so that the order between the two nodes can be seen as well.
        /// </summary>
        public static readonly List<string> Heard = [];

        void Note(string what) => Heard.Add($"{Node.Name} {what}");

        public void OnPress(PointerEvent it) => Note("press");
        public void OnRelease(PointerEvent it) => Note("release");
        public void OnClick(PointerEvent it) => Note("click");
        public void OnEnter(PointerEvent it) => Note("enter");
        public void OnExit(PointerEvent it) => Note("exit");
        public void OnMayDrag(PointerEvent it) => Note("may drag");
        public void OnBeginDrag(PointerEvent it) => Note("begin");
        public void OnDrag(PointerEvent it) => Note("drag");
        public void OnEndDrag(PointerEvent it) => Note("end");
        public void OnDrop(PointerEvent it) => Note("drop");
    }

    /// <summary>
    /// The fields stand 100 to each side of the centre of a 1920 x 1080 screen: 960 - 100 = 860 and
    /// 960 + 100 = 1060.
    /// </summary>
    static readonly Vector2 Left = new(860, 540), Right = new(1060, 540), Nowhere = new(10, 10);

    readonly Node _left, _right;

    public PointerTests()
    {
        new Node("camera").Add<Camera>();
        var canvas = new Node("canvas") { Layer = Layers.UI };
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        _left = Field("left", -100);
        _right = Field("right", 100);
        // A finger still lying on a field would have entered it already, and the "left enter" that
        // the tests expect would be missing.
        Input.Feed(TouchPhase.Moved, Nowhere);
        Step();
        Listener.Heard.Clear();

        Node Field(string name, float x)
        {
            var field = new Node(name, canvas) { Layer = Layers.UI };
            field.Rect.AnchoredPosition = new(x, 0);
            field.Add<Listener>();
            // Events go up from the node that is hit to the first one that listens.
            new Node("picture", field) { Layer = Layers.UI }.Add<Image>().Color = Color.Clear;
            return field;
        }
    }

    public override void Dispose()
    {
        // Takes the finger off the fields while they still exist, so that the next test does not
        // begin with a node entered.
        Input.Feed(TouchPhase.Moved, Nowhere);
        Step();
        base.Dispose();
    }

    static string Do(params (TouchPhase Phase, Vector2 At)[] events)
    {
        Listener.Heard.Clear();
        foreach (var (phase, at) in events)
        {
            Input.Feed(phase, at);
            Step();
        }
        return string.Join(", ", Listener.Heard);
    }

    /// <summary>
    /// The finger moves by (5, 5), about 7 points, which is too little for a drag; the tests below
    /// use (20, 20), about 28, and get one.
    /// </summary>
    [Fact]
    public void A_tap_that_trembles_is_a_click() =>
        Assert.Equal("left enter, left press, left may drag, left release, left click",
            Do((TouchPhase.Began, Left), (TouchPhase.Moved, Left + new Vector2(5)), (TouchPhase.Ended, Left)));

    [Fact]
    public void A_bar_that_nobody_may_set_leaves_the_finger_to_what_it_is_part_of()
    {
        // The slider sits on the picture that is hit, nearer to the finger than the listener on
        // its parent, yet the drag has to go on up to "left".
        _left.Children[0].Add<Slider>();
        Assert.Contains("left drag", Do((TouchPhase.Began, Left), (TouchPhase.Moved, Left + new Vector2(20)), (TouchPhase.Ended, Left)));
    }

    /// <summary>
    /// Press and release meet the same node, so the click comes even after a drag, and the node
    /// that was dragged also gets its own drop.
    /// </summary>
    [Fact]
    public void The_end_of_a_drag_comes_last() =>
        Assert.Equal("left enter, left press, left may drag, left begin, left drag, left release, left click, left drop, left end",
            Do((TouchPhase.Began, Left), (TouchPhase.Moved, Left + new Vector2(20)), (TouchPhase.Ended, Left + new Vector2(20))));

    /// <summary>
    /// No click here, since the release happens over another node. The drop goes to what lies under
    /// the finger, the other drag events to where the press was.
    /// </summary>
    [Fact]
    public void A_drag_stays_where_it_began_while_others_are_entered_and_get_the_drop() =>
        Assert.Equal(
            "left enter, left press, left may drag, left exit, right enter, left begin, left drag, left release, right drop, left end",
            Do((TouchPhase.Began, Left), (TouchPhase.Moved, Right), (TouchPhase.Ended, Right)));

    /// <summary>
    /// The second Began first closes the open drag with release and end, without click or drop.
    /// There is no second enter, because the finger never left the node.
    /// </summary>
    [Fact]
    public void A_drag_that_nobody_let_go_ends_with_the_next_press() =>
        Assert.Equal("left enter, left press, left may drag, left begin, left drag, left release, left end, left press, left may drag, left release, left click",
            Do((TouchPhase.Began, Left), (TouchPhase.Moved, Left + new Vector2(20)), (TouchPhase.Began, Left), (TouchPhase.Ended, Left)));

    [Fact]
    public void What_takes_no_hits_lets_them_through()
    {
        // Only the picture can be hit, not the field around it; without it the listener above
        // hears nothing, not even an enter.
        foreach (var picture in _left.All<Image>()) picture.Hits = false;
        Assert.Equal("", Do((TouchPhase.Began, Left), (TouchPhase.Ended, Left)));
        Assert.Equal([_right.Children[0]], PointerEvents.HitAll(Right));
    }
}
