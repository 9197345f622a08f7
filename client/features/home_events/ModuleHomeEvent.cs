namespace Town;

/// <summary>Surprises in the player's town.</summary>
public sealed class ModuleHomeEvent : ModuleBase
{
    public bool HasSharedChestData(string itemId) => false;

    public Task<bool> DeleteSharedChestManual(string itemId) => Task.FromResult(false);

    public bool CheckHomeEventEndTrigger() => false;

    public bool CheckHomeEventTrigger() => false;

    public bool CanDeleteSharedChest(string itemId) => false;

    public string GetRelatedTaskId(string itemId) => "";
}
