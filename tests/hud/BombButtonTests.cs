/*
 * Drags a firework from its menu button onto the map and checks that the edited object follows the
 * finger.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The menu's button for silent fireworks.</summary>
public sealed class BombButtonTests : MenuTest
{
    [Fact]
    public void A_firework_is_dragged_from_its_button_to_where_it_is_needed()
    {
        Until(static () => Windows.IsWindowOpen, 10); // the gift of the day
        Windows.HideLayouts(GUIManager.AllMainMenuViews);
        Account.Give("10099", 1);
        Until(() => Menu!.btn_bomb.Active, 5);
        Step(60);
        var button = Hand.PlaceOf(Menu!.btn_bomb)!.Value;
        var map = new Vector2(1245, 573);
        // The drag is a coroutine and moves on only while Step passes frames.
        CoroutineManager.instance!.StartRoutine(Hand.Press(button, map));
        Step(40);
        var camera = MapCameraController.instance;
        Assert.Equal(MapInputStatus.Bomb, camera.InputStatus);
        var cell = MapManager.GetLogicPosByScreenPos(map) - camera.CurEditingObj!.GetLogicPosition();
        // The distances along both axes are added: an offset of (2, 1) passes, (2, 2) does not.
        Assert.True(Math.Abs(cell.x) + Math.Abs(cell.y) < 4, $"it is {cell} away from the finger");
    }
}
