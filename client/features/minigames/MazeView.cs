namespace Town;

/// <summary>The maze's goals, shop and way in.</summary>
public sealed class MazeView : LayoutBase
{
    /// <param name="tab">-1: the window decides.</param>
    [Unbuilt] public static void Show(int tab) => UnbuiltAttribute.Window();
}
