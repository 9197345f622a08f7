/*
 * Runs the window in which the player picks an order, delivers it, throws it away or shortens the
 * wait for the next. UpdateOrderBoardInfo fills the notes and selects one; the callback given to
 * each note leads to OnSelectOrder, which shows either the customer and goods or the countdown.
 * The buttons act on Selected, which comes from the static OrderBoardItem.current_select. After a
 * delivery has begun, _isGiving holds back OrdersChanged, so callers with new data should go
 * through that method rather than call UpdateOrderBoardInfo directly.
 */
namespace Town;

/// <summary>The order board: notes from people who want something, and details of the selected one.</summary>
public partial class OrderBoardView : LayoutBase
{
    public const string ADVERT = QMConfig.AD_LOGIC_ORDER_REFRESH;
    const string NOT_YET = "order.not.back.tips";

    public Node btn_close;
    public OrderBoardItem[] order_items;

    /// <summary>Who asks, and for what.</summary>
    public Node obj_cost_root;
    public Picture tex_npc_icon;
    public Text lbl_npc_name;
    public List<Picture> tex_cost_item;
    public List<Text> lbl_cost_num;

    /// <summary>Fills up until the next delivery may begin.</summary>
    public Image btn_commit;
    public Image btn_delete;

    /// <summary>What a tap on it does: hand over what is there, or buy what isn't.</summary>
    public Text lbl_commit;

    /// <summary>The price of all that is missing, in gems.</summary>
    public Node obj_price;
    public Text lbl_price;

    /// <summary>Shown instead of obj_cost_root while the place waits for its next note.</summary>
    public Node obj_cooldown_root;
    public Text lbl_remain_time_left, lbl_remain_time_right, lbl_cost_gem;
    public Image btn_speed_ad;
    public Node btn_speed_ad_bg, btn_speed_up_order, obj_speed_up_order;

    public StuffTipsItem tips_item;
    public FavorabilityTipsItem favoTipsItem;

    /// <summary>What the customer says.</summary>
    public Text lbl_wish;

    /// <summary>The open board, also that of another map; null while none is open.</summary>
    public static OrderBoardView? instance { get => field.OrNull(); private set; }

    /// <summary>What the advert for the next order at this place is called.</summary>
    public static string AdvertOf(OrderBoardItemData order) => $"OrderBoard{order.OrderId}";

    /// <summary>
    /// Null while no note is selected. The selection is static and can outlast a window, which is
    /// why UpdateOrderBoardInfo checks that the note belongs to this one.
    /// </summary>
    protected static OrderBoardItemData? Selected => OrderBoardItem.current_select?.item_data;

    public override void OnShow()
    {
        instance = this;
        tips_item.Node.SetActive(false);
        moduleMap.isShowOrderBoard = true;
        moduleMap.isShowOrderBoardGuideArrow = false;
        btn_commit.OnTap(Commit);
        // The grey button behind it.
        btn_commit.Node.Parent!.OnTap(static () =>
            moduleView.ShowStaticTipsWithId("ui.insufficientingredients.title", Hindrance.LACKS_GOODS));
        btn_delete.OnTap(Delete);
        btn_speed_ad.OnTap(WatchAdvert);
        obj_speed_up_order.OnTap(Hurry);
        // A successful delivery leaves this flag set. Without the reset, a reopened board would
        // ignore new orders, and Leave from the earlier delivery could close it.
        _isGiving = false;
        UpdateOrderBoardInfo();
        // Where an order has just been filled, the button that hurries the next one for gems lies exactly where "Deliver" lay.
        if (Selected is { end_time: > 0 })
            order_items.FirstOrDefault(static cell => cell is { Node.ActiveSelf: true, item_data.end_time: 0 })?.SetSelected(true);
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, (_, args) =>
        {
            // The event can also come without arguments or for another advert; neither concerns
            // this window.
            if (args is [{ } advert, ..] && $"{advert}" == ADVERT) UpdateOrderBoardInfo();
        });
        // What the player owns decides the counts, the finish signs and the button, so a change in
        // the bag redraws them all.
        Listen(EventConfig.BAG_INFO_UPDATE, _ => OrdersChanged());
    }

    public override void OnHide()
    {
        // From here on OrderBoardDataManager finds no window and updates just the board on the
        // map.
        instance = null;
        moduleMap.isShowOrderBoard = false;
    }

    protected override void CloseByHand()
    {
        moduleMap.SetLastClickTime();
        Hide();
    }

    /// <summary>Updates the board, except after a delivery: that customer stays in view until the window closes.</summary>
    public void OrdersChanged()
    {
        if (!_isGiving) UpdateOrderBoardInfo();
    }

    public virtual void UpdateOrderBoardInfo()
    {
        // Notes are matched to orders by position in the list, not by OrderId. Cells without an
        // order are hidden.
        var orders = OrderBoardDataManager.Instance.GetOrderItemData();
        for (int i = 0; i < order_items.Length; i++)
        {
            var cell = order_items[i];
            var order = orders.ElementAtOrDefault(i);
            cell.Node.SetActive(order is not null);
            if (order is null) continue;
            cell.Node.Name = $"Item{i}";
            // The data manager creates new OrderBoardItemData objects with every list, so the
            // callback has to be renewed too; an old one would show outdated details.
            cell.SetData(order, () => OnSelectOrder(order));
        }
        // Keeps the player's choice as long as that note is visible and part of this window, and
        // falls back to the first note otherwise. Selecting again, even the same note, is meant to
        // bring the details in line with the new data.
        bool isHere = OrderBoardItem.current_select is { Node.ActiveSelf: true } last && order_items.Contains(last);
        if (orders.Count > 0) (isHere ? OrderBoardItem.current_select! : order_items[0]).SetSelected(true);
        btn_delete.Node.SetActive(moduleUser.GetLevel() >= RespCommon.OrderData.DELETE_LEVEL);
    }

    /// <summary>Shows one order.</summary>
    public virtual void OnSelectOrder(OrderBoardItemData order)
    {
        bool isOpen = order.end_time == 0;
        obj_cost_root.SetActive(isOpen);
        obj_cooldown_root.SetActive(!isOpen);
        // A waiting place has no customer or goods to show, so the rest of the method is left out.
        if (!isOpen)
        {
            ShowWait(order);
            return;
        }
        tex_npc_icon.SetTexture(); // the last customer's face must not stay until the new one is loaded
        tex_npc_icon.SetTexture(order.GetNPCIcon());
        lbl_npc_name.Value = order.GetNPCName();
        favoTipsItem.SetData($"{order.GetNPCId()}");
        lbl_wish.Value = WishOf(order);
        ShowGoods(order.GetCostItemIdsNums());
        ShowCommit(order, new Bill(order.GetCostItemIdsNums()).IsPayable);
    }

    protected void ShowCommit(OrderBoardItemData order, bool isPossible)
    {
        // Three outcomes: everything is there, and the button delivers; something is missing but
        // isPossible holds, and it offers to buy the rest at GemPrice; or neither, and btn_commit
        // disappears, leaving its grey parent to take the tap and explain.
        var bill = new Bill(order.GetCostItemIdsNums());
        bool isCovered = bill.IsCovered;
        btn_commit.Node.SetActive(isPossible);
        btn_commit.SetSpriteTo(isCovered ? "give" : "buy");
        lbl_commit.SetColorTo(isCovered ? "give" : isPossible ? "buy" : "never");
        lbl_commit.Value = UtilsFunc.I18n(isCovered ? "ui.order.deliver" : isPossible ? "ui.compose.rest" : "tips.product.1");
        obj_price.SetActive(isPossible && !isCovered);
        lbl_price.Value = $"{bill.GemPrice}";
    }

    /// <summary>
    /// The text belongs to the order's row, looked up by its place on the board. It is empty if no
    /// order is stored there or the order has no row id.
    /// </summary>
    protected virtual string WishOf(OrderBoardItemData order) =>
        moduleOrder.GetMapOrderData(order.OrderId)?.orderTplId is { Length: > 0 } row ? UtilsFunc.I18n($"order.text.{row}") : "";

    void ShowGoods(List<Player.StructIDNum> goods)
    {
        for (int i = 0; i < tex_cost_item.Count; i++)
        {
            var icon = tex_cost_item[i];
            var count = lbl_cost_num[i];
            // The parent holds icon and count together, so a cell that isn't needed disappears as
            // a whole. An order for two goods uses cells 0 and 1.
            count.Node.Parent!.SetActive(i < goods.Count);
            if (i >= goods.Count) continue;
            int id = goods[i].ItemId;
            int needed = goods[i].ItemNum;
            int owned = BagDataManager.Instance.GetItemCountById(id);
            icon.SetTexture(ItemConfig.GetRow(id)?.icon);
            count.Value = $"{owned}/{needed}";
            count.Color = SettingConfig.ColorOf(owned, needed);
            // The locals icon and id are declared inside the loop, so each handler keeps its own;
            // using i here instead would give all of them its final value. Holding the icon shows
            // the small tip, and letting go hides it.
            EventListener.Get(icon.Node).onPress = (_, isPressed) =>
            {
                tips_item.Node.SetActive(isPressed);
                tips_item.Node.Position = icon.Node.Position;
                if (isPressed) tips_item.SetData(id);
            };
            icon.Node.OnTap(() => ItemTipsView.Show($"{id}", icon.Node.Position));
        }
    }

    protected override void Update()
    {
        // The value is the elapsed share of COOL_DOWN_TIME: 4,000 ms after a delivery began it is
        // 0.4, and from 10,000 ms on it is 1 or more, which is also the limit that Commit checks.
        btn_commit.FillAmount = OrderBoardDataManager.Instance.GetDeliverCoolDown();
        if (btn_speed_ad_bg.ActiveSelf) btn_speed_ad.FillAmount = moduleAd.GetBarValue(ADVERT);
    }

    public override void UpdatePerSecond()
    {
        // The countdown needs this only while the selected place is waiting; an open order has an
        // end_time of 0.
        if (Selected is not { end_time: > 0 } order) return;
        ShowWait(order);
        // At zero the whole list is built anew. It returns through OrderBoardDataManager to
        // OrdersChanged, which redraws the notes and the details.
        if (order.GetRemainTime() == 0) moduleOrder.NotifyOrderBoardUpdate();
    }

    void ShowWait(OrderBoardItemData order)
    {
        // Advert and gems exclude each other: the gem button appears only if no advert can be
        // watched for this place. This is checked again every second, as an offer may come or go
        // during the wait.
        bool hasAdvert = moduleAd.CanWatch(ADVERT, AdvertOf(order));
        btn_speed_ad_bg.SetActive(hasAdvert);
        btn_speed_up_order.SetActive(!hasAdvert);
        // Minutes and Seconds are the parts of the time, not totals: 75 seconds give "01" and
        // "15".
        var left = TimeSpan.FromSeconds(order.GetRemainTime());
        lbl_remain_time_left.Value = $"{left.Minutes:D2}";
        lbl_remain_time_right.Value = $"{left.Seconds:D2}";
        lbl_cost_gem.Value = $"{order.GetSpeedupCostGem()}";
    }

    // ---- what can be done with an order

    void Commit()
    {
        // No selection and an unfinished cooldown get the same message. Otherwise the bill decides
        // whether and how to go on, and tells the callback through autoBuy if gems pay for what is
        // missing.
        if (Selected is not { } order || OrderBoardDataManager.Instance.GetDeliverCoolDown() < 1)
            moduleView.ShowStaticTipsWithId(NOT_YET, NOT_YET);
        else new Bill(order.GetCostItemIdsNums()).Pay(autoBuy =>
        {
            // Deliver runs up to its first wait and then returns here, so the cooldown starts with
            // the request and not with the reply. It also runs on if the delivery fails.
            Deliver(order, autoBuy).Forget();
            OrderBoardDataManager.Instance.last_deliver_time = TimeManager.Instance.GetServerTimeMS();
        }, "tips.product.1", "button.order.buy.1");
    }

    async Task Delete()
    {
        if (Selected is not { } order) return;
        SoundManager.Instance.PlayEffect("page");
        // The fall is played at once, without waiting for the server. The note itself stays in
        // place, and its content changes when the new list arrives.
        LetFall(OrderBoardItem.current_select!.Node);
        // The advert is tied to the place and not to the order thrown away, so CanWatch finds it
        // under the same name once the place is waiting.
        if (await moduleOrder.MapOrderDelete(order.OrderId)) moduleAd.TryTriggerAd(ADVERT, AdvertOf(order));
    }

    void LetFall(Node slip)
    {
        const float FALLS = 0.6f, FAR = 620, TURNS = -35;
        // A copy falls because the note is a fixed cell of order_items and will be filled again.
        var paper = slip.Copy(Node);
        paper.Position = slip.Position;
        // Subtracting (-60, 620, 0) moves the paper by 60 in positive x and by 620 down in y.
        paper.LocalMove(paper.LocalPosition - new Vector3(-60, FAR, 0), FALLS).SetEase(Ease.InQuad);
        paper.LocalRotate(new(0, 0, TURNS), FALLS).SetEase(Ease.InQuad);
        var whole = paper.GetOrAdd<AlphaGroup>();
        // The falling paper must not catch taps meant for the notes beneath it.
        whole.Hits = false;
        whole.Fade(0, FALLS).SetEase(Ease.InExpo).OnEnd(paper.Destroy);
    }

    static void WatchAdvert()
    {
        if (Selected is not { } order) return;
        // The offer can have run out since the button was drawn, so it is checked again. The
        // reward callback keeps the order from the moment of the tap, even if another note is
        // selected by the time the advert ends.
        if (moduleAd.CanWatch(ADVERT, AdvertOf(order)))
            moduleAd.WatchAd(ADVERT, () => moduleAd.FinishWatchAdvertisement(ADVERT, "", "", "", "", order.OrderId, "").Forget());
        else moduleView.ShowStaticTipsWithId("ui.expired.tips");
    }

    void Hurry()
    {
        // Price and remaining time are read at the tap, and the confirmation acts on this order
        // whatever is selected later.
        if (Selected is { } order)
            CostGemConfirmView.ShowHurry(order.GetSpeedupCostGem(), order.GetRemainTime(), () => Call(order.OrderId).Forget());
    }

    async Task Call(int orderId)
    {
        if (await moduleOrder.MapOrderRefresh(orderId))
            QuickTaps.IgnoreTapsBelow(obj_speed_up_order); // the button that hands over the goods comes under the finger
    }
}
