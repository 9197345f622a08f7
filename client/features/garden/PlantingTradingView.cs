namespace Town;

/// <summary>The Honesty Shelf.</summary>
public static class PlantingTradingView
{
    /// <summary>At the question what shall go onto the shelf.</summary>
    [Unbuilt] public static void ShowChoosePancel() => UnbuiltAttribute.Window();
}
