namespace Town;

/// <summary>What the player gets for coming back every day.</summary>
public sealed partial class LoginRewardDataManager
{
    public static LoginRewardDataManager Instance { get; } = new();

    public bool CheckPopupLoginReward() => false;
}
