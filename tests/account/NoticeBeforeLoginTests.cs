namespace Town.Tests;

/// <summary>News from the makers of the game, shown before players sign in.</summary>
public sealed class NoticeBeforeLoginTests : GameTest
{
    public NoticeBeforeLoginTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Each_letter_is_shown_however_the_one_before_it_was_closed()
    {
        Server.Faults.NextHttp("/platform/getNoticeBerforeLogin.php",
            """{"noticeData":[{"content":"one"},{"content":"two"},{"content":"three"}]}""");
        NoticeBeforeLoginView.Fetch().Forget();
        List<string> read = [];
        foreach (string way in new[] { "mask", "btnClose", "btnAgree" })
        {
            var letter = Opened<NoticeBeforeLoginView>();
            read.Add(letter.Node.All<UserAgreementItem>().Single().lblValue.Value);
            Tap(letter.Node.FindDeep(way)!);
        }
        Assert.Equal(["one", "two", "three"], read);
        Until(static () => Window<NoticeBeforeLoginView>() is null, 5);
    }

    [Fact]
    public void Nobody_is_led_into_the_game_while_he_reads()
    {
        Server.Faults.NextHttp("/platform/getNoticeBerforeLogin.php", """{"noticeData":[{"content":"one"}]}""");
        Preferences.Set("lq_last_login_name", "told"); // this player has been here before
        LoginView.s_SetBtnsActive(false);
        var letter = Opened<NoticeBeforeLoginView>();
        LoginView.s_SDKLogin("told", "", "");
        Step(300);
        Assert.Empty(Server.Connections);
        Tap(letter.btnAgree);
        Until(() => Server.Connections.Any(static link => link.Account is not null), 20);
    }

    [Fact]
    public void News_are_read_once_and_a_newcomer_needs_none()
    {
        Assert.False(Reads(isNewcomer: true));
        Assert.False(Reads());
        foreach (string id in new[] { "spring", "1" }) // a new id may be lower than the one before
        {
            Assert.True(Reads(id));
            Assert.False(Reads(id));
        }

        bool Reads(string? id = null, bool isNewcomer = false)
        {
            if (id is not null)
                Server.Faults.NextHttp("/platform/getNoticeBerforeLogin.php",
                    $$"""{"noticeData":[{"noticeId":"{{id}}","content":"one"}]}""");
            var news = NoticeBeforeLoginView.Fetch(isNewcomer);
            Until(() => news.IsCompleted);
            Step(60);
            bool isShown = Window<NoticeBeforeLoginView>() is { isShow: true };
            if (isShown) Window<NoticeBeforeLoginView>()!.Hide();
            return isShown;
        }
    }
}
