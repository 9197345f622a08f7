namespace Town;

/// <summary>What all main menus share.</summary>
public abstract class MainMenuBase : LayoutBase;
