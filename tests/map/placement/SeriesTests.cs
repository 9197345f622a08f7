using Town.Server;

namespace Town.Tests;

/// <summary>A fence is placed post by post, faster than the server answers.</summary>
public sealed class SeriesTests : MenuTest
{
    const int FENCE = 2020001;

    public SeriesTests() : base("builder") { }

    static MapCameraController Hand => MapCameraController.instance;

    [Theory]
    [InlineData(0)]
    [InlineData(0.7)]
    public void A_row_placed_by_quick_ticks_has_no_gaps(double late)
    {
        var start = Row(7);
        if (late > 0)
            for (int i = 0; i < 6; i++) Server.Faults.Next("build", Fault.Late(late));
        Hand.PreCreatBuilding($"{FENCE}", start, false);
        for (int i = 0; i < 6; i++)
        {
            Hand.CreateOrMoveBuilding();
            Step(6);
        }
        Hand.CancelBuilding();
        Step(120);
        int[] posts = [.. MapManager.Instance.GetGameObjectDict().Values.Where(data => data.resource_id == FENCE && data.logic_pos.y == start.y && data.logic_pos.x >= start.x && data.logic_pos.x < start.x + 14).Select(static data => data.logic_pos.x).Order()];
        Assert.Equal(Enumerable.Range(0, 6).Select(i => start.x + 2 * i), posts);
    }

    /// <summary>Free ground for so many posts.</summary>
    Vector2i Row(int posts)
    {
        lock (Server.World.Lock)
        {
            var home = PlayerMap.Home(Account);
            return Enumerable.Range(0, 112 * 112).Select(MapManager.Instance.Index2Pos).First(cell => home.IsFree(Account.Tables, cell, new(2 * posts, 2)) && Enumerable.Range(0, 4 * posts).All(i => !MapManager.Instance.IsBlock(cell + new Vector2i(i / 2, i % 2))));
        }
    }
}
