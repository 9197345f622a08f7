/*
 * Talks to the support team through FeedbackView and checks the greeting, the sign for a new
 * answer and what becomes of words that the server refuses.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The chat with the support team.</summary>
public sealed class SupportTests() : GameTest(sampleWorld: true)
{
    /// <summary>
    /// The language belongs to a shared SettingManager, so Dispose puts it back; otherwise later
    /// tests would run in the language of the last case.
    /// </summary>
    readonly LanguageEnum _before = SettingManager.Instance.CurLanguage;

    public override void Dispose()
    {
        SettingManager.Instance.CurLanguage = _before;
        base.Dispose();
    }

    [Theory]
    [InlineData(LanguageEnum.en, "Hello")]
    [InlineData(LanguageEnum.ru, "Привет")]
    [InlineData(LanguageEnum.zh, "你好")]
    public void The_support_speaks_the_language_of_the_player(LanguageEnum language, string greeting)
    {
        SettingManager.Instance.CurLanguage = language;
        Start();
        Enter();
        Ask(new ReqSetLang((int)LanguageEnum.it)); // for one look at the chat
        Ask(new ReqGetCommunicateData());
        Ask(new ReqSetLang((int)language));
        // The chat was looked at in Italian just before. The newest entry must still greet in the
        // player's language, so a greeting may not stay in the language of an earlier look.
        Assert.True(Wait(moduleUser.GetCommunicateData()));
        Assert.StartsWith(greeting, FeedbackManager.Instance.GetChatList()[^1].Content);
    }

    [Fact]
    public void An_answer_gets_its_dot_whatever_has_closed_the_window()
    {
        Start();
        Enter();
        Open<FeedbackView>();
        GUIManager.Instance.HideLayouts([]); // as stories do
        Step(10);
        Account.Push(new RespGmReplyCommunicate { data = new() { content = "Found it." } });
        Until(static () => moduleUser.hasCommunicateSign, 5);
    }

    [Fact]
    public void What_the_server_refuses_to_take_can_be_sent_again()
    {
        const string WORDS = "Where is my hat?";
        Start();
        Enter();
        var talk = Open<FeedbackView>();
        int said = FeedbackManager.Instance.GetChatList().Count;
        // Refuses the next message only. The words must stay in the box and the list must not
        // grow.
        Server.Faults.Next("communicate", Fault.Refuse(-1006));
        talk.input_obj.Text = WORDS;
        Tap(talk.btnSend);
        Assert.Equal((WORDS, said), (talk.input_obj.Text, FeedbackManager.Instance.GetChatList().Count));
        talk.input_obj.StartWriting();
        Server.Faults.Next("communicate", Fault.Refuse(-1006));
        // The second refusal comes by the Enter key instead of the button. Typing then goes on
        // behind the words that were kept, so the third try sends both sentences as one entry.
        Typing.Feed(EditKey.Enter);
        Step(2);
        Typing.Feed(" And my shoes?");
        Tap(talk.btnSend);
        Assert.Equal(("", WORDS + " And my shoes?"), (talk.input_obj.Text, FeedbackManager.Instance.GetChatList()[said].Content));
    }
}
