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

    [Fact]
    public void With_a_fence_in_hand_a_drag_that_begins_elsewhere_moves_the_view()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // today's gift
        Step(30);
        Hand.PreCreatBuilding($"{FENCE}", Row(1), false);
        Step(60);
        var (held, eye) = (Hand.CurEditingObj!.GetLogicPosition(), Hand.main_camera);
        var other = MapManager.Instance.GetGameObjectDict().Values.First(data => data.type == OBJECT_TYPE.BUILD && data.mBaseGameObject.Exists() && !data.IsInFog() && data.mBaseGameObject != Hand.CurEditingObj
            && Place(data.mBaseGameObject) is var at && at.X is > 300 and < 1600 && at.Y is > 300 and < 800 && PointerEvents.Hit(at) is null && MapManager.Instance.GetObjectByScreenPos(new(at, 0)) == data.mBaseGameObject);
        var (from, before) = (Place(other.mBaseGameObject!), eye.Node.Position);
        Input.Feed(TouchPhase.Began, from);
        for (int i = 1; i <= 10; i++)
        {
            Step();
            Input.Feed(TouchPhase.Moved, from + new Vector2(10 * i, 0));
        }
        Step();
        Assert.Equal((held, other.logic_pos), (Hand.CurEditingObj.GetLogicPosition(), other.mBaseGameObject!.GetLogicPosition()));
        Assert.True(eye.Node.Position.X < before.X);
        Input.Feed(TouchPhase.Ended, from + new Vector2(100, 0));
        Step(5);

        static Vector2 Place(BaseGameObject thing) => Town.Hand.PlaceOf(thing);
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
