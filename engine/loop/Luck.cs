namespace Town.Engine;

/// <summary>The source of all random numbers. A test gives it dice with a seed, and then plays the same way each time.</summary>
public static class Luck
{
    public static Random Dice { get; set; } = Random.Shared;
}
