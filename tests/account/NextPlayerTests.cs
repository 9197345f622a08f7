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
        Assert.Empty(FeedbackManager.Instance.GetChatList()); // what others have written to the support
    }

    void Restart(string account)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        ComeInAgain();
    }

    /// <summary>The player before him leaves by the settings.</summary>
    void SignIn(string account)
    {
        PlatformManager.Instance.PlatformSDK.SDKSwitchAccount();
        Until(static () => IsAtTitle);
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Tap(Window<LoginView>()!.btnSDKLogin);
        SettleDown();
    }
}
