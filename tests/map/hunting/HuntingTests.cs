/*
 * Hunts with the real windows and checks that the wheel, the client's map and the server's numbers
 * tell the same story, also when the window is closed or the line breaks in the middle. The
 * constructor brings the player to map 101 and waits until IsPlaying holds. A test then usually
 * sets what is left of the target with SetStrength, opens the window with Aim and starts a shot
 * with Spin. A shot is over when huntingBuildingId is back at 0.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The wheel that decides a shot, and what becomes of the target when the player doesn't wait for it.</summary>
public sealed class HuntingTests : GameTest
{
    const int TARGET = 2450015;

    public HuntingTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("lashwood");
        LoadMap(101);
        GUIManager.Instance.HideLayout(LayoutType.LoginView);
        GUIManager.Instance.ShowMainMenu();
        Until(static () => IsPlaying);
    }

    static bool IsPlaying => !moduleView.isReconnect && moduleMap.IsMapSettled()
        && moduleView.GetLayout(LayoutType.SwitchSceneView) is null && !GUIManager.Instance.IsBusy;

    /// <summary>
    /// Looked up on each use, so that a test reads the present state after a shot and not an object
    /// it fetched earlier.
    /// </summary>
    static BaseGameObjectData Target => MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == TARGET);

    void SetStrength(int left)
    {
        // The change is made on the server's map; the steps after it let the news reach the client
        // before anybody reads Target.
        var map = PlayerMap.Of(Account, "101");
        var target = map.Get($"{Target.id}");
        target.leftCost = left;
        map.Change(target);
        Step(5);
    }

    TargetingView Aim()
    {
        TargetingView.Show(Target);
        var window = Opened<TargetingView>();
        Step(5);
        return window;
    }

    void Spin(TargetingView window)
    {
        // The shot isn't awaited: the method returns while the wheel has turned past 90 degrees
        // and the result is still to come, which is the moment the tests want to disturb.
        window.Hunting(false).Forget();
        Until(() => window.turntable.LocalAngles.Z > 90, 5);
    }

    [Fact]
    public void The_wheel_stops_on_what_the_shot_did()
    {
        var window = Aim();
        // Before the first spin the first label lies at the pointer, so its position serves as the
        // mark for the later shots.
        var pointer = window.hurts[0].Node.Position;
        HashSet<string> seen = [];
        // Chance decides the shots, so it goes on until each different value on the wheel has come
        // up, but for no more than 80 shots.
        for (int shot = 0; shot < 80 && seen.Count < window.hurts.Select(static label => label.Value).Distinct().Count(); shot++)
        {
            // Starting from 30 each time makes the loss readable: if 27 are left, the lit label
            // must say 3.
            SetStrength(30);
            Spin(window);
            Until(static () => moduleMap.huntingBuildingId == 0, 5);
            var lit = Assert.Single(window.hurts, static label => label.Color == Color.White);
            Assert.Equal($"{30 - Target.LeftCost}", lit.Value);
            Assert.InRange((lit.Node.Position - pointer).Length(), 0, 0.01f);
            seen.Add(lit.Value);
        }
        Assert.Equal(5, seen.Count);
    }

    [Fact]
    public void The_last_shot_counts_though_the_window_was_closed()
    {
        SetStrength(1);
        int id = Target.id;
        var window = Aim();
        Spin(window);
        window.Hide();
        // Right after closing, the target is still the old one; the shot takes effect only when it
        // has run its course.
        Assert.Equal(TARGET, MapManager.Instance.GetGameObjectData(id)!.resource_id);
        Until(static () => moduleMap.huntingBuildingId == 0, 5);
        // Id and kind are compared together, since the same id may now belong to something else.
        Assert.DoesNotContain(MapManager.Instance.GetGameObjectDict().Values, data => data.id == id && data.resource_id == TARGET);
        Assert.Contains(MapManager.Instance.GetGameObjectDict().Values, static data => data.resource_id == 55021);
    }

    [Fact]
    public void The_last_biscuit_counts_though_the_window_was_closed()
    {
        const int HUFF = 25301;
        LoadMap(1);
        var huff = MapManager.Instance.GetGameObjectData(HUFF)!;
        var home = PlayerMap.Home(Account);
        var target = home.Get($"{HUFF}");
        // With 1 left, the single biscuit given below is enough to finish it.
        target.leftCost = 1;
        home.Change(target);
        Account.Give($"{MapBuildingConfig.GetRow(huff.resource_id)!.melt_from[0]}", 1);
        Step(5);
        itemHuntingView.Show(huff);
        var window = Opened<itemHuntingView>();
        // Calls the handler of the drop directly and doesn't wait for it, so the window closes
        // while the biscuit is still on its way.
        window.items_obj[0].Node.GetBelow<MeltDragDropItem>()!.OnItemHuntingAddStuffs().Forget();
        window.Hide();
        Until(() => MapManager.Instance.GetGameObjectData(HUFF)?.resource_id != huff.resource_id, 5);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void After_a_broken_line_one_can_hunt_again(bool isTurning)
    {
        var window = Aim();
        if (isTurning) Spin(window);
        else window.Hunting(false).Forget();
        Server.Connections[^1].Close();
        // The break has to be noticed first; otherwise IsPlaying could still hold from before and
        // the next wait would end at once.
        Until(static () => moduleView.isReconnect || !moduleMap.hasEntered, 20);
        Until(static () => IsPlaying, 60);
        Step(240);
        Assert.Equal(0, moduleMap.huntingBuildingId);
        SetStrength(30);
        Spin(Aim());
        Until(static () => moduleMap.huntingBuildingId == 0, 5);
        // At least one point was lost, and the target still stands.
        Assert.InRange(Target.LeftCost, 1, 29);
    }
}
