namespace Town.Tests;

/// <summary>Several players, one after the other, in a game that is never closed.</summary>
public sealed class NextPlayerTests : SightGame
{
    [Fact]
    public void Whoever_plays_after_others_sees_nothing_of_them()
    {
        ComeIn("level8#1");
        string[] alone = Look();

        Restart("gallery");
        Restart("level8#2");
        string[] afterRestart = Look();

        SignIn("new"); // knows none of the tasks
        Open<BagView>();
        Assert.True(Wait(ZOZire.moduleUser.GetCommunicateData()));
        SignIn("level8#3");
        string[] afterTitle = Look();

        Assert.True(alone.Length > 50);
        Assert.Empty(Sight.Difference(alone, afterRestart));
        Assert.Empty(Sight.Difference(alone, afterTitle));
        Assert.Empty(FeedbackManager.Instance.GetChatList()); // none of the messages that others wrote to the support team
    }

    void Restart(string account)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        ComeInAgain();
    }

    /// <summary>Signs in after the player before has signed out in the settings.</summary>
    void SignIn(string account)
    {
        PlatformManager.Instance.PlatformSDK.SDKSwitchAccount();
        Until(static () => IsAtTitle);
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Tap(Window<LoginView>()!.btnSDKLogin);
        SettleDown();
    }
}
