namespace Town;

// What buildings ask of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleHomeEvent
{
    public bool CanDeleteSharedChest(string itemId) => false;
}

public partial class ModuleGuildMine
{
    /// <summary>Percent, summed over everything that helps or hinders.</summary>
    public int GetBuffValueByParam(string param) => 0;
}

public partial class ModuleActivity
{
    public RespCommon.OperationScheduleData? GetOperationScheduleData(string activityId) => null;
}

public partial class ModuleOtherUser
{
    public const string EVENT_OTHER_INFO_UPDATE = nameof(EVENT_OTHER_INFO_UPDATE);

    public RespCommon.MapItemInfo? GetMapItem(string itemId) => null;

    public string GetPartByPlace(string buildId, string placeId) => "";

    public string GetResNameByPart(string partId) => "";

    public int GetOtherLikedCount() => 0;

    public string GetOtherBuildingResName(string buildingId) => "";
}

/// <summary>A workshop.</summary>
[ForBuildings(BuildType.Compose, BuildType.ComposeSingle)]
public class BuildComposeGameObject : BuildGameObject;
