/*
 * Keeps track of whether the support conversation is loaded, open and unread, and passes its
 * messages to FeedbackManager, which holds the list. The conversation is fetched once; after that,
 * sent messages and pushed answers are appended to it. Changes to the list or the sign are
 * announced with FEEDBACK_INFO_UPDATE, so listeners read the state afresh.
 */
namespace Town;

// The player's conversation with the support.
public partial class ModuleUser
{
    bool _hasFetchedCommunicate;

    /// <summary>Whether the support has answered since the player last looked.</summary>
    public bool hasCommunicateSign { get; private set; }

    /// <summary>Whether the player is reading the conversation.</summary>
    public bool hasOpenCommunicate { get; private set; }

    /// <summary>Opens the conversation. True if it had to be fetched.</summary>
    public async Task<bool> GetCommunicateData()
    {
        hasCommunicateSign = false;
        hasOpenCommunicate = true;
        if (_hasFetchedCommunicate)
        {
            EventManager.Instance.PostEvent(EventConfig.FEEDBACK_INFO_UPDATE);
            return false;
        }
        if (await moduleNet.SendAsync(new ReqGetCommunicateData()) is not { } reply) return false;
        // Set only after a reply, so a failed fetch is tried again at the next opening.
        _hasFetchedCommunicate = true;
        FeedbackManager.Instance.SetChatList(reply.AsPlayerFeedbackList());
        return true;
    }

    public async Task<bool> SendCommunicateContent(string content)
    {
        if (await moduleNet.SendAsync(new ReqCommunicate(content)) is not { } reply) return false;
        // Adds the message as the reply returns it; a failed request leaves the list untouched.
        Append(reply.AsPlayerFeedbackMessage());
        return true;
    }

    public async Task<bool> FinishCommunicate()
    {
        hasOpenCommunicate = false;
        return await moduleNet.SendAsync(new ReqFinishCommunicate());
    }

    public void SetCommunicateSign(bool flag)
    {
        hasCommunicateSign = flag;
        EventManager.Instance.PostEvent(EventConfig.FEEDBACK_INFO_UPDATE);
    }

    void _GmReplyCommunicate(JObject? body)
    {
        if (Json.Read<RespGmReplyCommunicate>(body) is not { } push) return;
        // Must come before Append, whose event makes listeners read the sign.
        hasCommunicateSign = !hasOpenCommunicate;
        Append(push.AsPlayerFeedbackMessage());
    }

    static void Append(Player.FeedbackMessage message)
    {
        FeedbackManager.Instance.GetChatList().Add(message);
        EventManager.Instance.PostEvent(EventConfig.FEEDBACK_INFO_UPDATE);
    }
}
