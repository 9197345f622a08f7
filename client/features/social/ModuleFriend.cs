namespace Town;

/// <summary>Friends.</summary>
public sealed class ModuleFriend : ModuleBase
{
    public const string EVENT_REFRESH_NEWTAG = nameof(EVENT_REFRESH_NEWTAG), EVENT_REFRESH_CLOVER = nameof(EVENT_REFRESH_CLOVER);

    /// <summary>Somebody has thanked for a gift.</summary>
    public bool GetHaveThanksLetter() => false;

    /// <summary>So many want to be friends.</summary>
    public int GetNewApplyCount() => 0;

    /// <summary>A townsman has changed his home since the last visit.</summary>
    public bool GetNewNPCHomeMapVersion() => false;

    public void CreateGift() { }

    public void AccpetFriendsGift(string accountId, Vector3 worldPos) { }
}
