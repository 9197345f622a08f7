/*
 * Keeps one talk per account and answers it by timer. Communicate stores the player's message and
 * sets answerTime; the Answer that runs every second waits for that moment, adds the reply, marks
 * it unread and pushes it. All messages go through Add, which limits how many are kept.
 */
namespace Town.Server;

/// <summary>The chat with support. Nobody works there on a local server, so a kind machine answers.</summary>
static class SupportRequests
{
    const int ANSWER_AFTER = 3, MOST_MESSAGES = 100, LONGEST = 2000;

    [Kept("Town.Server.SupportRequests+Talk")]
    sealed class Talk
    {
        public List<RespCommon.CommunicateData> messages = [];

        /// <summary>When support answers next; 0 if nothing was asked.</summary>
        public int answerTime;

        /// <summary>Whether there is an answer that the player hasn't read.</summary>
        public bool isUnread;
    }

    [Request<ReqGetCommunicateSign>]
    static RespCommunicateSign GetCommunicateSign(Account account) => new() { communicateSign = account.Get<Talk>().isUnread };

    [Request<ReqGetCommunicateData>]
    static RespCommunicateData GetCommunicateData(Account account)
    {
        var talk = account.Get<Talk>();
        talk.isUnread = false;
        // Until the player writes something, the greeting follows their language.
        if (talk.messages.TrueForAll(static message => message.accountId == ""))
        {
            // Also reached with an empty list. Clearing first replaces the old greeting, so that
            // greetings don't pile up with each visit.
            talk.messages.Clear();
            Answer(account, account.Text("server.support.hello"));
        }
        return new() { data = [.. talk.messages] };
    }

    [Request<ReqCommunicate>]
    static RespCommunicate Communicate(Account account, string content)
    {
        content = Typed.Fitting(content, LONGEST, hasLines: true);
        var talk = account.Get<Talk>();
        // Only the first open question starts the clock, so several messages share one answer:
        // asked at 100 and again at 102, the answer comes at 103.
        if (talk.answerTime == 0) talk.answerTime = account.Now + ANSWER_AFTER;
        return new() { data = Add(talk, new() { accountId = account.Id, sendTime = account.Now, content = content }) };
    }

    /// <summary>
    /// Clears the mark for an answer that was pushed after the talk was last fetched.
    /// </summary>
    [Request<ReqFinishCommunicate>]
    static void FinishCommunicate(Account account) => account.Get<Talk>().isUnread = false;

    [EverySecond]
    static void Answer(Account account)
    {
        var talk = account.Get<Talk>();
        if (talk.answerTime == 0 || account.Now < talk.answerTime) return;
        // Back to 0, or the same answer would be sent again every second. The next message can
        // then start a new wait.
        talk.answerTime = 0;
        talk.isUnread = true;
        account.Push(new RespGmReplyCommunicate { data = Answer(account, account.Text("server.support.answer")) });
    }

    /// <summary>
    /// Sets no accountId, which is how GetCommunicateData tells these messages from the player's.
    /// </summary>
    static RespCommon.CommunicateData Answer(Account account, string content) =>
        Add(account.Get<Talk>(), new() { sendTime = account.Now, content = content });

    static RespCommon.CommunicateData Add(Talk talk, RespCommon.CommunicateData message)
    {
        talk.messages.Add(message);
        // One message comes in at a time, so dropping the oldest one is enough to stay within the
        // limit.
        if (talk.messages.Count > MOST_MESSAGES) talk.messages.RemoveAt(0);
        return message;
    }
}
