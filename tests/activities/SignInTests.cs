namespace Town.Tests;

/// <summary>The last evenings of an event: a gift a day, and no second one before midnight.</summary>
public sealed class SignInTests : GameTest
{
    public SignInTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("lantern-evenings");
    }

    [Fact]
    public void Each_day_gives_one_present()
    {
        Assert.Equal((1, 1), (Sign.signDay, Sign.status));
        Assert.True(Wait(moduleGift.GetActivityGiftSignReward()));
        Assert.Equal((1, 2), (Sign.signDay, Sign.status));
        Assert.False(Wait(moduleGift.GetActivityGiftSignReward()));
        Server.World.Ahead += TimeSpan.FromDays(1);
        Until(static () => Sign.status == 1);
        Assert.Equal(2, Sign.signDay);
    }

    static ActicityGiftSignData Sign => moduleGift.GetActivityGiftSignData()!;
}
