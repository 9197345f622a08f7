namespace Town;

/// <summary>Shows what the player was given.</summary>
public static class ClaimRewardsView
{
    public static void Show(List<Player.StructIDNum> items, int show_mask, Action? callback, int type) => callback?.Invoke();
}
