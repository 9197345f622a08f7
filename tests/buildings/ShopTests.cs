/*
 * Works the shop as a player would: one test taps a locked card and times its bubble, the other
 * takes out the wrong building, cancels, and follows the guide back to the right one.
 */
namespace Town.Tests;

public sealed class ShopTests() : MenuTest("told")
{
    [Fact]
    public void A_tap_on_what_is_still_locked_leaves_time_to_read_about_it()
    {
        MarketView.Show(2030001);
        Until(static () => MarketView.Current is { is_open_animate: false } && Locked().Any(), 10);
        Step(60);
        var card = Locked().First();
        var at = Town.Hand.PlaceOf(card.drag.Node)!.Value;
        // Ends 10 steps before the reading time is over, so the bubble must still be up: 4 seconds
        // of reading give 230 steps.
        ClickAt(at, (int)(60 * Reading.Seconds(card.lbl_desc.Value)) - 10, holds: 3);
        Assert.True(card.desc_bubble.Active);
        Assert.Equal(at, Town.Hand.PlaceOf(card.drag.Node));
        Until(() => !card.desc_bubble.Active, 1);
    }

    [Fact]
    public void Whoever_takes_the_wrong_building_and_cancels_is_led_back_to_what_he_came_for()
    {
        const int FIELD = 2000101, SAWBENCH = 2030001;
        CloseWindows();
        MarketView.Show(SAWBENCH);
        Until(static () => Card(SAWBENCH) is not null, 5);
        Card(FIELD)!.TakeOut();
        Step(60);
        ClickAt(new(Screen.Width * 0.4f, Screen.Height * 0.4f), 30); // a better place for it
        Tap(csConsoleLayout.Instance!.btn_cancel);
        Until(static () => Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Count > 0, 5);
        Tap(Menu!.btn_shop);
        Until(static () => Card(SAWBENCH) is not null, 5);

        Card(SAWBENCH)!.TakeOut();
        Step(60);
        MapCameraController.instance.CreateOrMoveBuilding();
        Until(static () => csConsoleLayout.Instance is { HoldsSomething: false } && Menu is { isShow: true }, 10);
        TakeHouseInHand();
        // Escape comes with another house just taken up; it mustn't bring back the guide to the
        // bench, which is built by now.
        csConsoleLayout.Instance!.EventEscape([]); // before its bar has opened
        Assert.Equal(0, moduleTask.fingerAniBuildingId); // the bench is there

        static MarketDragDropItem? Card(int id) => MarketView.Current?.Node.All<MarketDragDropItem>().Find(card => card.building_id == id);
    }

    /// <summary>
    /// Only cards with a place on the screen pass, since the pattern rejects null too; that is why
    /// the first test can read the card's place without a check.
    /// </summary>
    static IEnumerable<MarketUIItem> Locked() => MarketView.Current!.Node.All<MarketUIItem>()
        .Where(static card => !card.canBuild && card.lbl_desc.Value.Length > 20 && Town.Hand.PlaceOf(card.drag.Node) is { Y: > 0 });
}
