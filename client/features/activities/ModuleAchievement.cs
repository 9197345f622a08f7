namespace Town;

/// <summary>Achievements and adventure levels.</summary>
public sealed class ModuleAchievement : ModuleBase
{
    public const string EVENT_ADVENTURER_UPDATE = nameof(EVENT_ADVENTURER_UPDATE);

    /// <summary>Its windows may come by themselves.</summary>
    public void SetWindowPopStatus(bool allowed) { }

    public void CheckAchievementDone() { }

    /// <summary>Whether the album of an event shows this building.</summary>
    public bool IsInAlbum(string actId, string buildingId) => false;

    public AdventurerLevelData GetAdvLevelData() => new();

    public bool GetHasAdvReward() => false;
}
