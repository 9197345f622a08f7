namespace Town.Tests;

/// <summary>The bubble above the map button that tells of an event elsewhere.</summary>
public sealed class EventBubbleTests() : MenuTest("hollow", map: 103)
{
    static bool IsShown => Menu!.btn_activity_bubble.Node.Active;

    [Fact]
    public void Leaves_players_alone_who_turn_the_tiles_of_a_puzzle()
    {
        CloseWindows();
        Until(static () => ZOZire.moduleActivity.GetAlertBubbleActivityMapId() > 0, 10);
        Invite();
        Until(static () => IsShown, 5);

        var tile = MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject)
            .OfType<BuildFlipchessGameObject>().First();
        tile.CheckClick();
        Until(static () => !IsShown, 3);
        Invite();
        tile.CheckClick();
        Step(120);
        Assert.False(IsShown);
    }

    /// <summary>Lets the next bubble come at once.</summary>
    static void Invite()
    {
        UtilsFunc.SetInt("NextAlertBubbleCheckTime", 0);
        Menu!.Refresh();
    }
}
