namespace Town;

// The garden: its beds, brambles, fairies and market.
public partial class GameSettings
{
    /// <summary>The map that is the garden.</summary>
    public string GardenMapId => Text("garden.GardenMapId") ?? "";

    /// <summary>The item that stands for the experience from plants.</summary>
    public string GardenExpItemId => Text("item.GardenExpItemId") ?? "";

    /// <summary>The building that is a bed.</summary>
    public string PlantCultivationBuildingId => Text("garden.PlantCultivationBuildingId") ?? "";

    /// <summary>The tea that a plant takes for each stage, an item.</summary>
    public string PlantCultivationCostId => Text("garden.PlantCultivationCostId") ?? "";

    /// <summary>How much of that tea there is in a new garden.</summary>
    public int PlantCultivationStartNum => Number("garden.PlantCultivationStartNum") ?? 0;

    /// <summary>The seed of the plant that has come up in a new garden by itself.</summary>
    public string StraySeedId => Text("garden.StraySeedId") ?? "";

    /// <summary>The tea that ends a stage of a plant at once, an item.</summary>
    public string SpeedCultivationCostId => Text("garden.SpeedCultivationCostId") ?? "";

    /// <summary>Seconds until a plant has pollen again.</summary>
    public int PollenTime => Number("garden.PollenTime") ?? 3600;

    /// <summary>The picture of rewards for a family of plants: its bundle and its name.</summary>
    public string[] PlantTypeRewardIcon => Texts("garden.PlantTypeRewardIcon") ?? [];

    /// <summary>The picture of one more place for brewing tea, which some levels bring: its bundle and its name.</summary>
    public string[] ReagentCultivationQueueIcon => Texts("garden.ReagentCultivationQueueIcon") ?? [];

    /// <summary>The item that pays on the garden's market and in the shop of the rifts: moonpennies.</summary>
    public string RiftGoldItemId => Text("garden.RiftGoldItemId") ?? "";

    /// <summary>The building that is the garden's market (Honesty Shelf).</summary>
    public string PlantTradeBuildingId => Text("garden.PlantTradeBuildingId") ?? "";

    // ---- brambles

    /// <summary>Seconds until brambles grow over another bed.</summary>
    public int BrambleInterval => Number("garden.BrambleInterval") ?? 28800;

    /// <summary>How much of the garden's experience each bed with brambles takes away, in per cent.</summary>
    public int BrambleEffectRatio => Number("garden.BrambleEffectRatio") ?? 0;

    /// <summary>The tea that makes brambles go, an item.</summary>
    public string BrambleExterminateCostId => Text("garden.BrambleExterminateCostId") ?? "";

    /// <summary>How much tea it takes to make the brambles in a bed go.</summary>
    public int BrambleExterminateCost => Number("garden.BrambleExterminateCost") ?? 1;

    /// <summary>The item that brambles leave behind.</summary>
    public string BrambleExterminateRewardId => Text("garden.BrambleExterminateRewardId") ?? "";

    /// <summary>How many items brambles leave behind.</summary>
    public int BrambleExterminateRewardNum => Number("garden.BrambleExterminateRewardNum") ?? 1;

    // ---- fairies

    /// <summary>The building that is a fairy on the map.</summary>
    public string FairyBuildingId => Text("garden.FairyBuildingId") ?? "";

    /// <summary>The garden's level from which on fairies fetch pollen; null if they never do.</summary>
    public int? FairyUnlockPrestigeLevel => Number("garden.FairyUnlockPrestigeLevel");

    /// <summary>How many fairies there are at which level of the garden: a row of NumberDict.</summary>
    public string FairyNumberDict => Text("garden.FairyNumberDict") ?? "";

    /// <summary>World units a second at leisure, the same on an errand, and how many cells from home a fairy strays.</summary>
    public int[] FairyConfig => Numbers("garden.FairyConfig") ?? [];

    /// <summary>For how many seconds a fairy is busy at a plant.</summary>
    public int FairyCollectTime => Number("garden.FairyCollectTime") ?? 5;

    /// <summary>How often a fairy fetches pollen before it goes to sleep.</summary>
    public int FairyCollectionCount => Number("garden.FairyCollectionCount") ?? 3;

    /// <summary>For how many seconds a fairy sleeps.</summary>
    public int FairyRestTime => Number("garden.FairyRestTime") ?? 0;

    /// <summary>Gems that wake a fairy that has just gone to sleep; later they get fewer.</summary>
    public int FairySpeedUpRestCost => Number("garden.FairySpeedUpRestCost") ?? 0;
}
