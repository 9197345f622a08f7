using System.Globalization;
using Town.Server;

namespace Town.Tests;

/// <summary>A player with one coin too few tries to buy, sell and improve whatever there is.</summary>
[Trait("Category", "Slow")]
public sealed class PoorTests : GalleryTest
{
    static readonly string[] Purses = [QMConfig.PRICE_TYPE_MONEY, QMConfig.PRICE_TYPE_SUPERMONEY];

    [Fact]
    public void Whoever_has_too_little_is_told_so_by_every_button()
    {
        Leave(0);
        var silent = PressEverything();
        Assert.True(silent.Count == 0, $"There is no word from\n{string.Join('\n', silent)}");
    }

    protected override void IsAboutToPress(Node button) => Leave(Math.Max(PriceOn(button) - 1, 0));

    /// <summary>The number that the button shows, if it shows one.</summary>
    static int PriceOn(Node button) =>
        button.All<Text>()
            .Select(static text =>
                int.TryParse(text.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out int price) ? price : 0)
            .FirstOrDefault(static price => price > 0);

    void Leave(int coins)
    {
        bool hasChanged = false;
        foreach (string purse in Purses)
            if (coins - Account.Finance(purse) is not 0 and var change)
            {
                Account.ChangeFinance(purse, change);
                hasChanged = true;
            }
        if (hasChanged) Step(30); // until the counters show it
    }
}
