/*
 * Flies a paper plane by calling the drag handlers of its node, and reads the way and the fuel
 * from the window. Launch pulls the plane and lets go, frames are stepped while it flies, and a
 * way near zero means that it is back on the slingshot and can be launched again.
 */
namespace Town.Tests;

/// <summary>The paper plane: from the slingshot to the floor and back, with fuel that burns only in the air.</summary>
public sealed class AirPlaneTests() : MenuTest("glasses")
{
    AirPlaneGameView Begin()
    {
        AirPlaneGameView.Show();
        return Opened<AirPlaneGameView>();
    }

    void Launch(AirPlaneGameView window, Vector2 pull)
    {
        // The pull is meant in canvas units, so it is divided by the scaling ratio before it is
        // handed over as a pointer's movement.
        var plane = EventListener.Get(window.airPlane);
        plane.onBeginDrag!(plane.Node);
        plane.onDrag!(plane.Node, pull / CanvasScalerEx.scalingRatio);
        plane.onEndDrag!(plane.Node);
    }

    static int Fuel(AirPlaneGameView window) => window.txtFuel.Value.ToInt();

    static float Way(AirPlaneGameView window) => window.airPlane.LocalPosition.X - window.slingShot.LocalPosition.X;

    [Fact]
    public void The_plane_is_pulled_back_only_and_not_too_far()
    {
        var window = Begin();
        var plane = EventListener.Get(window.airPlane);
        // A pull to the right is ignored and the length is capped at 150: (-300, -400) is 500
        // long, so it shrinks by 0.3 to (-90, -120).
        foreach (var (pull, x, y) in (ReadOnlySpan<(Vector2, float, float)>)[(new(90, 0), 0, 0), (new(-90, 0), -90, 0),
            (new(-300, 0), -150, 0), (new(-300, -400), -90, -120)])
        {
            plane.onBeginDrag!(plane.Node);
            plane.onDrag!(plane.Node, pull / CanvasScalerEx.scalingRatio);
            var at = window.airPlane.LocalPosition - window.slingShot.LocalPosition;
            Assert.True(MathF.Abs(at.X - x) + MathF.Abs(at.Y - y) < 0.5f, $"{pull} leads to {at}");
        }
    }

    [Fact]
    public void The_plane_flies_slides_rests_and_is_back_on_its_slingshot()
    {
        var window = Begin();
        Launch(window, new(-110, -60));
        Step(30);
        Assert.True(Way(window) > 100);
        Until(() => Way(window) is > -1 and < 1, 15);
        Step(10);
        // No finger was down, so the flight has used no fuel.
        Assert.Equal(75, Fuel(window));
        Assert.Matches(@"Distance: 0 \(best: [1-9]", window.textInfo.Value);
    }

    [Fact]
    public void Fuel_burns_in_the_air_while_a_finger_holds_the_screen_and_carries_further()
    {
        var window = Begin();
        Launch(window, new(-110, -60));
        Step(200);
        // The way of a flight without fuel, measured after as many frames as the one below.
        float glided = Way(window);
        Until(() => Way(window) is > -1 and < 1, 15);
        var star = Hand.PlaceOf(window.starCell.flyStars[0].Node)!.Value;
        Input.Feed(TouchPhase.Began, star); // a star in the way changes nothing
        Step();
        Input.Feed(TouchPhase.Moved, star + new Vector2(30, 0)); // no finger keeps quite still
        Step(30);
        Assert.Equal(75, Fuel(window)); // not on the slingshot
        // The finger on the star is still down, so fuel burns as soon as the plane has left.
        Launch(window, new(-110, -60));
        Step(200);
        Assert.True(Fuel(window) < 10);
        Assert.True(Way(window) > glided + 300, $"{Way(window)} after {glided}");
        Input.Feed(TouchPhase.Ended, star);
        Step();
    }
}
