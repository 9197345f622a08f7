namespace Town.Tests;

/// <summary>What players do on the title while they are on their way into town.</summary>
public sealed class TitleTests : GameTest
{
    public TitleTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void The_question_whether_to_leave_does_not_come_along_into_town()
    {
        LoginView.s_SetBtnsActive(false);
        Opened<LoginView>();
        LoginView.s_SDKLogin("told", "", "");
        Input.FeedEscape();
        Until(static () => Window<ConfirmView>() is not null, 5);
        Until(static () => moduleMap.hasEntered && Window<SwitchSceneView>() is null);
        Assert.Null(Window<ConfirmView>());
    }

    /// <summary>The loading screen would cover the question until the town is there.</summary>
    [Fact]
    public void The_back_key_asks_nothing_on_the_loading_screen()
    {
        LoginView.s_SetBtnsActive(false);
        Opened<LoginView>();
        LoginView.s_SDKLogin("told", "", "");
        Until(static () => Window<SwitchSceneView>() is not null && Window<LoginView>() is null && !GUIManager.Instance.IsBusy);
        Input.FeedEscape();
        Never(static () => Window<ConfirmView>() is not null, 0.2f);
    }
}
