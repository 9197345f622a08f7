using Town.Server;

namespace Town.Tests;

/// <summary>The shelf of bottled yawns, under a hand that clicks twice.</summary>
public sealed class BottleTests() : MenuTest("rift")
{
    [Fact]
    public void A_slow_double_click_hurries_a_bottle_but_does_not_open_it()
    {
        Account.Give(QMConfig.ITEM_MONEY, 1000);
        Account.Give(QMConfig.ITEM_SUPERMONEY, 100);
        Assert.True(Wait(ZOZire.moduleRift.DeleteKey(0)));
        Rifts.Of(Account).keys[0].tplId = "1"; // opened for gold: a price in gems would take no taps yet
        RiftSelectView.Show();
        var bottle = Opened<RiftSelectView>().Node.All<RiftSelectItem>().Single(static one => one.panelWait.ActiveSelf);
        Step(120);
        var at = Hand.PlaceOf(bottle.btnKeyBuy)!.Value;
        for (int i = 0; i < 2; i++) ClickAt(at, thenWait: 45, holds: 2);
        Step(60);
        Assert.Equal("", Rifts.Of(Account).rift.mapId);
        Assert.False(bottle.panelWait.ActiveSelf);
    }
}
