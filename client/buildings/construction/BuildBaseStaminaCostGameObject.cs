namespace Town;

/// <summary>Something on the map whose use costs stamina, or energy in the guild mine:
/// the first tap says how much, the second one pays.</summary>
public abstract class BuildBaseStaminaCostGameObject : BuildGameObject
{
    bool selected;

    /// <summary>The price of using it once, as in the table; empty when it is free.</summary>
    public string Cost => moduleTpl.GetMapBuildingParamTpl(GetConfigID())?.UseCost(moduleMap.IsGuildMineMap()) ?? "";

    protected override void OnStarted()
    {
        selected = false;
        GUIManager.Instance.HideLayout(LayoutType.BuildCostInfoView);
    }

    /// <summary>Whether it may be used now. The server charges for it with the request that follows.</summary>
    public bool CheckCost()
    {
        if (moduleOtherUser.Viewing || moduleTpl.GetMapBuildingParamTpl(GetConfigID()) is null) return true;
        int cost = Cost.ToInt();
        if (cost > 0 && !selected)
        {
            selected = true;
            BuildCostInfoView.Show(this);
            return false;
        }
        selected = false;
        GUIManager.Instance.HideLayout(LayoutType.BuildCostInfoView);
        if (moduleMap.IsGuildMineMap())
        {
            if (moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL) >= cost) return true;
            BuySpritualView.Show();
            return false;
        }
        if (moduleUser.GetStamina() >= cost) return true;
        GemChargeView.Show(GemChargeView.GemCostType.power);
        return false;
    }

    public void Unselect() => selected = false;
}
