/*
 * Checks that OrderPay.Board returns plain price, trade bonus and forecast bonus separately, both
 * bonuses cut to whole coins.
 */
namespace Town.Tests;

public sealed class OrderPayTests
{
    [Theory]
    [InlineData(0, 0, 50, 0, 0)]
    [InlineData(10, 15, 50, 3, 7)]
    [InlineData(3, 1, 50, 0, 0)] // parts of a coin are lost
    [InlineData(34, 199, 50, 10, 99)]
    public void Trades_help_single_goods_and_forecasts_the_whole_order(int trade, int forecast, int plain, int fromTrades,
            int fromForecast) =>
        Assert.Equal((plain, fromTrades, fromForecast), OrderPay.Board([(10, 3, trade), (20, 1, 0)], forecast));

    [Fact]
    public void Shares_of_a_coin_come_together_before_they_are_dropped() =>
        Assert.Equal((10, 1, 0), OrderPay.Board([(5, 1, 10), (5, 1, 10)], 0));
}
