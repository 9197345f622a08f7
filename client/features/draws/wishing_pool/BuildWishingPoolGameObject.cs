/*
 * Shows at most one of two bubbles over the well, the chest before the wish. RefreshTips works out
 * both anew on each call: from Init, after a model change, and when the bag, the wishes or the
 * chests change. A tap on a bubble goes to CheckClick, and OnClick opens the window.
 */
namespace Town;

/// <summary>A wishing well on the map. Its bubble says that a chest for many wishes waits, or that there is enough for a wish.</summary>
[ForBuildings(BuildType.Wishingpool)]
public sealed class BuildWishingPoolGameObject : BuildGameObject
{
    readonly PooledHud _wish = new("hud_wishingpool_tips"), _reward = new("hud_wishingpool_reward_tips");

    string RuleId => moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.ruleId ?? "";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        // Leaves before the place is stored, since a visit would otherwise overwrite the player's
        // own well with a foreign one. Nothing is listened to either.
        if (moduleOtherUser.Viewing) return;
        MapManager.Instance.SetWishingpoolInfo();
        Listen(EventConfig.BAG_INFO_UPDATE, () => RefreshTips(false));
        Listen(moduleWishingPool, ModuleWishingPool.EVENT_WISHING_COUNT_REWARD_UPDATE, () => RefreshTips(false));
        Listen(moduleWishingPool, ModuleWishingPool.EVENT_WISHING_UPDATE, () => RefreshTips(false));
        RefreshTips(false);
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        // While any of these conditions fails, both bubbles are hidden.
        bool isFree = m_data.IsFinished && !IsEditing(editEnd) && !m_data.IsInFog() && !moduleOtherUser.Viewing;
        bool hasReward = isFree && moduleWishingPool.GetHaveScoreReward(moduleMap.curMapId, $"{GetID()}", RuleId);
        Show(_reward, hasReward);
        Show(_wish, isFree && !hasReward && moduleWishingPool.GetShowTips(RuleId));
    }

    void Show(PooledHud bubble, bool isShown)
    {
        if (isShown) bubble.Show(this, piece => piece.OnTap(CheckClick));
        else bubble.Hide();
    }

    public override void OnClick()
    {
        // Without a rule the tap does nothing.
        if (moduleTpl.GetWishingPoolRules(RuleId) is { } rule)
            WishingPoolView.Show(rule.id, $"{GetID()}", rule.assetName, moduleMap.curMapId);
    }
}
