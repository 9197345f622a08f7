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

    // Chests that the player and others in the guild share.

    public static int COMMON_SHARED_CHEST_RECEIVE_LIMIT => ModuleTemplate.GetConfigValue("account.CommonSharedChestReceiveLimit", 3);

    public static int ACTIVITY_SHARED_CHEST_RECEIVE_LIMIT => ModuleTemplate.GetConfigValue("account.ActivitySharedChestReceiveLimit", 3);

    [Unbuilt] public Task<bool> GetSharedChestDataByGuild() => Task.FromResult(true);

    /// <summary>Chests of others that nobody has told of yet.</summary>
    [Unbuilt] public List<RespHomeEvent.SharedChest> GetHiddenSharedChestList(List<string> existList) => [];

    [Unbuilt] public Task DeleteAllSharedChest() => Task.CompletedTask;

    [Unbuilt] public Task TryCacheGuildMemberSharedChest(string playerId, string chestId) => Task.CompletedTask;

    [Unbuilt] public bool IsSharedChestClaimed(string chestId) => false;

    /// <summary>What is known of it is on its way.</summary>
    [Unbuilt] public bool IsWaitingForChestData(string playerId, string gId) => false;

    /// <summary>One of the player's own.</summary>
    [Unbuilt] public RespHomeEvent.SharedChest? GetSharedChestDataByChestId(string chestId) => null;

    [Unbuilt] public RespHomeEvent.SharedChest? GetSharedChestMemberDataByChestId(string owner, string chestId) => null;

    /// <summary>The chest that somebody tells of.</summary>
    public RespHomeEvent.SharedChest? FindSharedChest(RespCommon.GuildChatDataSharedChest shared) =>
        shared.playerId == ZOZire.moduleUser.userId ? GetSharedChestDataByChestId(shared.chestId) : GetSharedChestMemberDataByChestId(shared.playerId, shared.chestId);
}
