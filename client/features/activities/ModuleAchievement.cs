namespace Town;

/// <summary>Achievements and adventure levels.</summary>
public sealed class ModuleAchievement : ModuleBase
{
    public const string EVENT_ADVENTURER_UPDATE = nameof(EVENT_ADVENTURER_UPDATE);

    /// <summary>Its windows may come by themselves.</summary>
    [Unbuilt] public void SetWindowPopStatus(bool allowed) { }

    [Unbuilt] public void CheckAchievementDone() { }

    /// <summary>Whether the album of an event shows this building.</summary>
    [Unbuilt] public bool IsInAlbum(string actId, string buildingId) => false;

    [Unbuilt] public AdventurerLevelData GetAdvLevelData() => new();

    [Unbuilt] public bool GetHasAdvReward() => false;
}
