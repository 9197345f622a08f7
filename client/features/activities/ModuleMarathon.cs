namespace Town;

/// <summary>The marathon.</summary>
public sealed class ModuleMarathon : ModuleBase
{
    public const string EVENT_UPDATE_MARATHON = nameof(EVENT_UPDATE_MARATHON);

    [Unbuilt] public RespMarathonData? GetMarathonItemData(string scheduleId) => null;

    [Unbuilt] public TplMarathonOrder? GetMarathonOrderTplByIndex(string scheduleId, int index) => null;

    [Unbuilt] public bool IsCurContractFinish(string scheduleId) => false;

    /// <summary>Where the player can find what orders of a kind count. Null: the server doesn't say.</summary>
    public Task<RespFindResourcesAllMap?> SendGotoResources(int orderType) => ZOZire.moduleNet.SendOnceAsync<RespFindResourcesAllMap>(new { op = "findResourceByAllMap", orderType });

    /// <summary>One of its own stories; nobody else keeps whether it was told.</summary>
    [Unbuilt] public bool IsMarathonStoryId(string storyId) => false;
}
