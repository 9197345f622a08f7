namespace Town;

/// <summary>Visits in another player's town.</summary>
public sealed class ModuleOtherUser : ModuleBase
{
    public const string EVENT_OTHER_INFO_UPDATE = nameof(EVENT_OTHER_INFO_UPDATE);

    public bool Viewing => false;

    /// <summary>Who is being visited.</summary>
    public RespCommon.OtherAccount? account => null;

    /// <summary>The map that is being visited.</summary>
    public string viewMapId => "";

    public string npcHomeMapId => "";

    /// <summary>What the card of another player shows.</summary>
    public async Task<RespCommon.OtherAccount?> GetOtherAccountBaseInfo(string accountId, int hideStatistics) =>
        Json.Read<RespCommon.OtherAccount>((await ZOZire.moduleNet.SendAsync(new { op = "getOtherPlayerBaseData", accountId, hideStatistics }))?["data"]);

    public Task<bool> OtherMapEnter(string mapId) => Task.FromResult(true);

    public bool GetOtherTrainIsOpen() => false;

    public bool GetOtherFreighterIsOpen() => false;

    public bool GetFreighterNeedHelp() => false;

    public void GoOtherFreighter() { }

    public void GoOtherTrain() { }

    public RespCommon.MapItemInfo? GetMapItem(string itemId) => null;

    public string GetPartByPlace(string buildId, string placeId) => "";

    public string GetResNameByPart(string partId) => "";

    public int GetOtherLikedCount() => 0;

    public string GetOtherBuildingResName(string buildingId) => "";

    public int staminaPotLevel => 1;

    public string? GetNPCIcon() => null;
}
