/*
 * Checks the life of nodes and components: the order of hooks, destroying, copying, routines,
 * layout and search. Probe writes each hook it gets, with the name of its node, into the static
 * list Calls, which the constructor empties for every test. The tests build small trees, change
 * them, and look at the result both before and after a Step, because what happens inside a call
 * and what waits for the next frame is the point of most of them.
 */
using System.Collections;

namespace Town.Tests;

/// <summary>Nodes and their components: when hooks run, what copies and destroying do, where things are.</summary>
public sealed class SceneTests : EngineTest
{
    sealed class Probe : Component
    {
        public static readonly List<string> Calls = [];
        /// <summary>
        /// Friend and Other are there for the test of copies: one points at a node inside the
        /// copied tree, the other at a component outside it.
        /// </summary>
        public Node? Friend;
        public Probe? Other;
        public int Steps;

        protected override void OnCreated() => Calls.Add($"{Name} created");
        protected override void OnEnabled() => Calls.Add($"{Name} enabled");
        protected override void OnStarted() => Calls.Add($"{Name} started");
        protected override void OnDisabled() => Calls.Add($"{Name} disabled");
        protected override void OnDestroyed() => Calls.Add($"{Name} destroyed");
        protected override void Update() => Calls.Add($"{Name} update");

        public IEnumerator Count()
        {
            for (;;)
            {
                // Counts before it yields, so the first step is done as soon as the routine
                // starts, and each frame adds one.
                Steps++;
                yield return null;
            }
        }
    }

    public SceneTests() => Probe.Calls.Clear();

    [Fact]
    public void Hooks_run_inside_the_call_that_causes_them()
    {
        var node = new Node("a");
        node.SetActive(false);
        node.Add<Probe>();
        // A component on a sleeping node gets no hook at all, not even the one for being created.
        Assert.Empty(Probe.Calls);
        node.SetActive(true);
        node.SetActive(false);
        node.SetActive(true);
        // Created comes once, enabled with every waking. Started is still missing: it waits for
        // the next frame and comes before the first update.
        Assert.Equal(["a created", "a enabled", "a disabled", "a enabled"], Probe.Calls);
        Step();
        Assert.Equal(["a started", "a update"], Probe.Calls[4..]);
    }

    [Fact]
    public void Destroyed_is_absent_at_once_but_leaves_the_tree_later()
    {
        var parent = new Node("parent");
        var child = new Node("child", parent);
        var probe = child.Add<Probe>();
        child.Destroy();
        Assert.False(child.Exists());
        Assert.False(probe.Exists());
        // The parent still lists the child until the next frame, so code that walks through
        // Children can meet nodes that no longer exist.
        Assert.Single(parent.Children);
        Step();
        Assert.Empty(parent.Children);
        Assert.Equal("child destroyed", Probe.Calls[^1]);
    }

    [Fact]
    public void Copies_point_into_themselves()
    {
        var blueprint = Node.Blueprint("window");
        var button = Node.Blueprint("button");
        button.SetParent(blueprint);
        var probe = blueprint.Add<Probe>();
        var outside = new Node("outside").Add<Probe>();
        probe.Friend = button;
        probe.Other = outside;
        // The node "outside" is awake and has written its own hooks by now.
        Probe.Calls.Clear();

        var copy = blueprint.Copy().Get<Probe>()!;
        Assert.Equal("window", copy.Name);
        // A reference into the copied tree is turned to the matching node of the copy; one that
        // leads out of it stays as it is.
        Assert.Same(copy.Node.Children[0], copy.Friend);
        Assert.Same(outside, copy.Other);
        Assert.Equal(["window created", "window enabled"], Probe.Calls);
    }

    [Fact]
    public void Routines_begin_at_once_and_die_with_their_node()
    {
        var probe = new Node("a").Add<Probe>();
        var routine = probe.StartRoutine(probe.Count());
        Assert.Equal(1, probe.Steps);
        Step(3);
        Assert.Equal(4, probe.Steps);
        // Off and on within one call is enough to end the routine; waking the node does not take
        // it up again.
        probe.Node.SetActive(false);
        probe.Node.SetActive(true);
        Step();
        Assert.Equal(4, probe.Steps);
        Assert.True(routine.IsOver);
    }

    [Fact]
    public void Places_answer_at_once()
    {
        var root = new Node("root");
        root.Rect.Size = new(200, 100);
        var child = new Node("child", root);
        // A margin of 10 on each side leaves 180 x 80 of 200 x 100.
        child.Rect.Fill(10);
        var corner = new Node("corner", child);
        corner.Rect.AnchorMin = Vector2.One;
        corner.Rect.AnchorMax = Vector2.One;
        corner.Rect.AnchoredPosition = new(-5, -5);
        Assert.Equal(new Vector2(180, 80), child.Rect.Size);
        // The child's upper right corner is at (90, 40), and (-5, -5) from there is (85, 35). With
        // a root of 400 the child is 380 wide: 190 - 5 = 185.
        Assert.Equal(new Vector3(85, 35, 0), corner.Position);
        root.Rect.Size = new(400, 100);
        Assert.Equal(new Vector3(185, 35, 0), corner.Position);

        root.LocalScale = new(2);
        root.LocalAngles = new(0, 0, 90);
        // Doubled, (185, 35) becomes (370, 70); a quarter turn to the left makes (-70, 370) of it.
        Assert.Equal(new Vector3(-70, 370, 0), Round(corner.Position));
        var place = corner.Position;
        // Without a word about keepPlace, the node stays where it is in the world.
        corner.SetParent(null);
        Assert.Equal(Round(place), Round(corner.Position));
    }

    [Fact]
    public void Find_takes_the_first_active_node()
    {
        var a = new Node("a");
        var b = new Node("b");
        // Made before the other "ok" but under the later root, to show that the place in the tree
        // decides and not the age.
        var second = new Node("ok", b);
        var first = new Node("ok", a);
        Assert.Same(first, Scene.Find("ok"));
        Assert.Same(second, Scene.Find("b/ok"));
        first.SetActive(false);
        Assert.Same(second, Scene.Find("ok"));
        second.Name = "cancel";
        Assert.Null(Scene.Find("ok"));
    }

    static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 2), MathF.Round(v.Y, 2), MathF.Round(v.Z, 2));
}
