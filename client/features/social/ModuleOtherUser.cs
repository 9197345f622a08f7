namespace Town;

/// <summary>Visits in another player's town.</summary>
public sealed class ModuleOtherUser : ModuleBase
{
    public const string EVENT_OTHER_INFO_UPDATE = nameof(EVENT_OTHER_INFO_UPDATE);

    [Unbuilt] public bool Viewing => false;

    /// <summary>Whose eggs lie in the nest house there.</summary>
    [Unbuilt] public List<int> GetPoultryYardList() => [];

    /// <summary>Who is being visited.</summary>
    [Unbuilt] public RespCommon.OtherAccount? account => null;

    /// <summary>Whether one of the host's buildings is at work.</summary>
    [Unbuilt] public bool GetIsWorking(string itemId) => false;

    /// <summary>The map that is being visited.</summary>
    [Unbuilt] public string viewMapId => "";

    [Unbuilt] public string npcHomeMapId => "";

    /// <summary>What the card of another player shows.</summary>
    public async Task<RespCommon.OtherAccount?> GetOtherAccountBaseInfo(string accountId, int hideStatistics) =>
        Json.Read<RespCommon.OtherAccount>((await ZOZire.moduleNet.SendAsync(new { op = "getOtherPlayerBaseData", accountId, hideStatistics }))?["data"]);

    [Unbuilt] public Task<bool> OtherMapEnter(string mapId) => Task.FromResult(true);

    [Unbuilt] public bool GetOtherTrainIsOpen() => false;

    [Unbuilt] public bool GetOtherFreighterIsOpen() => false;

    [Unbuilt] public bool GetFreighterNeedHelp() => false;

    [Unbuilt] public void GoOtherFreighter() { }

    [Unbuilt] public FreighterData? GetFreighterDataByTplId(string tplId) => null;

    /// <summary>The crate of a ship for which the host has asked and that nobody has filled; -1: none.</summary>
    [Unbuilt] public int GetHelpIdxByFreighterIdx(int index) => -1;

    /// <summary>A freighter needs help, or the player has helped already.</summary>
    [Unbuilt] public bool GetIsShowOtherFreighterView() => false;

    /// <summary>The same as <see cref="SetHelpOrderShipInfo"/> for a crate.</summary>
    [Unbuilt] public void SetHelpOrderFreighterInfo(string tplId, int index, bool isHelped, bool isGone) { }

    [Unbuilt] public void GoOtherTrain() { }

    [Unbuilt] public RespCommon.MapItemInfo? GetMapItem(string itemId) => null;

    [Unbuilt] public string GetPartByPlace(string buildId, string placeId) => "";

    [Unbuilt] public string GetResNameByPart(string partId) => "";

    [Unbuilt] public int GetOtherLikedCount() => 0;

    [Unbuilt] public string GetOtherBuildingResName(string buildingId) => "";

    [Unbuilt] public int staminaPotLevel => 1;

    [Unbuilt] public string? GetNPCIcon() => null;

    [Unbuilt] public string? GetNPCName() => null;

    // ---- the board and the merchant ship of the town that is being visited

    /// <summary>As many waiting places as the host has.</summary>
    [Unbuilt] public List<OrderBoardItemData> GetOrderItemData() => [];

    [Unbuilt] public Player.OrderShipInfo? AsPlayerOrderShipInfo() => null;

    [Unbuilt] public RespCommon.OrderShipExtend[] GetOrderShipExtend() => [];

    /// <summary>The ship is there, and its owner has asked for something that is still missing.</summary>
    [Unbuilt] public bool GetNeedHelp() => false;

    /// <summary>It needs help, or the player has helped already.</summary>
    [Unbuilt] public bool GetIsShowOtherOrderShip() => false;

    /// <summary>Whether this is the place for which help was asked.</summary>
    [Unbuilt] public bool GetIsShowTips(int row, int slot, int column) => false;

    /// <param name="isHelped">The player has filled it, not somebody else.</param>
    /// <param name="isGone">The ship has left before.</param>
    [Unbuilt] public void SetHelpOrderShipInfo(int slot, bool isHelped, bool isGone) { }

    // The garden that is being visited.

    [Unbuilt] public RespGarden.PlantData[] GetOtherPlantData() => [];

    [Unbuilt] public RespGarden.CultivationFieldData[] GetOtherFieldData() => [];

    [Unbuilt] public int GetFairyCount() => 0;

    [Unbuilt] public int GetFairyRestCount() => 0;

    [Unbuilt] public RespGarden.FairyData? GetFairyDataByIndex(int index) => null;

    /// <param name="onReturn">Runs when the player is back.</param>
    [Unbuilt] public void ViewHomeMap(string accountId, Action? onReturn, bool isGarden) { }
}
