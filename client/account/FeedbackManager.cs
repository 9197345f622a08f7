namespace Town;

/// <summary>The talk with the support.</summary>
public sealed partial class FeedbackManager
{
    public static FeedbackManager Instance { get; } = new();

    public void SetChatList(Player.FeedbackList list) { }
}
