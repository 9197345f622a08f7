/*
 * Moves the lens over the hidden things and checks what counts as found, on the client and after a
 * reload from the server. Open shows the window and waits for its picture, and Look presses the
 * lens onto one item, after which the test lets time pass. Other tests skip the window and send
 * finds directly, to see how refusals, repeats and a restart change the list in Found.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The hidden-object game: what the lens rests on is found, a refusal takes it back,
/// and the last find gives time to read.</summary>
public sealed class MagnifierTests() : MenuTest("glasses")
{
    const string BASKET = "24610";

    static string[] Found => moduleMagnifier.GetMagnifierData("1", BASKET).magnifierItems;

    MagnifierEffect Open()
    {
        MagnifierView.Show("1", BASKET);
        var window = Opened<MagnifierView>();
        // The sprite arrives some time after the window, and the tests need the picture and its
        // items in place.
        Until(() => window.Node.GetBelow<MagnifierEffect>() is { scaledImage.Sprite: not null }, 10);
        return window.Node.GetBelow<MagnifierEffect>()!;
    }

    static void Look(MagnifierEffect lens, int item)
    {
        // The item's place goes from the picture to the world, then to the interface root and from
        // there to the screen, because OnPress expects a screen position as from a finger.
        Vector2 at = lens.sourceImage.Node.ToWorld(new(lens.items[item].Node.Rect.AnchoredPosition, 0)).xy();
        var screen = GUIManager.Instance.UIPosToScreenPos(GUIManager.Instance.ugui_cache_root!.ToLocal(new(at, 0))).xy();
        ((IPress)lens).OnPress(new() { Position = screen });
    }

    [Fact]
    public void Eight_things_are_found_one_by_one()
    {
        var lens = Open();
        Never(static () => Found.Length > 0, 3); // nothing lies under the lens before somebody moves it
        for (int item = 0; item < 8; item++)
        {
            Look(lens, item);
            Step(60);
            // After one second the new item must not count yet; after three more it must. A lens
            // that just passes over finds nothing.
            Assert.Equal(item, Found.Length);
            Step(60 * 3);
            Assert.Equal(item + 1, Found.Length);
        }
        // Read before the thanks appear, so the prize still has to be added to it below.
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        Assert.False(moduleMagnifier.GetMagnifierData("1", BASKET).tpl is null);
        Until(static () => Window<ClaimRewardsView>() is { isShow: true }, 6); // Granny says thank you
        Assert.Equal((gold + Account.PrizeIn("4610", QMConfig.ITEM_MONEY), Account.PrizeIn("4610", "1501"), true),
            (Account.Finance(QMConfig.PRICE_TYPE_MONEY), Account.Count("1501"), moduleMagnifier.IsMagnifierDone("1", BASKET)));
        Assert.True(Wait(moduleMagnifier.GetAllMagnifierData()));
        Assert.Equal(8, Found.Length);
    }

    [Fact]
    public void What_the_server_refuses_is_hidden_again()
    {
        Assert.False(Wait(moduleMagnifier.ExamineMagniferItem("1", BASKET, "9")));
        Assert.Empty(Found);
        var first = moduleMagnifier.ExamineMagniferItem("1", BASKET, "4611");
        Assert.Equal(["4611"], Found); // at once
        Assert.True(Wait(first));
        // Reporting a known find again succeeds but must not list it twice.
        Assert.True(Wait(moduleMagnifier.ExamineMagniferItem("1", BASKET, "4611")));
        Assert.Equal(["4611"], Found);
    }

    [Fact]
    public void A_lens_that_rests_on_a_refused_find_does_not_report_it_all_the_time()
    {
        int reports = 0;
        // The counter is raised inside the condition, which then holds for every such report.
        // Other requests go through.
        Server.Faults.Each = op => op == "examineMagnifierItem" && ++reports > 0 ? Fault.Refuse(ErrorCodes.NOT_THERE) : null;
        Look(Open(), 0);
        Step(60 * 4);
        // The lens rests for 240 steps. A report at each of them would give far more than five.
        Assert.InRange(reports, 1, 5);
    }

    [Fact]
    public void Whoever_begins_anew_right_after_the_last_find_finds_it_again()
    {
        string[] all = moduleMagnifier.GetMagnifierData("1", BASKET).tpl!.itemIds;
        foreach (string item in all[1..]) Assert.True(Wait(moduleMagnifier.ExamineMagniferItem("1", BASKET, item)));
        var last = moduleMagnifier.ExamineMagniferItem("1", BASKET, all[0]);
        // The game starts anew while the last report is still under way. That report must come
        // back as failed and not mark the item in the new state.
        Assert.True(Wait(ZOZire.GameInit(null)));
        Assert.False(Wait(last));
        Assert.True(Wait(moduleMagnifier.GetAllMagnifierData()));
        Assert.Equal(all.Length - 1, Found.Length); // as the player sees it
    }

    /// <summary>
    /// Up to the radius of 150 there is no distortion. It then rises evenly to 0.35 at 225 and
    /// stays there: 187.5 is half of the way and gives 0.175.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(150, 0)]
    [InlineData(187.5f, 0.175f)]
    [InlineData(225, 0.35f)]
    [InlineData(900, 0.35f)]
    public void The_lens_clears_near_something(float distance, float distortion) =>
        Assert.Equal(distortion, MagnifierEffect.Distortion(distance, 150), 4);
}
