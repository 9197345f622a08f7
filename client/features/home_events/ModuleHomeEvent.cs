namespace Town;

/// <summary>Surprises in the player's town.</summary>
public sealed class ModuleHomeEvent : ModuleBase
{
    public const string EVENT_SHARED_CHEST_UPDATE = nameof(EVENT_SHARED_CHEST_UPDATE);

    /// <summary>Somebody shares a chest that the player has not opened.</summary>
    [Unbuilt] public bool CanClaimAnySharedChest() => false;

    [Unbuilt] public bool HasSharedChestData(string itemId) => false;

    [Unbuilt] public Task<bool> DeleteSharedChestManual(string itemId) => Task.FromResult(false);

    [Unbuilt] public bool CheckHomeEventEndTrigger() => false;

    [Unbuilt] public bool CheckHomeEventTrigger() => false;

    /// <summary>After a story: the surprise is over if that was its last one.</summary>
    [Unbuilt] public void SetHomeEventFinish(string storyId) { }

    [Unbuilt] public bool CanDeleteSharedChest(string itemId) => false;

    [Unbuilt] public string GetRelatedTaskId(string itemId) => "";

    /// <summary>When the event ends that has brought this object; 0 when there is none, or no end.</summary>
    [Unbuilt] public int GetExpireTime(string itemId) => 0;
}
