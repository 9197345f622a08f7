namespace Town.Tests;

/// <summary>A player who has been in town for a while sees the same as somebody who signs in at that moment.</summary>
public sealed class FreshTests : SightGame
{
    /// <summary>What may differ: pep that has grown, chatter, and callers who knock when the player comes home.</summary>
    static readonly string[] Passing = ["lbl_power", "btn_activity_bubble", "CHEST 55101", "hud_offscreen_indicator"];

    [Theory]
    [InlineData("builder")]
    [InlineData("builder", "tap btn_simple", "map 101", "map 1")]
    [InlineData("trader", "map 101", "later 7200", "map 1")]
    [InlineData("lanterns", "open TaskView 0 301", "pause 1", "tap gv_main_list_0/btn_click", "map 302")]
    [InlineData("workshops", "buy Beehive", "touch 2000106", "pause 1", "tap btnBuild", "pause 3", "open BagView", "later 3600", "pause 3")]
    public void Whoever_stays_sees_what_he_would_see_if_he_came_in_now(string account, params string[] life)
    {
        ComeIn(account);
        foreach (string step in life) Play(step.Split(' '));
        Play("calm");
        string[] stayed = Look();
        ComeInAgain();
        string[] differs = [.. Sight.Difference(stayed, Look()).Where(static line => !Passing.Any(line.Contains))];
        Assert.True(stayed.Length > 50 && differs is [], string.Join('\n', differs));
    }
}
