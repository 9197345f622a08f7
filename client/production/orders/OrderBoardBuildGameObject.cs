/*
 * Puts the orders of the current map onto the board's model and makes the board tappable.
 * OnModelChanged collects the slots from the new model, and UpdateOrderSlots hands each one the
 * order at its slot_index. That refresh runs when OrderBoardDataManager takes over a new list and
 * again every second, so changes in the bag show up as well. The advert bubble follows events of
 * moduleAd separately. Init registers the board in the static instance, through which the data
 * manager reaches it, and Clear takes it out again.
 */
namespace Town;

/// <summary>The order board on the map. It shows its notes, and which of them the player can fill.</summary>
[ForBuildings(BuildType.Orderboard)]
public sealed class OrderBoardBuildGameObject : BuildGameObject
{
    readonly PooledHud hud_ad = new("hud_ad");

    OrderBoardSlot[] slots = [];

    /// <summary>The board of the map on the screen; null for none.</summary>
    public static OrderBoardBuildGameObject? instance { get => field.OrNull(); private set; }

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        instance = this;
        if (moduleOtherUser.Viewing) return;
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, EventAdUpdate);
        TryInitAdHud();
    }

    public override void Clear()
    {
        base.Clear();
        // Another board may have registered itself before this one is cleared, and its entry must
        // stay.
        if (instance == this) instance = null;
        slots = [];
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        slots = [.. current_child_obj.OrNull()?.All<OrderBoardSlot>(inactiveToo: true) ?? []];
        UpdateOrderSlots();
    }

    public void UpdateOrderSlots()
    {
        var orders = OrderBoardDataManager.Instance.GetOrderItemData();
        bool hasChanged = false;
        // The compound |= evaluates Show for every slot, even after one has reported a change; a
        // short-circuiting || would leave the remaining slots outdated. A slot without an order
        // gets null and hides its pieces.
        foreach (var slot in slots)
            if (slot.Exists()) hasChanged |= slot.Show(orders.ElementAtOrDefault(slot.slot_index));
        if (hasChanged) SetRenderSortingOrder(render_order); // what was hidden has no drawing order yet
    }

    public override void UpdatePerSecond()
    {
        if (moduleOtherUser.Viewing) return;
        RefreshTips(false);
        UpdateOrderSlots();
        if (!moduleMap.IsOrderBoardForgotten || StoryDataManager.Instance.IsCurrentStoryPlaying() || GuideArrow.IsLeading) return;
        if (MapCameraController.instance.InputStatus != MapInputStatus.Normal) return; // the player is placing something
        if (!OrderBoardDataManager.Instance.GetOrderItemData().Exists(static order => order.end_time == 0)) return; // nothing to point at
        moduleMap.isShowOrderBoardGuideArrow = true;
        GuideArrow.Show(this, needOffset: false, needMove: false, needHide: false);
    }

    public override void OnClick()
    {
        moduleMap.SetLastClickTime();
        // On the home map the board opens even without orders. Elsewhere an empty list gives just
        // a message, and otherwise the map's row may name its own window, with "OrderMapView" as
        // the fallback.
        if (moduleMap.IsHomeMap()) GUIManager.Instance.ShowLayout(LayoutType.OrderBoardView);
        else if (OrderBoardDataManager.Instance.GetOrderItemData() is [])
            Tell(UtilsFunc.I18n("ui.order.finished"), "build_click_tips_" + GetID());
        else
            GUIManager.Instance.ShowLayout(LayoutType.OrderMapView, null,
                moduleTpl.GetMapTpl(moduleMap.curMapId) is { orderMapView: not "" } own ? own.orderMapView : "OrderMapView");
    }

    /// <summary>Does nothing: the board can't be moved.</summary>
    public override void OnEdit() { }

    // ---- the advert that brings new orders

    void EventAdUpdate(string name, object?[] args)
    {
        if (args.Length == 0) hud_ad.Hide();
        else if ($"{args[0]}" == OrderBoardView.ADVERT) TryInitAdHud();
    }

    public void TryInitAdHud()
    {
        if (!moduleMap.IsHomeMap()) return;
        // The second parameter of the advert names its place. OrderBoardView.AdvertOf builds such
        // names, for example "OrderBoard3", so this accepts an advert for any place on the board.
        bool isLive = moduleAd.IsShowingAdBtn(OrderBoardView.ADVERT)
            && moduleAd.GetShowingAdParam(OrderBoardView.ADVERT) is [_, var place, ..]
            && place.Contains("OrderBoard", StringComparison.Ordinal);
        if (isLive) hud_ad.Show(this, bubble =>
            {
                bubble.Get<HudAd>()?.Refresh(HudAd.ShowType.OrderRefresh);
                bubble.OnTap(OnClick);
            });
        else hud_ad.Hide();
    }

    public override void RefreshTips(bool editEnd, params object?[] objs) =>
        hud_ad.Piece?.SetActive(!IsEditing(editEnd) && !moduleOtherUser.Viewing && m_data.IsFinished);
}
