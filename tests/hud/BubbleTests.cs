/*
 * Checks three pure rules with tables of cases and without starting the game:
 * ActorGameObject.CanServe, hud_offscreen_indicator.EdgePoint and Buffs.StaminaFactor. Each row
 * packs its lists into strings separated by spaces, which the test takes apart. An empty string
 * stands for nothing owned or no discount.
 */
namespace Town.Tests;

/// <summary>Rules for what the map shows: when a trader calls, where an arrow points, and what discounts leave to pay.</summary>
public sealed class BubbleTests
{
    static readonly TplOrderBusinessman Order = new()
    {
        itemIds = ["a", "b", "c", "d"], itemNums = [2, 3, 1, 1], specialId = "s", specialNum = 2
    };

    /// <summary>
    /// The first four delivered numbers follow itemIds and the fifth is the special item. One owned
    /// piece of a missing ordinary item is enough, as with "b", where three are missing. The
    /// special item must be completed: 0 delivered and one "s" fails, 1 and one "s" reaches 2.
    /// </summary>
    [Theory]
    [InlineData("2 3 1 1 2", "", 0, true)] // all is delivered
    [InlineData("2 3 1 1 0", "", 200, true)] // and the special offer is over
    [InlineData("2 3 1 1 0", "s", 0, false)]
    [InlineData("2 3 1 1 0", "s s", 0, true)]
    [InlineData("2 3 1 1 1", "s", 0, true)]
    [InlineData("2 0 1 1 2", "", 0, false)]
    [InlineData("2 0 1 1 2", "b", 0, true)] // one piece is reason enough to come
    [InlineData("2 0 1 1 2", "a c s", 0, false)]
    public void A_trader_calls_when_a_visit_is_worth_it(string delivered, string owned, int now, bool calls) =>
        Assert.Equal(calls, ActorGameObject.CanServe(Order, [.. delivered.Split(' ').Select(int.Parse)], endTime: 100, now,
            id => owned.Split(' ').Count(one => one == id)));

    /// <summary>
    /// Mode 0 takes the margin from the width: 192 of 1920, which leaves 960 - 192 = 768 and 540 -
    /// 192 = 348. Mode 1 takes it from the height: 960 - 108 = 852.
    /// </summary>
    [Theory]
    [InlineData(1000, 0, 0, 768, 0)] // to the right
    [InlineData(0, 5000, 0, 0, 348)] // straight above
    [InlineData(-2000, -2000, 0, -348, -348)]
    [InlineData(1000, 0, 1, 852, 0)]
    public void The_arrow_runs_on_a_rectangle_inside_the_screen(float x, float y, int mode, float atX, float atY)
    {
        var at = hud_offscreen_indicator.EdgePoint(new(x, y), new(1920, 1080), mode, 0.1f);
        Assert.Equal((atX, atY), (MathF.Round(at.X), MathF.Round(at.Y)));
    }

    /// <summary>
    /// In the first row 10 and 5 add up to 15, so 0.85 * 0.8 = 0.68 is left to pay.
    /// </summary>
    [Theory]
    [InlineData("10 5", "", "20", 0.68f)]
    [InlineData("", "", "", 1)]
    [InlineData("", "25", "", 0.75f)]
    public void Discounts_add_up_in_their_class_and_multiply_across(string everywhere, string maps, string kinds, float paid)
    {
        static IEnumerable<RespCommon.Buff> Of(string values, TplAccountBuff like) =>
            values.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(value => new RespCommon.Buff
            {
                tpl = new()
                {
                    logic = "addAccountAttr", mapIds = like.mapIds, mapTypes = like.mapTypes, paraname1 = "mineStaminaDiscount",
                    para1 = value
                }
            });
        Assert.Equal(paid, Buffs.StaminaFactor([.. Of(everywhere, new()), .. Of(maps, new() { mapIds = ["1"] }),
            .. Of(kinds, new() { mapTypes = ["2"] })]), 0.001f);
    }
}
