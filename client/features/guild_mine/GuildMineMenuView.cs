namespace Town;

/// <summary>The main menu of the guild's mine.</summary>
public sealed class GuildMineMenuView : MainMenuBase;
