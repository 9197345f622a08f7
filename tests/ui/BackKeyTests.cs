/*
 * Opens one thing after another above a known state, presses the back key and checks that only the
 * newest has gone. Check does this for windows and buttons of the game: it notes what is there,
 * opens something, feeds the key and compares. What remains or vanishes wrongly is gathered in
 * _wrong and reported at the end, so one run shows every such step. Questions from the platform
 * are followed through Sheet instead.
 */
namespace Town.Tests;

/// <summary>The back key closes one thing at a time, what was opened last before what lies below it.</summary>
public sealed class BackKeyTests : GalleryTest
{
    readonly List<string> _wrong = [];

    [Fact]
    public void What_was_opened_last_goes_alone()
    {
        // Each pair holds the words for Show, split at the spaces, and the name of the button that
        // opens something above it.
        foreach (var (step, button) in ((string, string)[])[("sample question", "btn_help"), ("open TaskNPCView", "btn_info"),
            ("sample map-task", "boxBtn"), ("touch 2000109", "obj_reward_area"), ("open PlantingTradingView", "stall_scroll_0"),
            ("open GuildChatView", "btnEmoj"), ("open GuildMainView", "btnEdit"), ("open MailboxView", "btn_readMsg"),
            ("sample greeting-card", "optional_icon")])
        {
            Show(step.Split(' '));
            // The button is looked for only when Check calls this, after the window has come to
            // rest. Nodes of that name without a place on the screen are passed over.
            Check(step, () => Touch(PlaceOf(Buttons().First(node => node.Name == button && PlaceOf(node) is not null))!.Value));
        }
        Preferences.Set($"FlyingCakePopHelp_{moduleUser.userId}", 1);
        Show(["open", "FlyingCakeView", "24400", "4400"]);
        // Here the back key itself opens the question, so Check feeds it twice and the second
        // press must leave the tower standing.
        Check("the cake tower", Input.FeedEscape); // asks whether to give up
        CloseAll();
        Check("the town", Ask);
        foreach (string news in (string[])["deed-done", "pass-page"]) Check("the town", () => Show(["sample", news]));
        Show(["open", "BagView"]);
        Check("the bag", static () => GUIManager.Instance.ShowLayout(LayoutType.LanguageSwitchView));
        CloseAll();
        MapCameraController.instance.EditorBuilding(MapManager.Instance.GetObjectDataByResourceID(2000101)!);
        Check("the edit bar", Ask);
        Check("the edit bar", static () => PaymentView.Show(PaymentView.GOLD));
        // The bar was there before Check noted the buttons, so it isn't among those whose fate
        // Check follows.
        if (!csConsoleLayout.Instance!.Node.Active) _wrong.Add("the edit bar: it is gone");
        Assert.True(_wrong.Count == 0, string.Join('\n', _wrong));
    }

    [Fact]
    public void A_question_from_outside_the_game_goes_alone()
    {
        Show(["open", "BagView"]);
        AskFromOutside();
        Assert.NotNull(Window<BagView>());
        CloseAll();
        MapCameraController.instance.EditorBuilding(MapManager.Instance.GetObjectDataByResourceID(2000101)!);
        AskFromOutside();
        Assert.True(csConsoleLayout.Instance!.Node.Active);

        void AskFromOutside()
        {
            PlatformManager.Outside.Call("TapJoyShowAd", ["Diamonds"]);
            Until(static () => Sheet is not null, 10);
            // The sheet gets time to settle before the key is pressed, and the windows below get
            // time to react to the key before the callers look at them.
            Step(40);
            Input.FeedEscape();
            Step(40);
            Assert.Null(Sheet);
        }
    }

    static void Ask() =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.tips.map.clear"), oneBtn: true);

    void Check(string below, Action open)
    {
        Rest();
        string windows = OpenWindows();
        // A set of its own, so that buttons which appear later can be told from those that were
        // there.
        var before = Buttons().ToHashSet();
        open();
        Rest();
        var opened = Buttons().Where(button => !before.Contains(button)).ToArray();
        // If nothing had opened, the comparison below would mean nothing, so this ends the test at
        // once.
        Assert.True(opened.Length > 0 || OpenWindows() != windows, $"nothing opens above {below}");
        Input.FeedEscape();
        Rest();
        // A changed list of windows means that too many have closed or the new one hasn't. If the
        // list is the same, a new button that is still active shows that something other than a
        // window has stayed.
        if (OpenWindows() != windows) _wrong.Add($"{below}: {windows} has become {OpenWindows()}");
        else if (Array.Find(opened, static button => button.Exists() && button.Active) is { } left) _wrong.Add($"{below}: {left.Path} stays");

        // Some frames pass first, as the work that IsBusy reports may not have begun yet.
        void Rest()
        {
            Step(40);
            Until(static () => !GUIManager.Instance.IsBusy, 10);
        }
    }
}
