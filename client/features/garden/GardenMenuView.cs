namespace Town;

/// <summary>The main menu of the garden.</summary>
public sealed class GardenMenuView : MainMenuBase;
