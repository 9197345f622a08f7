namespace Town;

/// <summary>The player's bags. What is found in the guild mine stays in one of its own until it is brought home.</summary>
public static class Bags
{
    public const int Main = 0, Dream = 1;
}
