namespace Town;

/// <summary>What the guild talks about.</summary>
public static class GuildChatView { public static void Show() { } }
