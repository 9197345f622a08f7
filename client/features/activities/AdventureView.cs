namespace Town;

/// <summary>The level of the adventurer.</summary>
public sealed class AdventureView : LayoutBase
{
    [Unbuilt] public static void Show() => UnbuiltAttribute.Window();
}
