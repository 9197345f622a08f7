namespace Town;

// Workshops, the farm, orders, the merchant ship, trades and research.
public partial class GameSettings
{
    /// <summary>Gems for each hour until a workshop is done, times its composeSuperMoneySpeedUpRatio in MapBuildingTemplate.</summary>
    public int ComposeSpeedUpRatio => Number("account.composeSpeedUpRatio") ?? 0;

    // ---- the items that shorten a wait

    /// <summary>The item that shortens a wait in a workshop. Its parameter speedTime says by how many seconds.</summary>
    public string ProductionSpeedTimeItemId => Text("build.ProductionSpeedTimeItemId") ?? "";

    /// <summary>The item that ends the wait for a building that makes one thing by itself, such as a beehive.</summary>
    public string AutoOutputSpeedUpItemId => Text("account.autoOutputSpeedUpItemId") ?? "";

    /// <summary>The item that ripens crops at once.</summary>
    public string CultivateSpeedUpItemId => Text("account.cultivateSpeedUpItemId") ?? "";

    /// <summary>The item that makes animals finish at once.</summary>
    public string LiveStockSpeedUpItemId => Text("account.liveStockSpeedUpItemId") ?? "";

    /// <summary>The item that ends research at once.</summary>
    public string SpeedGraduateItemId => Text("build.speedGraduateItemId") ?? "";

    /// <summary>The item that cools a mould for leftovers at once, unless MapBuildingParamTemplate says what else does.</summary>
    public string SpeedMeltItemId => Text("build.speedMeltItemId") ?? "";

    // ---- orders

    /// <summary>Gems for each hour until there is another order, the merchant ship or a freighter comes, or tea is ready.</summary>
    public int OrderUnitTimeCost => Number("account.orderUnitTimeCost") ?? 0;

    /// <summary>The most gems for a whole wait of those in <see cref="OrderUnitTimeCost"/>. What is left of it costs its share.</summary>
    public int OrderTotalCost => Number("account.orderTotalCost") ?? 0;

    /// <summary>The character who carries away what was ordered.</summary>
    public int OrderCarrier => Number("account.orderCarrier") ?? 0;

    /// <summary>The cells between which the carrier walks, x and y of each: from where, to where, and where the way back begins.</summary>
    public int[] OrderCarrierWay => Numbers("account.orderCarrierWay") ?? [];

    // ---- the merchant ship

    /// <summary>For how many seconds the merchant ship stays.</summary>
    public int OrderShipOpenTime => Number("account.orderShipOpenTime") ?? 0;

    /// <summary>For how many seconds the merchant ship stays away. Some research tickets shorten that.</summary>
    public int OrderShipUnopenTime => Number("account.orderShipUnopenTime") ?? 0;

    /// <summary>Not used: what it costs to call the merchant ship depends on the time that is left.</summary>
    public int OrderShipMaxCost => Number("account.orderShipMaxCost") ?? 0;

    /// <summary>The item that fills any place of the merchant ship.</summary>
    public string OrderShipTicket => Text("account.orderShipTicket") ?? "";

    /// <summary>The item that calls the merchant ship at once.</summary>
    public string SpeedShipOrderItemId => Text("build.speedShipOrderItemId") ?? "";

    /// <summary>How many items it takes to call the merchant ship.</summary>
    public int SpeedShipOrderItemNum => Number("build.speedShipOrderItemNum") ?? 0;

    /// <summary>The item that lies on the dock while the merchant ship's rewards wait there.</summary>
    public string OrderShipGift => Text("item.orderShipGift") ?? "";

    // ---- trades and research tickets

    /// <summary>The items that make trades better, as the list of trades shows them.</summary>
    public string[] IndustryCostItemIds => Texts("build.industryCostItemIds") ?? [];

    /// <summary>The items that research tickets cost, as the research centre shows them.</summary>
    public int[] ResearchCenterDiamondIds => Numbers("account.researchCenterDiamondIds") ?? [];
}
