/*
 * Tests components by hanging them on a node, letting frames pass with Step and reading what they
 * did. The node is new for each test, since xUnit creates the class anew each time. Sixty steps
 * make one second, so the numbers of steps follow from the lengths and speeds in question.
 */
using System.Xml.Linq;
using SkiaSharp;

namespace Town.Tests;

/// <summary>Small behaviours that templates attach to nodes and states.</summary>
public sealed class BehaviourTests : EngineTest
{
    readonly Node _node = new("it");

    [Fact]
    public void States_set_flags_as_they_come_and_go()
    {
        var animator = _node.Add<Animator>();
        animator.Machine = MachineReader.Read(XElement.Parse("""
            <Machine name="door" bools="open was_open done rests">
              <State name="shut" clip="shut"><Way to="open" when="open"/></State>
              <State name="open" clip="open">
                <SetBoolAtEnter booleanVariableName="rests" value="yes"/>
                <SetBoolAfterPlayOnce booleanVariableName="done" currentStateName="open" value="yes"/>
                <SetBoolAtExit booleanVariableName="was_open" value="yes"/>
                <Way to="shut" when="!open"/>
              </State>
              <Clip name="shut" length="1"/><Clip name="open" length="0.5"/>
            </Machine>
            """), static _ => null);
        animator.SetBool("open", true);
        // Entering the state sets its flag at once, but the clip of 0.5 seconds needs 30 frames,
        // so "done" must still be off.
        Step(2);
        Assert.Equal((true, false, false), (animator.GetBool("rests"), animator.GetBool("done"), animator.GetBool("was_open")));
        // Now 37 frames have passed, more than the clip lasts.
        Step(35);
        Assert.True(animator.GetBool("done"));
        animator.SetBool("open", false);
        Step(2);
        Assert.True(animator.GetBool("was_open"));
    }

    [Fact]
    public void A_camera_gives_a_piece_of_its_next_picture_once()
    {
        _node.Add<Camera>().Background = Color.Parse("#FF0000");
        var pictures = new List<Texture>();
        _node.Add<CaptureScreen>().Capture((10, 20, 30, 40), 30, 40, pictures.Add);
        // The request alone gives nothing; the picture comes with a later frame. Three frames then
        // yield just one, so the request isn't repeated.
        Assert.Empty(pictures);
        Step(3);
        var picture = Assert.Single(pictures);
        Assert.Equal((30, 40), (picture.Width, picture.Height));
        using var pixels = SKBitmap.FromImage(picture.Image);
        Assert.Equal(SKColors.Red, pixels.GetPixel(5, 5));
        Assert.Same(_node.Get<CaptureScreen>(), CaptureScreen.current);
    }

    [Fact]
    public void A_listener_hears_of_each_shape_that_comes_near()
    {
        _node.Add<Shape>().Polygons = [[new(0, 0), new(4, 0), new(4, 4), new(0, 4)]];
        var met = new List<string>();
        _node.Add<Collider2DListener>().onTriggerEnter2D = other => met.Add(other.Name);
        // The cat starts outside the square, which reaches from 0 to 4. At 3 and at 2 it lies
        // inside, at 10 outside.
        var cat = new Node("cat") { LocalPosition = new(10, 1, 0) };
        cat.Add<Shape>().Polygons = [[new(0, 0), new(1, 0), new(0, 1)]];
        Step(5);
        Assert.Empty(met);
        cat.SetLocalX(3);
        Step(5);
        cat.SetLocalX(10);
        Step(5);
        cat.SetLocalX(2);
        Step(5);
        // Two entries give two calls: staying inside for five frames adds none, and neither does
        // leaving.
        Assert.Equal(["cat", "cat"], met);
    }

    [Fact]
    public void A_turning_thing_turns_about_its_upright_axis_only()
    {
        _node.LocalAngles = new(0, 10, 30);
        _node.Add<Rotate>();
        Step(30);
        // From 10 to 60 degrees in half a second, that is 100 degrees a second. The other two
        // angles are compared unrounded, as they mustn't change at all.
        Assert.Equal(new Vector3(0, 60, 30), new Vector3(_node.LocalAngles.X, MathF.Round(_node.LocalAngles.Y), _node.LocalAngles.Z));
    }

    [Fact]
    public void Buttons_breathe_until_they_are_told_to_stop()
    {
        _node.SetButtonEffect(is_play: true, is_fade: true);
        Step(30);
        Assert.InRange(_node.LocalScale.X, 1.001f, 1.1f);
        Assert.InRange(_node.Get<AlphaGroup>()!.Alpha, 0.71f, 1);
        _node.SetButtonEffect(is_play: false, is_fade: false);
        // Read after the stop: the scale stays where the breathing left it instead of going back
        // to 1.
        float now = _node.LocalScale.X;
        Step(10);
        Assert.Equal(now, _node.LocalScale.X);
    }
}
