/*
 * Puts two kinds of notices into the content and follows their switches from the settings window
 * to the server and back.
 */
namespace Town.Tests;

/// <summary>The settings, and their window for notices, which appears only when the content has some.</summary>
public sealed class SettingWindowTests : GameTest
{
    public SettingWindowTests() : base(sampleWorld: true)
    {
        // The server is stopped while the table changes and started again before the game, so both
        // work with the new rows.
        StopServer();
        // The first kind is on by default, the second names no default and starts off. One tap on
        // each therefore turns (on, off) into (off, on).
        Content.Table("PushSwitchTemplate",
            "{ 1: {id:'1', nameId:'ui.settings.help', defaultStatus:1}, 2: {id:'2', nameId:'ui.settings.fog'} }");
        StartServerAgain();
        Start();
        Enter();
    }

    [Fact]
    public void Notices_are_kept_by_the_server_and_new_only_once()
    {
        var settings = Open<SettingView>();
        Assert.Equal((true, true, false),
            (settings.btnNotice.ActiveSelf, settings.imgNoticeRedot.ActiveSelf, settings.btnFacebook.ActiveSelf));

        var notices = Open<PushNoticeSettingView>();
        var kinds = notices.Node.All<PushNoticeItem>();
        Assert.Equal([true, false], kinds.Select(static kind => kind.imgOn.ActiveSelf));
        Assert.True(kinds[0].isNew.ActiveSelf);
        foreach (var kind in kinds) Tap(kind.btnSwitch);
        Assert.Equal([false, true], kinds.Select(static kind => kind.imgOn.ActiveSelf));
        EventListener.Get(notices.mask).onClick!(notices.mask);
        Step(30);
        Assert.False(settings.imgNoticeRedot.ActiveSelf);

        // With the cache cleared, the values checked below have to come from the server again.
        moduleUser.ClearUserCache();
        Assert.True(Wait(moduleUser.OnGameInit()));
        Assert.Equal((false, true, false),
            (moduleUser.IsPushSwitchOn("1"), moduleUser.IsPushSwitchOn("2"), moduleUser.HasNewPushFeature()));
    }
}
