using static Town.QMConfig;

namespace Town.Tests;

/// <summary>A window shows the same whichever way has led to it, also when it is opened for the first time.</summary>
public sealed class WaysTests : GalleryTest
{
    static readonly Action[][] Ways =
    [
        [Tap<MailEntry>, Touch(2020012)],
        [Tap<FriendEntry>, Go(GO_LOGIC_FRIEND)],
        [Touch(2438001), Open("ActivityView")],
        [Go(GO_LOGIC_ACTIVITY, 3600), Open("ActivityView?act_id=3600")],
        [Tap<MarathonEntry>, Go(GO_LOGIC_MARATHON, 3600)],
        [Tap<TurntableEntry>, Touch(2432000)],
        [Tap<LimitStoreEntry>, Touch(2434000), Go(GO_LOGIC_LIMIT_STORE, 1)]
    ];

    /// <summary>Taps an entry of the menu, also one that is only in the Mayor's list.</summary>
    static void Tap<T>() where T : MainMenuEntry => GUIManager.Instance.ugui_cache_root!.All<T>(inactiveToo: true)[0].Tap();

    static Action Touch(int building) => () => MapManager.Instance.GetObjectDataByResourceID(building)!.mBaseGameObject!.OnClick();

    /// <summary>Goes there as the buttons of tasks and letters do.</summary>
    static Action Go(string word, params int[] numbers) => () => moduleItem.GotoWithLogicParams(
        new TplGoLogic { id = "", goLogic = word, goMapId = moduleMap.curMapId, itemNums = numbers });

    static Action Open(string link) => () => moduleSDK.ProcessDeepLink($"town://openview/{link}");

    [Fact]
    public void All_ways_to_a_window_show_the_same()
    {
        FrameTime = 0.1f; // animations don't matter here, so frames may be long
        var wrong = new List<string>();
        foreach (var ways in Ways)
        {
            var looks = Array.ConvertAll(ways, Look);
            Assert.True(looks[0].Length > 50);
            wrong.AddRange(looks[1..].SelectMany(look => WindowSight.Difference(looks[0], look).Take(6)));
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    WindowSight.Piece[] Look(Action go)
    {
        ForgetAll();
        Show(["sample", "nothing"]);
        Luck.Source = Rehearsal.Dice();
        go();
        Step(20);
        return WindowSight.Still(Step);
    }
}
