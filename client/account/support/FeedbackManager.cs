namespace Town;

/// <summary>The player's conversation with the support, the oldest message first.</summary>
public sealed class FeedbackManager
{
    readonly List<Player.FeedbackMessage> cur_list = [];

    public static FeedbackManager Instance { get; } = new();

    public void SetChatList(Player.FeedbackList list)
    {
        cur_list.Clear();
        cur_list.AddRange(list.FeedbackMessages);
        EventManager.Instance.PostEvent(EventConfig.FEEDBACK_INFO_UPDATE);
    }

    /// <summary>The list itself. Code that adds a message has to post the same event.</summary>
    public List<Player.FeedbackMessage> GetChatList() => cur_list;
}
