/*
 * Exercises the finger that guides players, using the running game's own windows, camera and map.
 * The tests bring about a situation, let the game run on with Step, Until or Never, and then read
 * whether the arrow is active, which object is highlighted or where the camera stands. To learn
 * what the finger really points at, its position is turned into a screen position by the UI camera
 * and handed to the map, as a tap would be.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Players who don't know where to go are shown the way.</summary>
public sealed class GuideTests : MenuTest
{
    const int LAMP = 2010101, PRESS = 2453002;

    /// <summary>
    /// Looks the object up anew on each call, so after LoadMap it yields the one on the map loaded
    /// last. A kind that isn't on the map ends the test with an exception.
    /// </summary>
    static BaseGameObject Thing(int kind) => MapManager.Instance.GetObjectDataByResourceID(kind)!.mBaseGameObject!;

    [Fact]
    public void A_finger_points_at_the_first_lamp_once_there_is_wood_for_it()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]); // the gift of the day lies over the town
        MapCameraController.instance.TweenCameraPos(Thing(LAMP).GetCenterWorldPos(), null, ZoomType.Stay);
        Step(60);
        // Three pieces must not bring the finger and a fourth must, so the limit is held from both
        // sides.
        Account.Give("1001", 3);
        Never(static () => Windows.guideArrow!.Node.Active, 1);
        Account.Give("1001", 1);
        Step(60);
        Assert.True(Windows.guideArrow!.Node.Active);
        Assert.NotNull(Windows.guideArrow.finger.Machine); // its gestures lie in another bundle
        var lamp = Thing(LAMP);
        Assert.Equal(OBJ_RENDER_STYLE.HIGHLIGHTED, lamp.RenderStyle);
        // The tip of the finger lies on the lamp.
        Assert.Equal(lamp, MapManager.Instance.GetObjectByScreenPos(Windows.m_ui_camera!.ToScreen(Windows.guideArrow.Node.Position)));

        ClickAt(default, 60);
        Assert.Equal((false, OBJ_RENDER_STYLE.NORMAL), (Windows.guideArrow.Node.Active, lamp.RenderStyle));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_finger_points_at_the_forgotten_order_board_unless_the_player_is_placing_something(bool isPlacing)
    {
        const string FENCE = "2020001";
        CloseWindows();
        var place = MapManager.Instance.CurPlayerGameobject!.GetLogicPosition();
        // Both runs let the same idle time pass; this piece in the player's hand is what separates
        // them.
        if (isPlacing) MapCameraController.instance.PreCreatBuilding(FENCE, place, isPrize: false);
        moduleMap.LastClickTime = Now - 60;
        Step(120);
        Assert.Equal(!isPlacing, Windows.guideArrow!.Node.Active);
    }

    /// <summary>The gift of the day may bring what a ruin under fog costs.</summary>
    [Fact]
    public void A_gift_leads_nobody_into_the_fog()
    {
        const string PLANK = "1301", LAMP_OIL = "1303";
        Step(60);
        var view = MapCameraController.instance.main_camera.Node.Position;
        var gift = Opened<LoginRewardView>();
        foreach (string need in (string[])[PLANK, LAMP_OIL]) Account.Give(need, 2);
        Step(60);
        gift.Hide();
        // The view was noted before the goods came, so a camera that moved while the gift still
        // lay open is caught as well.
        Never(() => MapCameraController.instance.main_camera.Node.Position != view, 4);
    }

    /// <summary>Stones lie near the player, half behind the cake stand and behind the washing line.</summary>
    [Theory]
    [InlineData(64, 92)]
    [InlineData(50, 71)]
    public void A_finger_points_where_a_tap_a_little_beside_it_still_hits(int x, int y)
    {
        const int STONE = 1002, BESIDE = 25;
        FogManager.Instance.CheckUnlockFog(Thing(LAMP).m_data, new());
        FogManager.Instance.UpdateFogEdgeEffect();
        Step(60);
        MapManager.Instance.CurPlayerGameobject!.SetLogicPosition(new(x, y));
        Assert.True(TaskDataManager.Instance.GotoResourceByOutput(STONE, goto_in_fog: true, go_fog_first: false, goMultiTargets: true));
        Until(static () => GuideArrow.Target is not null, 5);
        var tip = Windows.m_ui_camera!.ToScreen(Windows.guideArrow!.Node.Position);
        // The taps go to the tip itself, 25 to either side, and 25 to the right with y lower by
        // 12, as -25 / 2 is cut to a whole number.
        foreach (var way in (Vector3[])[default, new(-BESIDE, 0, 0), new(BESIDE, 0, 0), new(BESIDE, -BESIDE / 2, 0)])
            Assert.Equal(GuideArrow.Target, MapManager.Instance.GetObjectByScreenPos(tip + way));
    }

    [Fact]
    public void Biscuits_lead_to_the_press_or_to_whoever_sells_it()
    {
        moduleItem.ItemGoLogic("5320", "5320");
        Assert.Equal(PRESS, moduleTask.fingerAniBuildingId);

        var map = PlayerMap.Home(Account);
        var press = map.New($"{PRESS}", map.IndexOf(new(80, 86)));
        press.status = Construction.FINISHED;
        map.Keep(press);
        // The press was put on the account's map, and loading that map brings it into the game.
        // From then on the finger has a building to highlight, and no id is left waiting in
        // fingerAniBuildingId.
        LoadMap(1);
        moduleItem.ItemGoLogic("5320", "5320");
        Step(60);
        Assert.Equal((0, OBJ_RENDER_STYLE.HIGHLIGHTED), (moduleTask.fingerAniBuildingId, Thing(PRESS).RenderStyle));
    }
}
