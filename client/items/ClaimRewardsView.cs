namespace Town;

/// <summary>Shows what the player was given.</summary>
public static class ClaimRewardsView
{
    public static void Show(List<Player.StructIDNum> items, bool show_mask = true, Action? callback = null, int type = QMConfig.MAPITEM_TYPE_ITEM) => callback?.Invoke();
}
