/*
 * Drives the window that offers something else for rewards a player already owns, and the one that
 * confirms the exchange. The tests give things to the account, open the window through Choose, tap
 * its pages and read from _converted which rows the window handed back. Those are the rows to be
 * exchanged; whatever is missing from them is kept as it is.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What players get in place of rewards that they already have.</summary>
public sealed class ConversionTests : GameTest
{
    const string FACE = "10119016", PIN = "10119026", BARRELS = "10120200072", CART = "10120200062";

    /// <summary>
    /// Null as long as the callback hasn't run, which is different from an empty list.
    /// </summary>
    List<string>? _converted;

    public ConversionTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
        Until(() => GUIManager.Instance.IsInit);
    }

    static TplReproductionConversion Row(string id) => moduleTpl.GetReproductionConversionTpl(id)!;

    RewardConvertView Choose(bool noClose, params string[] ids)
    {
        RewardConvertView.Show([.. ids.Select(Row)], rows => _converted = [.. rows.Select(static row => row.id)], noClose);
        // Ends in one of two ways: the callback has run without a question, or the window is open
        // and its animation is over. Taps before that could miss. In the first case the returned
        // window may be null.
        Until(() => _converted is not null || Window<RewardConvertView>() is { Node.ActiveSelf: true, is_open_animate: false }, 10);
        return Window<RewardConvertView>()!;
    }

    [Fact]
    public void A_face_that_is_known_asks_nothing()
    {
        RewardConvertView.Show([Row(FACE), Row(PIN)], rows => _converted = [], noClose: false);
        Step(60);
        Assert.Null(_converted); // neither is owned: both come as they are
        // 1901 comes twice, so the repeated face is covered too. None of them may stay in the bag
        // as an item.
        foreach (string id in new[] { "1901", "1901", "1902" }) Account.Give(id, 1);
        Step(5);
        Assert.Equal(0, Account.Count("1901"));
        Choose(noClose: false, FACE, PIN);
        // Both are owned now and leave nothing to choose, so both rows come back without a tap.
        Assert.Equal([FACE, PIN], _converted);
        Until(() => Window<RewardConvertView>() is null, 5);
    }

    [Fact]
    public void Every_building_wants_an_answer()
    {
        Account.Give("1902", 1);
        Step(5);
        var window = Choose(noClose: true, CART, BARRELS, PIN);
        Assert.False(window.btnClose.ActiveSelf);
        // With noClose, a tap beside the window must not close it either.
        Tap(window.mask);
        RewardConvertItem Page(int index) => window.gv_list.GetItemByIndex(index)!.Get<RewardConvertItem>()!;
        Assert.Equal(("New to you", "You have one"), (Page(0).buildingReward.item_name!.Value, Page(1).buildingReward.item_name!.Value));
        Tap(Page(0).currencyRewardBg);
        Tap(window.btnConfirm);
        // The second page has no answer yet, so confirming turns to that page instead of
        // finishing.
        Assert.Null(_converted);
        Assert.True(window.page_item_select[1].ActiveSelf);
        Tap(Page(1).currencyRewardBg);
        // The later tap replaces the earlier one, so the barrels are kept.
        Tap(Page(1).buildingRewardBg);
        Assert.Equal((true, false), (Page(1).buildingSelected.ActiveSelf, Page(1).currencySelected.ActiveSelf));
        Tap(window.btnConfirm);
        // The pin is exchanged without having been asked about, the cart because its currency was
        // chosen.
        Assert.Equal([PIN, CART], _converted);
    }

    /// <summary>The window stays until the server has answered, so a refusal must not lock the player in.</summary>
    [Fact]
    public void Two_alike_are_chosen_one_by_one_and_again_after_a_refusal()
    {
        // Both rows have the same id, so answers must be kept by page: the first is exchanged, the
        // second kept, and one cart comes back.
        var window = Choose(noClose: true, CART, CART);
        Tap(window.gv_list.GetItemByIndex(0)!.Get<RewardConvertItem>()!.currencyRewardBg);
        Tap(window.btnConfirm);
        Assert.Null(_converted); // the second one is still open
        Until(() => window.gv_list.GetItemByIndex(1) is not null, 5);
        Tap(window.gv_list.GetItemByIndex(1)!.Get<RewardConvertItem>()!.buildingRewardBg);
        for (int attempt = 0; attempt < 2; attempt++)
        {
            // Cleared so that the second round proves a new call with the same answers.
            _converted = null;
            Tap(window.btnConfirm);
            Assert.Equal([CART], _converted);
        }
    }

    [Fact]
    public void What_was_paid_is_said()
    {
        RewardConvertConfirmView.Show([Row(PIN), Row(FACE)]);
        var window = Opened<RewardConvertConfirmView>();
        Assert.Equal("x80", window.convertedReward.item_num!.Value);
        // Only the widths are compared, in the order in which the rows were passed.
        Assert.Equal([170, 145], window.originalRewards.Take(2).Select(static picture => picture.Node.Rect.Size.X));
        Tap(window.btnConfirm);
        Until(() => Window<ClaimRewardsView>() is not null, 5);
    }
}
