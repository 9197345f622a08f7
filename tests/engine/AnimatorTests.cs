/*
 * Checks the animation side of the engine by stepping the loop frame by frame and reading back
 * what the nodes show. The constructor builds a small person whose Animator runs the machine
 * written as XML in Person, and most tests set parameters or call Play, step on, and then compare
 * state, clip, sprite or position. Events in the clips call methods of Listener by name, and their
 * order is kept in its Calls. Changes of state are seen only after a step, so a test has to step
 * between setting and asserting. The last tests use ClipPlayer and Motion, which need no machine.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Town.Tests;

/// <summary>State machines, which choose the clips that a model plays.</summary>
public sealed class AnimatorTests : EngineTest
{
    /// <summary>
    /// The two Way elements outside the states lead away from whichever state is running, while
    /// those inside belong to their own state. An Event without "at" is called at the end of its
    /// clip. The pose walk_left_back names a clip that is left out here on purpose: one test needs
    /// the gap, and another fills it with a model's own clip.
    /// </summary>
    const string Person = """
        <Machine name="person" bools="walk talk" floats="x=1 y=-1" ints="bored" triggers="jump">
          <State name="idle" clip="idle"><Way to="yawn" when="bored&gt;2"/></State>
          <State name="yawn" clip="yawn"><Way to="idle" at="end"/></State>
          <State name="jump" clip="jump"><Way to="idle" at="end"/></State>
          <State name="walk" by="x y">
            <Pose at="1 -1" clip="walk_front"/>
            <Pose at="-1 -1" clip="walk_left"/>
            <Pose at="1 1" clip="walk_back"/>
            <Pose at="-1 1" clip="walk_left_back"/>
            <Way to="idle" when="!walk"/>
          </State>
          <Way to="walk" when="walk !talk"/>
          <Way to="jump" when="jump"/>
          <Clip name="idle" loops="yes"><Frames of="body" show="stand breathe" rate="2"/></Clip>
          <Clip name="yawn" length="0.5"><Track of="mouth" what="active" keys="0:1"/><Event call="OnYawned"/></Clip>
          <Clip name="jump" length="0.5"><Track what="y" keys="0:0 0.25:3 0.5:0"/><Event at="0.25" call="OnTop"/></Clip>
          <Clip name="walk_front" loops="yes" length="1"/>
          <Clip name="walk_left" loops="yes" length="1"/>
          <Clip name="walk_back" loops="yes" length="2"/>
        </Machine>
        """;

    /// <summary>
    /// Its methods are private and have no caller in C#: the clips reach them through the names in
    /// their "call" attributes, so renaming one means changing the XML too.
    /// </summary>
    sealed class Listener : Component
    {
        public readonly List<string> Calls = [];
        void OnYawned()
        {
            Calls.Add("yawned");
            // Without this, "bored" would still be above 2 when the yawn ends, and idle would lead
            // straight back to yawn.
            Get<Animator>()!.SetInt("bored", 0);
        }
        void OnTop() => Calls.Add("top");
        void OnPass() => Calls.Add("pass");
        /// <summary>
        /// Turns off the node from within an event, while the player is still busy with the clip
        /// that called it.
        /// </summary>
        void OnPlayEnd() => Node.SetActive(false);
    }

    static readonly Texture Picture = new(SKImage.Create(new(2, 2)));
    static readonly Dictionary<string, Sprite> Sprites = new[] { "stand", "breathe", "own" }
        .ToDictionary(name => name, name => new Sprite(Picture) { Name = name });

    readonly Node _node = new("person"), _body, _mouth;
    readonly Animator _animator;
    readonly Listener _listener;

    public AnimatorTests()
    {
        _body = new("body", _node);
        // Starts switched off, so that the yawn's "active" track has something to change and to
        // put back afterwards.
        _mouth = new("mouth", _node) { ActiveSelf = false };
        _body.Add<SpriteRenderer>().Sprite = Sprites["own"];
        _listener = _node.Add<Listener>();
        // The animator is added while the node is off, so that it first wakes with its machine
        // already set and shows idle at once.
        _node.SetActive(false);
        _animator = _node.Add<Animator>();
        _animator.Machine = MachineReader.Read(XElement.Parse(Person), Sprites.GetValueOrDefault);
        _node.SetActive(true);
    }

    string Shown => _body.Get<SpriteRenderer>()!.Sprite!.Name;

    [Fact]
    public void Parameters_lead_from_state_to_state()
    {
        Assert.Equal(("stand", true), (Shown, _animator.IsState("idle"))); // at once, before anything is drawn
        // Two pictures a second give each one 0.5 s, and 31 frames of 1/60 s go just past that.
        Step(31);
        Assert.Equal("breathe", Shown);
        _animator.SetBool("walk", true);
        _animator.SetBool("nobody knows this", true);
        Assert.False(_animator.GetBool("nobody knows this"));
        Step();
        Assert.Equal(("walk_front", "own"), (_animator.ClipName, Shown)); // what the new clip does not move is as it was
        // The pose nearest to (x, y) wins: (1, 0.9) is closest to (1, 1), which is walk_back with
        // its length of 2.
        _animator.SetFloat("y", 0.9f);
        Step();
        Assert.Equal(("walk_back", 2), (_animator.ClipName, _animator.ClipLength));
        // (-0.5, 0.9) is nearest to (-1, 1), which has no clip. Of the rest, (1, 1) is 1.5 away
        // and (-1, -1) almost 2, so walk_back stays.
        _animator.SetFloat("x", -0.5f);
        Step(); // it has no clip for the left back: the nearest one that exists
        Assert.Equal("walk_back", _animator.ClipName);
        _animator.SetFloat("y", -1);
        Step();
        Assert.Equal("walk_left", _animator.ClipName);
        _animator.SetBool("talk", true);
        _animator.SetBool("walk", false);
        Step();
        Assert.True(_animator.IsState("idle"));
    }

    [Fact]
    public void Triggers_work_once_and_ends_are_reached()
    {
        _animator.SetTrigger("jump");
        // The first step only enters the state at time 0. The other 15 make 0.25 s, where the "y"
        // track has its peak of 3.
        Step(16);
        Assert.Equal(3, _node.LocalPosition.Y, 0.3f);
        // 29 steps have now counted, and 29/60 s of a clip of 0.5 s is 0.97: one frame before the
        // end.
        Step(14);
        Assert.True(_animator.IsState("jump"));
        Assert.Equal(0.97f, _animator.Progress, 0.01f);
        Step(2);
        Assert.True(_animator.IsState("idle"));
        Assert.Equal(["top"], _listener.Calls);
        // If the trigger were not used up by the first jump, the person would jump again during
        // this second.
        Step(60);
        Assert.True(_animator.IsState("idle"));
    }

    [Fact]
    public void The_last_event_is_never_skipped()
    {
        _animator.SetInt("bored", 3);
        Step();
        Assert.True(_mouth.ActiveSelf);
        // Five frames reach 0.45 s and the sixth 0.54 s, so no frame meets the end at 0.5 s
        // exactly, yet the event there must still be called.
        for (int i = 0; i < 6; i++) Loop.Frame(0.09f); // the last frame passes far over the end
        Assert.Equal(["yawned"], _listener.Calls);
        Assert.True(_animator.IsState("idle") && !_mouth.ActiveSelf);

        // Code that waits for a clip's length and starts it again must not cut off its end either.
        for (int i = 0; i < 3; i++)
        {
            _animator.Play("jump");
            Step(30);
        }
        // After 30 steps the yawn stands at 29/30, and its event at the end is still due. Playing
        // it again must call that event once before the clip begins anew, hence the single last
        // "yawned".
        _animator.Play("yawn");
        Step(30);
        _animator.Play("yawn");
        Step(2);
        Assert.Equal(["yawned", "top", "top", "top", "yawned"], _listener.Calls);
    }

    [Fact]
    public void Playing_by_name_begins_with_the_next_step()
    {
        // The second argument is where to begin, as a part of the clip's length.
        _animator.Play("walk", 0.5f);
        Assert.True(_animator.IsState("idle")); // until its next step
        Step();
        Assert.Equal(("walk", 0.5f), (_animator.IsState("walk") ? "walk" : "", _animator.Progress));
        // Switching off only the component keeps its state, and in the ten steps the way to idle
        // is not taken. Switching off the node is another matter, as the next test shows.
        _animator.Enabled = false;
        Step(10);
        _animator.Enabled = true;
        Assert.True(_animator.IsState("walk"));
        Step();
        Assert.True(_animator.IsState("idle")); // because nobody has set "walk"
    }

    [Fact]
    public void An_animator_begins_anew_with_its_node_unless_it_keeps_its_state()
    {
        foreach (bool keep in new[] { true, false })
        {
            _animator.KeepState = keep;
            _animator.SetBool("walk", true);
            Step(2);
            _node.SetActive(false);
            _node.SetActive(true);
            Assert.Equal((keep, keep), (_animator.IsState("walk"), _animator.GetBool("walk")));
            // Walking clips do not touch the sprite, so a kept walk shows "own", while a fresh
            // start in idle shows "stand" at once.
            Assert.Equal(keep ? "own" : "stand", Shown);
        }
    }

    sealed class Counter(List<string> calls) : StateScript
    {
        public override void OnEnter(Animator animator) => calls.Add("enter");
        public override void OnStep(Animator animator) => calls.Add("step");
        public override void OnExit(Animator animator) => calls.Add("exit");
    }

    [Fact]
    public void Scripts_of_a_state_hear_when_it_begins_runs_and_ends()
    {
        var calls = new List<string>();
        // Both ways compare "bell" with 0. Not turns this round, so this way opens when the bell
        // is true, and the one in ring opens when it is false again. Neither state has a clip, and
        // they run all the same.
        var rest = new State("rest", "rest") { Ways = [new("ring", [new("bell", 0, 0, Not: true)])] };
        var ring = new State("ring", "ring") { Ways = [new("rest", [new("bell", 0, 0)])], Scripts = [new Counter(calls)] };
        var animator = new Node("bell").Add<Animator>();
        animator.Machine = new()
        {
            Parameters = new Dictionary<string, (ParameterKind, float)> { ["bell"] = (ParameterKind.Bool, 0) },
            States = [rest, ring]
        };
        Step();
        animator.SetBool("bell", true);
        Step(2);
        animator.SetBool("bell", false);
        Step(2);
        Assert.Equal(["enter", "step", "step", "exit"], calls);
    }

    [Fact]
    public void Models_bring_clips_of_their_own()
    {
        _animator.Clips = ClipReader.Read(
            XElement.Parse("""<Clips><Clip name="walk_left_back" length="3"/><Clip name="idle" length="4"/></Clips>"""),
            Sprites.GetValueOrDefault);
        Assert.Equal((true, false), (_animator.HasOwnClip("idle"), _animator.HasOwnClip("walk_front")));
        // A clip of the model replaces the machine's clip of the same name: idle is listed once,
        // with the length 4.
        Assert.Equal([4f], _animator.AllClips.Where(clip => clip.Name == "idle").Select(clip => clip.Length));
        _animator.SetFloat("x", -1);
        _animator.SetFloat("y", 1);
        _animator.Play("walk");
        Step();
        Assert.Equal("walk_left_back", _animator.ClipName);

        // Without a machine no parameter or state is known, so these calls change nothing and the
        // answers are empty, 0 and false.
        var plain = new Node("a house without a machine").Add<Animator>();
        plain.SetBool("work", true);
        plain.Play("work");
        Step();
        Assert.Equal(("", 0, false), (plain.ClipName, plain.ClipLength, plain.GetBool("work")));
    }

    /// <summary>
    /// Each case has one mistake, and the message must hold the word that helps to find it: an
    /// unknown state, parameter or element, or a pose with two numbers where "by" names one.
    /// </summary>
    [Theory]
    [InlineData("""<Machine><State name="a"/><Way to="b"/></Machine>""", "b")]
    [InlineData("""<Machine bools="x"><State name="a" clip="c"><Way to="a" when="y"/></State></Machine>""", "y")]
    [InlineData("""<Machine><State name="a"><Confetti/></State></Machine>""", "Confetti")]
    [InlineData("""<Machine floats="x"><State name="a" by="x"><Pose at="1 2" clip="c"/></State></Machine>""", "1 numbers")]
    public void Broken_machines_say_what_is_missing(string text, string missing) =>
        Assert.Contains(missing,
            Assert.Throws<FormatException>(() => MachineReader.Read(XElement.Parse(text), Sprites.GetValueOrDefault)).Message);

    [Fact]
    public void Clips_play_without_a_machine_too()
    {
        var node = new Node("cloud") { ActiveSelf = false };
        var picture = new Node("picture", node).Add<SpriteRenderer>();
        var player = node.Add<ClipPlayer>();
        var listener = node.Add<Listener>();
        player.Clips = ClipReader.Read(XElement.Parse("""
            <Clips>
              <Clip name="drift" loops="yes"><Track what="x" keys="0:0 0.2:10"/><Event call="OnPass"/></Clip>
              <Clip name="fade"><Track of="picture" what="color" keys="0:#FFFFFF 1:#FF000000"/><Track of="picture" what="SpriteRenderer.order" keys="0:7" ease="none"/></Clip>
              <Clip name="gone" length="0.1"><Event call="OnPlayEnd"/></Clip>
            </Clips>
            """), Sprites.GetValueOrDefault);
        node.SetActive(true);
        // Nobody has called Play: the first clip begins with the node. After 0.45 s the loop of
        // 0.2 s has ended twice and is 0.05 s into its third round, so x is 10 * 0.05 / 0.2 = 2.5.
        for (int i = 0; i < 5; i++) Loop.Frame(0.09f);
        Assert.Equal(["pass", "pass"], listener.Calls);
        Assert.Equal(2.5f, node.LocalPosition.X, 0.01f);

        player.Play("fade", 0.4f);
        // Starting at 0.4 of one second, six frames lead to 0.5, where alpha is halfway from 1 to
        // 0.
        Step(6);
        Assert.Equal((0.5f, 7), (MathF.Round(picture.Color.A, 2), picture.Order));
        player.Stop();
        // Stop leaves the values where they are; neither the fade nor the old colour may come back
        // in this second.
        Step(60);
        Assert.Equal(0.5f, picture.Color.A, 0.01f);
        Assert.Equal((1, 0), (player.LengthOf("fade"), player.LengthOf("nobody")));

        player.Play("gone");
        Assert.True(player.IsPlaying);
        Loop.Frame(0.1f);
        Assert.Equal((false, false), (player.IsPlaying, node.Active));
    }

    [Fact]
    public void Motions_of_templates_play_with_their_node_or_when_called()
    {
        // Off while the motions are filled in, so that they start with all their settings.
        _node.SetActive(false);
        var nod = _body.Add<Motion>();
        nod.What = "angle";
        nod.By = [20];
        nod.Duration = 0.5f;
        nod.Loops = -1;
        nod.Swings = true;
        nod.Ease = Ease.Linear;
        var grow = _node.Add<Motion>();
        grow.From = [0];
        grow.Duration = 0.2f;
        grow.Waits = true;
        grow.Ease = Ease.Linear;
        _node.SetActive(true);
        // A quarter of a second is half of the swing, so the angle is half of 20. The other motion
        // waits for its call, and its From of 0 must not touch the scale yet.
        Step(15);
        Assert.Equal(10, _body.LocalAngles.Z, 0.1f);
        Assert.Equal(1, _node.LocalScale.X);
        nod.Pause();
        grow.Play();
        Step(6);
        Assert.Equal(0.5f, _node.LocalScale.X, 0.01f);
        // With the six steps before, 13 frames go past the 0.2 s, so the motion has arrived before
        // it is sent backwards.
        Step(7);
        grow.PlayBackwards();
        Step(13);
        Assert.Equal((0, 10), (_node.LocalScale.X, MathF.Round(_body.LocalAngles.Z)));
        _node.SetActive(false);
        _node.SetActive(true);
        Assert.Equal(0, _body.LocalAngles.Z); // it starts over with its node
    }
}
