/*
 * Clicks on the shelf of bottles and checks that hurrying one never slides into opening a rift.
 * DeleteKey empties places, which makes their bottles wait, and the tests then click the hurry
 * button at its measured position.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The keys that open rifts, under a hand that clicks twice.</summary>
public sealed class RiftKeyTests() : MenuTest("rift")
{
    [Fact]
    public void A_slow_double_click_hurries_a_bottle_but_does_not_open_it()
    {
        Account.Give(QMConfig.ITEM_MONEY, 1000);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Assert.True(Wait(moduleRift.DeleteKey(0)));
        Rifts.Of(Account).keys[0].tplId = "1"; // opened for gold: a price in gems would take no taps yet
        RiftSelectView.Show();
        var bottle = Opened<RiftSelectView>().Node.All<RiftSelectItem>().Single(static one => one.panelWait.ActiveSelf);
        Step(120);
        var at = Hand.PlaceOf(bottle.btnKeyBuy)!.Value;
        // The first click ends the wait. The second comes 45 frames later at the same point and
        // must open nothing, so mapId stays empty.
        for (int i = 0; i < 2; i++) ClickAt(at, thenWait: 45, holds: 2);
        Step(60);
        Assert.Equal("", Rifts.Of(Account).rift.mapId);
        Assert.False(bottle.panelWait.ActiveSelf);
    }

    [Fact]
    public void Whoever_has_hurried_one_bottle_hurries_the_next_with_one_click()
    {
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        foreach (int index in (int[])[0, 1]) Assert.True(Wait(moduleRift.DeleteKey(index)));
        RiftSelectView.Show();
        var shelf = Opened<RiftSelectView>().Node;
        Step(120);
        // Two bottles wait, so one click each has to leave 1 and then 0.
        foreach (int left in (int[])[1, 0])
        {
            ClickAt(Hand.PlaceOf(Waiting()[0].btnKeyBuy)!.Value, thenWait: 25);
            Assert.Equal(left, Waiting().Count);
        }

        // Searched anew on each call, since a hurried bottle drops out and the next becomes the
        // first.
        List<RiftSelectItem> Waiting() => shelf.All<RiftSelectItem>().FindAll(static one => one.panelWait.ActiveSelf);
    }
}
