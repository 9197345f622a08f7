namespace Town;

/// <summary>The wishing pool.</summary>
public sealed class ModuleWishingPool : ModuleBase
{
    public const string EVENT_WISHING_COUNT_REWARD_UPDATE = nameof(EVENT_WISHING_COUNT_REWARD_UPDATE);

    /// <summary>The player owns enough to make a wish.</summary>
    public bool GetShowTips(string ruleId) => ZOZire.moduleTpl.GetWishingPoolRules(ruleId) is { } rule && rule.itemList.Sum(static item => ZOZire.moduleItem.GetItemCount(item)) >= rule.needItemNum;

    /// <summary>A reward for many wishes waits.</summary>
    [Unbuilt] public bool GetHaveScoreReward(string mapId, string itemId, string ruleId) => false;
}
