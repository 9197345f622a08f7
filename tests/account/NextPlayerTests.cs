/*
 * Lets several accounts play in turn in one running game and checks that nothing of an earlier
 * player reaches a later one. Restart names the next account and comes in again, while SignOutFor
 * signs out through the platform SDK, waits for the title and taps the login button there. SignIn
 * is SignOutFor followed by settling down; tests that watch the moments right after login call
 * SignOutFor themselves.
 */
using Town.Server;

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
        Assert.True(Wait(moduleUser.GetCommunicateData()));
        SignIn("level8#3");
        string[] afterTitle = Look();

        // Without this lower bound the comparisons below would also pass if each look had found
        // next to nothing.
        Assert.True(alone.Length > 50);
        Assert.Empty(Sight.Difference(alone, afterRestart));
        Assert.Empty(Sight.Difference(alone, afterTitle));
        Assert.Empty(FeedbackManager.Instance.GetChatList()); // none of the messages that others wrote to the support team
    }

    [Fact]
    public void Nobody_finds_what_somebody_else_has_typed()
    {
        ComeIn("level8#1");
        // The text is typed but not sent, so only the client could carry it over to the next
        // player.
        Open<FeedbackView>().input_obj.Text = "Where is my hat?";
        SignOutFor("level8#2");
        Until(static () => RandomGame.IsOnMap, 30);
        Assert.Equal("", Open<FeedbackView>().input_obj.Text);
    }

    [Fact]
    public void News_for_the_player_before_keeps_nobody_from_their_first_story()
    {
        ComeIn("level8#1");
        Open<BagView>(); // the new level has to wait
        int level = Account.Record.level;
        // Gives just what is missing: with 30 points and a next level at 100, that is 70.
        Account.GiveExperience(Account.Tables.Row<TplAccountLevel>(level + 1)!.levelUpExp - Account.Record.exp);
        Until(() => moduleUser.OwesLevelUp, 5);
        SignOutFor("new");
        Until(static () => StoryDataManager.Instance.IsCurrentStoryPlaying(), 30);
    }

    [Fact]
    public void Whoever_leaves_the_game_open_for_more_than_an_hour_is_gone_until_the_next_touch()
    {
        ComeIn("told");
        var before = StartObject;
        // An idle time of exactly HOUR still keeps the line; one more breaks it. The world stays
        // until input comes back, and only then is it torn down and entered anew.
        Input.Idle = HOUR;
        Step();
        Assert.True(moduleNet.isConnected);
        Input.Idle++;
        Step();
        Assert.False(moduleNet.isConnected);
        Assert.True(before.Exists());
        Input.Idle = 0;
        Step();
        Assert.False(before.Exists());
        Until(static () => IsOnMap, 90);
    }

    void Restart(string account)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        ComeInAgain();
    }

    void SignIn(string account)
    {
        SignOutFor(account);
        SettleDown();
    }

    /// <summary>Signs in after the player before has signed out in the settings.</summary>
    void SignOutFor(string account)
    {
        PlatformManager.Instance.PlatformSDK.SDKSwitchAccount();
        Until(static () => IsAtTitle);
        // Has to come before the tap, which starts the login for this account.
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Tap(Window<LoginView>()!.btnSDKLogin);
    }
}
