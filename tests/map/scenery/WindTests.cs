/*
 * Runs a gust of wind over rows of trees and watches each tree's Lean from step to step. The
 * constructor opens a map and adds a Wind without any waiting time, so each test can place trees
 * with Row and start stepping at once.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>Gusts bend the trees in sight, one after another, and leave them as they were.</summary>
public sealed class WindTests : ClientTest
{
    /// <summary>
    /// The number of steps in which a gust has to begin, cross the screen and die down.
    /// </summary>
    const int Gust = 8 * 60;

    public WindTests()
    {
        WriteTables(Content);
        Start();
        OpenGround(Content, 40, 40);
        Step(5);
        MapCameraController.instance.SetCameraXYPosition(30, 0);
        Step();
        // The node stays inactive until the waiting times are set, so that Wind doesn't wake with
        // its default ones.
        var air = new Node("air", MapManager.Instance.m_map_root_obj);
        air.SetActive(false);
        var wind = air.Add<Wind>();
        (wind.least, wind.most) = (0, 0); // the first gust comes at once
        air.SetActive(true);
    }

    /// <summary>Trees beside each other, from the left edge of the screen to the right.</summary>
    static SpriteRenderer[] Row(int count, float up = 0)
    {
        // Each tree stands in the middle of an equal share of the width: five stand at 10, 30, 50,
        // 70 and 90 percent. The offset counts in view heights, so 2 is well out of sight.
        var view = Camera.Main!.View;
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            var node = new Node("tree") { Position = new(view.Left + (i + 0.5f) * view.Width / count, view.MidY + up * view.Height, 0) };
            var tree = node.Add<SpriteRenderer>();
            node.Add<Leafy>();
            return tree;
        })];
    }

    [Fact]
    public void Trees_bend_one_after_another_and_stand_straight_again()
    {
        var seen = Row(5);
        var unseen = Row(5, up: 2);
        // Holds the step in which each tree first leans. Steps count from 1 because 0 means not
        // yet.
        int[] begun = new int[5];
        for (int i = 1; i <= Gust; i++)
        {
            Step();
            for (int tree = 0; tree < 5; tree++)
                if (begun[tree] == 0 && seen[tree].Lean > 0) begun[tree] = i;
            Assert.All(unseen, static tree => Assert.Equal(0, tree.Lean));
        }
        Assert.DoesNotContain(0, begun);
        // Two trees that start together would shorten the distinct list, so this demands a strict
        // order from left to right.
        Assert.Equal(begun.Distinct().Order(), begun);
        Assert.All(seen, static tree => Assert.Equal(0, tree.Lean));
    }

    [Fact]
    public void Only_a_few_trees_move_at_a_time()
    {
        var wood = Row(200);
        int most = 0;
        for (int i = 0; i < Gust; i++)
        {
            Step();
            most = Math.Max(most, wood.Count(static tree => tree.Lean != 0));
        }
        Assert.InRange(most, 1, 24);
    }

    [Fact]
    public void Trees_that_leave_in_a_gust_are_straight_when_they_come_back()
    {
        var tree = Row(1)[0];
        for (int i = 0; i < Gust && tree.Lean == 0; i++) Step();
        Assert.NotEqual(0, tree.Lean);
        tree.Node.SetActive(false);
        Step(Gust);
        // No step follows, so the tree must be straight as soon as it is active again.
        tree.Node.SetActive(true);
        Assert.Equal(0, tree.Lean);
    }
}
