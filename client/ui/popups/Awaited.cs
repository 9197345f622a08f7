namespace Town;

// What tips and flights ask of features that are still being written. Whoever writes the real one deletes its line here.

/// <summary>What a seed becomes.</summary>
public static class GardenSeedTipsView
{
    public static void Show(string seedId, Vector3 pos, bool isTop) { }
}

public partial class ModuleMaze
{
    public bool IsMazeOpen() => false;

    public string CostItemId => "";
}

public partial class ModuleAd
{
    /// <summary>Calls back when the player has watched an advert to its end.</summary>
    public void WatchStaticAd(Action? call_back) { }
}
