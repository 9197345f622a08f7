using Newtonsoft.Json.Linq;
using Town.Server;

namespace Town.Tests;

/// <summary>Somebody without a coin tries to buy, sell and improve whatever there is.</summary>
public sealed class PoorTests : GalleryTest
{
    [Fact]
    public void Whoever_has_too_little_is_told_so_by_every_button()
    {
        TakeAll();
        var silent = PressEverything();
        Assert.True(silent.Count == 0, $"There is no word from\n{string.Join('\n', silent)}");
    }

    /// <summary>Some buttons give something.</summary>
    protected override void HasAsked(IReadOnlyList<JArray> messages) => TakeAll();

    void TakeAll()
    {
        lock (Server.World.Lock)
            foreach (string purse in (string[])[QMConfig.PRICE_TYPE_MONEY, QMConfig.PRICE_TYPE_SUPERMONEY])
                if (Account.Finance(purse) is > 0 and var left) Account.ChangeFinance(purse, -left);
    }
}
