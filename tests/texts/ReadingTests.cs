/*
 * Checks where Reading.Parts divides a spoken line, with a bar in the expected text for each cut.
 */
namespace Town.Tests;

public sealed class ReadingTests
{
    /// <summary>
    /// The space stays with the part before the cut, and so does a closing quotation mark, as after
    /// "never." Short sentences stay together: "Moth paradise. Moth disaster." is one breath.
    /// </summary>
    [Theory]
    [InlineData("Yes?", "Yes?")]
    [InlineData("Bread. Real. Round.", "Bread. Real. Round.")]
    [InlineData("A house of windows. Moth paradise. Moth disaster.", "A house of windows. |Moth paradise. Moth disaster.")]
    [InlineData("I'd say \"never.\" And I mean it, as long as it takes.", "I'd say \"never.\" |And I mean it, as long as it takes.")]
    [InlineData("Wait... what?! 3.5 loaves!", "Wait... what?! 3.5 loaves!")]
    [InlineData("I smell bread. Real round one.", "I smell bread. Real round one.")]
    [InlineData("风车！它转了。我看见的。", "风车！它转了。|我看见的。")]
    [InlineData("我记进镇志了，写在“总算”那一页。", "我记进镇志了，写在“总算”那一页。")]
    [InlineData("它不在了。别处看看。(-1007)", "它不在了。|别处看看。(-1007)")]
    [InlineData("もうない。別のをどうぞ。", "もうない。別のをどうぞ。")]
    [InlineData("자리가 없어요. 옆으로요.", "자리가 없어요. 옆으로요.")]
    public void A_long_line_is_said_in_breaths(string line, string breaths) =>
        Assert.Equal(breaths, string.Join('|', Reading.Parts(line, 2)));
}
