namespace Town;

/// <summary>What a seed becomes.</summary>
public static class GardenSeedTipsView
{
    [Unbuilt] public static void Show(string seedId, Vector3 pos, bool isTop) => UnbuiltAttribute.Window();
}
