/*
 * Buys a piggy bank through its window and the payment sheet, then orders the same one again with
 * a new order name, and checks that gems and purse move a single time.
 */
namespace Town.Tests;

/// <summary>Buying what lies in the Mayor's sofa cushion.</summary>
public sealed class PiggyBankSaleTests : PlatformGame
{
    [Fact]
    public void What_lies_in_a_cushion_is_sold_once()
    {
        Play("fair");
        int gems = Gems, purse = Purse;
        PiggyBankView.Show();
        var view = Opened<PiggyBankView>();
        Tap(view.btn_buy.Node);
        Until(static () => Sheet is not null);
        Press(Sheet!.btn_answer);
        Until(() => Gems == gems + 96, 30);
        Until(static () => modulePiggyBank.GetShowingPiggyBankTpl() is null && Window<PiggyBankView>() is null or { isShow: false }, 10);
        Assert.Equal(purse - 199, Purse);
        // The window is gone by now, so the second order is posted straight to the store.
        var again = Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("buy"),
            new { ticket = "fair", product = "town.3401", purchase = "PiggyBank|1", order = "again" }))!;
        Assert.NotEqual(0, (int)again["err"]!);
        Assert.Equal((gems + 96, purse - 199), (Gems, Purse));
    }
}
