namespace Town;

/// <summary>The card of somebody in a ranking. It leads back there.</summary>
[Unbuilt]
public static class RankOtherInfoView
{
    /// <param name="rankType">Of the ranking from which he was tapped.</param>
    /// <param name="isActivity">That ranking opens again when the card closes.</param>
    public static void Show(string accountId, int rankType, string scheduleId, bool isActivity) => AccountOtherInfoView.Show(accountId);
}
