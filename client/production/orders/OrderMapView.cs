namespace Town;

/// <summary>The orders of another map: the same board, but without waiting times, and no order can be thrown away.</summary>
public sealed class OrderMapView : OrderBoardView
{
    public override void OnShow()
    {
        base.OnShow();
        moduleMap.isShowOrderBoard = false;
        btn_commit.OnTap(Commit);
    }

    protected override void CloseByHand() => Hide();

    protected override void Update() { }

    public override void UpdateOrderBoardInfo()
    {
        if (OrderBoardDataManager.Instance.GetOrderItemData() is [])
        {
            Hide(); // that was the last one
            return;
        }
        base.UpdateOrderBoardInfo();
        btn_delete.Node.SetActive(false);
        obj_speed_up_order.SetActive(false);
    }

    public override void OnSelectOrder(OrderBoardItemData order)
    {
        base.OnSelectOrder(order);
        favoTipsItem.Node.SetActive(false);
        ShowCommit(order, order.IsFinish() || CanGet(order));
    }

    protected override string WishOf(OrderBoardItemData order) => UtilsFunc.I18n($"order.text.{order.OrderId}");

    /// <summary>Whether gems can buy what is missing. They can't if the player has no workshop for it.</summary>
    static bool CanGet(OrderBoardItemData order) =>
        new Bill(order.GetCostItemIdsNums()).IsPayable
        && order.GetCostItemIdsNums().TrueForAll(static need =>
            moduleTpl.mapBuildings.Any(row => row.composeItemIds.Contains($"{need.ItemId}") && IsUsable(row)));

    static bool IsUsable(TplMapBuilding building) =>
        BuildingTypes.Of(building.logic) is not ((int)BuildType.Compose or (int)BuildType.Melt or (int)BuildType.Composesingle)
        || moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), building.id);

    static void Commit()
    {
        if (Selected is { } order)
            new Bill(order.GetCostItemIdsNums()).Pay(autoBuy => Deliver(order, autoBuy).Forget(), "tips.product.1", "button.order.buy.1");
    }

    static async Task Deliver(OrderBoardItemData order, bool autoBuy)
    {
        GUIManager.Instance.HideLayout(LayoutType.OrderMapView);
        SoundManager.Instance.PlayEffect("general_confirm");
        await moduleOrder.SubmitOrderMap($"{order.OrderId}", autoBuy);
    }
}

/// <summary>An order of another map. If a present comes with it, its picture is shown.</summary>
public sealed class OrderMapItem : OrderBoardItem
{
    public Picture img_icon_special;

    public override void SetData(OrderBoardItemData data, Action onSelect)
    {
        base.SetData(data, onSelect);
        if (data.IsItemReward() && moduleTpl.GetItemTpl(data.GetRewardId()) is { } item) img_icon_special.SetTexture(item.icon);
    }
}
