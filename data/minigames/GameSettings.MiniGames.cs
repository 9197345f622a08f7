namespace Town;

// The maze and the sorting puzzle.
public partial class GameSettings
{
    /// <summary>The item that the maze's shop takes: buttons.</summary>
    public string MazeGoodsCostItemId => Text("account.MazeGoodsCostItemId") ?? "";

    /// <summary>Gems for each hour until the maze's shop has other goods.</summary>
    public int MazeGoodsRefreshCost => Number("account.MazeGoodsRefreshCost") ?? 0;

    /// <summary>The item that brings other goods into the maze's shop at once.</summary>
    public string SpeedMazeShopItemId => Text("build.speedMazeShopItemId") ?? "";

    /// <summary>How many items it takes to bring other goods into the maze's shop.</summary>
    public int SpeedMazeShopItemNum => Number("build.speedMazeShopItemNum") ?? 1;

    /// <summary>The story that leads to the maze when it has opened.</summary>
    public string MazeActivityStartGuideStoryId => Text("account.MazeActivityStartGuideStoryId") ?? "";

    /// <summary>The story that comes when the player enters the maze for the first time.</summary>
    public string MazeActivityEnterGuideStoryId => Text("account.MazeActivityEnterGuideStoryId") ?? "";

    /// <summary>The story that leads to the rewards when the maze has closed.</summary>
    public string MazeGuideGetRewardStoryId => Text("account.MazeGuideGetRewardStoryId") ?? "";

    /// <summary>The story that comes when a reward waits for the player's rank among all players in the maze.</summary>
    public string MazeAccpetGlobalRewardStoryId => Text("account.MazeAccpetGlobalRewardStoryId") ?? "";

    /// <summary>The story that comes with the ranking of all players in the maze, when no reward waits there.</summary>
    public string MazeWatchGlobalRankStoryId => Text("account.MazeWatchGlobalRankStoryId") ?? "";

    // ---- rain jars

    /// <summary>How many units fill a jar of the sorting puzzle.</summary>
    public int WaterSortingLiquidStorage => Number("account.WaterSortingLiquidStorage") ?? 4;

    /// <summary>By how many seconds the player can turn back the clock in the sorting puzzle.</summary>
    public int WaterSortingItemAddTime => Number("account.WaterSortingItemAddTime") ?? 5;

    /// <summary>Gems for one more jar in the sorting puzzle.</summary>
    public int WaterSortingExtraVialCost => Number("account.WaterSortingExtraVialCost") ?? 10;
}
