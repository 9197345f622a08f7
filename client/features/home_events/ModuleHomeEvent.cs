namespace Town;

/// <summary>Surprises in the player's town.</summary>
public sealed class ModuleHomeEvent : ModuleBase
{
    public const string EVENT_SHARED_CHEST_UPDATE = nameof(EVENT_SHARED_CHEST_UPDATE);

    /// <summary>Somebody shares a chest that the player has not opened.</summary>
    public bool CanClaimAnySharedChest() => false;

    public bool HasSharedChestData(string itemId) => false;

    public Task<bool> DeleteSharedChestManual(string itemId) => Task.FromResult(false);

    public bool CheckHomeEventEndTrigger() => false;

    public bool CheckHomeEventTrigger() => false;

    public bool CanDeleteSharedChest(string itemId) => false;

    public string GetRelatedTaskId(string itemId) => "";
}
