namespace Town.Engine;

/// <summary>All chance of the game. A test gives it dice with a seed, and then plays the same way each time.</summary>
public static class Luck
{
    public static Random Dice { get; set; } = Random.Shared;
}
