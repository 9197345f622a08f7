namespace Town.Tests;

/// <summary>What is shown is what is so: whoever has played for a while sees the same town as somebody who comes in that moment.</summary>
public sealed class FreshTests : SightGame
{
    [Theory]
    [InlineData("builder")]
    public void Whoever_stays_sees_what_he_would_see_if_he_came_in_now(string account)
    {
        ComeIn(account);
        string[] stayed = Look();
        ComeInAgain();
        string[] differs = Sight.Difference(stayed, Look());
        Assert.True(stayed.Length > 50 && differs is [], string.Join('\n', differs));
    }
}
