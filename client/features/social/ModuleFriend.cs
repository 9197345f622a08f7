namespace Town;

/// <summary>Friends.</summary>
public sealed class ModuleFriend : ModuleBase
{
    public void CreateGift() { }

    public void AccpetFriendsGift(string accountId, Vector3 worldPos) { }
}
