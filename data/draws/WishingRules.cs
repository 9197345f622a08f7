namespace Town;

/// <summary>What a wishing pool gives for what was thrown in: the window shows it, the server hands it over.</summary>
public static class WishingRules
{
    /// <param name="items">How many of each item were thrown in.</param>
    /// <param name="bonuses">The bonuses of this pool in their order. The first one whose items are there in exactly
    /// these numbers counts.</param>
    /// <param name="steps">The reward for each number of points: the highest number reached counts.</param>
    /// <returns>The id of the reward; empty if there is none.</returns>
    public static string GiftFor(TplWishingPoolRules rule, IReadOnlyDictionary<string, int> items,
        IEnumerable<TplWishingPoolBonusReward> bonuses, TplNumber? steps)
    {
        if (items.Count == 0) return "";
        if (bonuses.FirstOrDefault(bonus => bonus.itemIdList.Zip(bonus.itemNumList)
                .All(need => items.GetValueOrDefault(need.First) == need.Second)) is { rewardItemId: not "" } together)
            return together.rewardItemId;
        if (steps is not { keyList.Length: > 0 }) return "";
        int points = rule.itemList.Zip(rule.itemPointsList, (item, worth) => items.GetValueOrDefault(item) * worth).Sum();
        return $"{steps.valList[Math.Max(0, Array.FindLastIndex(steps.keyList, step => step.ToInt() <= points))]}";
    }
}
