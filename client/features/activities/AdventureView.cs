namespace Town;

/// <summary>The level of the adventurer.</summary>
public sealed class AdventureView : LayoutBase
{
    public static void Show() { }
}
