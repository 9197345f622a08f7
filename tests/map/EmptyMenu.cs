namespace Town;

/// <summary>Stands in for the main menu where a test brings its own content.</summary>
public sealed class EmptyMenu : MainMenuBase;
