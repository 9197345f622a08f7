/*
 * Puts up a house with its change bubble and checks by screen geometry that the stars lie below it
 * and that taps on them don't land on their node.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The bubble over a house that can be changed into something better.</summary>
public sealed class ChangeBubbleTests() : MenuTest("builder")
{
    [Fact]
    public void The_bubble_leaves_the_stars_in_sight_and_these_leave_taps_to_the_house()
    {
        Account.Give("1502", 1);
        PutUp("2010002");
        Step(60);
        CloseWindows();
        var hud = GUIManager.Instance.HUDController!.Node;
        var stars = hud.All<ObjBuildingChangeNode>().Single().stars.icon_star;
        float foot = hud.All<hud_building_change_tips>().Single().Node.All<Image>().Min(static part => part.Node.Rect.WorldCorners[0].Y);
        // The top of the highest star may at most touch foot, the lowest edge among all images of
        // the bubble.
        Assert.InRange(stars.Max(static star => star.Rect.WorldCorners[1].Y), float.MinValue, foot);
        Assert.All(stars, static star => Assert.Null(PointerEvents.Hit(Hand.PlaceOf(star)!.Value)?.GetAbove<ObjBuildingChangeNode>()));
    }
}
