namespace Town;

/// <summary>Friends.</summary>
public sealed class ModuleFriend : ModuleBase
{
    public const string EVENT_REFRESH_NEWTAG = nameof(EVENT_REFRESH_NEWTAG), EVENT_REFRESH_CLOVER = nameof(EVENT_REFRESH_CLOVER), EVENT_FRIENDINFO_UPDATE = nameof(EVENT_FRIENDINFO_UPDATE);

    /// <summary>Asks the server for all friends.</summary>
    [Unbuilt] public Task<bool> GetFriendData() => Task.FromResult(false);

    /// <param name="type">2: friends, with the one whom everybody has in front. 5: the other members of the guild.</param>
    [Unbuilt] public List<FriendData> GetFriendDateByType(int type) => [];

    [Unbuilt] public bool GethasFriendById(string accountId) => false;

    [Unbuilt] public FriendData? GetFriendDataById(string accountId) => null;

    [Unbuilt] public bool IsAnyFriendInGuild(string guildId) => false;

    /// <summary>Somebody has thanked for a gift.</summary>
    [Unbuilt] public bool GetHaveThanksLetter() => false;

    /// <summary>So many want to be friends.</summary>
    [Unbuilt] public int GetNewApplyCount() => 0;

    /// <summary>A townsman has changed his home since the last visit.</summary>
    [Unbuilt] public bool GetNewNPCHomeMapVersion() => false;

    [Unbuilt] public void CreateGift() { }

    [Unbuilt] public void AccpetFriendsGift(string accountId, Vector3 worldPos) { }

    /// <summary>Thanks somebody who has filled a place of the merchant ship.</summary>
    public async Task SendThanksLetterToFriend(int index, string name)
    {
        if (!await ZOZire.moduleNet.SendOnceAsync(new { op = "sendThanksLetter", index })) return;
        EventManager.Instance.PostEvent(EventConfig.EVENT_SHIP_TIPS_UPDATE);
        ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n("ui.friend.send.thanks", name));
    }

    [Unbuilt] public int GetFriendCount() => 0;
}
