namespace Town;

/// <summary>The messages of the talk with the support, the oldest first.</summary>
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

    /// <summary>The list itself: whoever adds a message says so with the same event.</summary>
    public List<Player.FeedbackMessage> GetChatList() => cur_list;
}
