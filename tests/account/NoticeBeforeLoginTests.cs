/*
 * Feeds the game prepared answers to its request for notices and checks how the letters are shown,
 * that an open one holds back the login, and which players the server sends any.
 */
using Newtonsoft.Json.Linq;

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
        // Closes each of the three letters in another way: by the mask, the close button and the
        // agree button. The next one has to open after each.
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
        LoginView.s_SetBtnsActive(false);
        var letter = Opened<NoticeBeforeLoginView>();
        LoginView.s_SDKLogin("told", "", "");
        // The login has been asked for already, yet no connection may appear until the letter is
        // closed.
        Never(() => Server.Connections.Count > 0, 5);
        Tap(letter.btnAgree);
        Until(() => Server.Connections.Any(static link => link.Account is not null), 20);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_notice_is_sent_once_and_none_to_newcomers(bool isNewcomer)
    {
        if (!isNewcomer) Enter();
        Assert.Equal(isNewcomer, Sent() == 0);
        if (isNewcomer) Enter();
        Assert.Equal(0, Sent());

        // Asks the server anew on each call, and asking counts as delivery: somebody who has
        // entered gets some notices first and then 0, a newcomer gets 0 both times, before and
        // after entering.
        int Sent() => ((JArray)Wait(moduleNet.PostsAsync(QMConfig.URLS_NOTICEBERFORELOGIN, new { lang = 1 }))!["noticeData"]!).Count;
    }
}
