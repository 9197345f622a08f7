/*
 * Shows the merchant ship of the town on the screen and lets the player load it, call it in early
 * or send it off. Show asks the server for a ship that isn't known yet, or collects rewards left
 * at the dock, and opens the window only when neither is needed. SetData keeps the ship it is
 * given and hands each row to a ShipTargetUIItem; Refresh then runs in every frame and derives the
 * clock, the panels and the price from it. Requests go through ModuleOrder, and their results come
 * back as the events that OnShow listens to. Cells reach the small panels through the static s_
 * methods.
 */
namespace Town;

/// <summary>The merchant ship: what it waits for while it is here, and when it comes while it is away.
/// Also that of a friend, whom the player can help.</summary>
public sealed partial class MerchantShipView : LayoutBase
{
    public Node mask, btn_close;
    public List<ShipTargetUIItem> targetUIItems;
    public Text lbl_desc_status, lbl_remain_time_hour, lbl_remain_time_minute, lbl_remain_time_sec;

    /// <summary>The panels for a ship that is away, and for one that is here.</summary>
    public Node ShipNextInfo, ShipCurInfo;

    /// <summary>Whose ship it is, when the player is a guest.</summary>
    public Node ShipHostInfo;
    public Image img_host;
    public Text lbl_host;

    public List<Picture> tex_deal_ids;
    public Node btn_speed_up;
    public Text lbl_cost_gem;

    /// <summary>One is lit for each full row.</summary>
    public List<Node> spr_mark;

    public List<Picture> tex_rewards;
    public List<Text> lbl_reward_nums;

    /// <summary>Sends the ship off.</summary>
    public Node btn_deal;
    public ShipDealInfoItem deal_info_item;
    public ShipOtherDealInfoItem deal_other_info_item;
    public ShipDealInfoItemDesc tips_item;
    public RewardFlyAnimationPart animationPart;

    /// <summary>Holds the rewards that are flying.</summary>
    public Node pool_reward;

    public Text lbl_item_num_status;
    public Picture tex_cd_item;
    public Node btn_use_item;

    /// <summary>
    /// The ship last given to SetData. It is null before that and again after OnHide, and then
    /// Refresh and OnSendMerchentShip do nothing.
    /// </summary>
    Player.OrderShipInfo? _ship_info;
    /// <summary>
    /// Whether the ship was here when SetData last ran. The clock doesn't change it, so a
    /// difference from Now &gt;= StartTime shows that the ship has come or gone since.
    /// </summary>
    bool is_start;

    /// <summary>The item that brings the ship in at once, how many it takes, and how many the player has.</summary>
    string _itemId = "";
    int _request_num, _current_num;

    IEnumerable<ShipDealUIItem> Places => targetUIItems.SelectMany(static row => row.dealUIItems);

    static bool Viewing => moduleOtherUser.Viewing;

    /// <summary>How many goods there are in a row. Six are three rows of two.</summary>
    public static int RowLength(Player.OrderShipInfo ship) => ship.OrderLists.Count == 6 ? 2 : 3;

    /// <summary>Opens the window, or collects what the captain has left.</summary>
    public static void Show()
    {
        if (OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo() is not { } ship) moduleOrder.ShipOrderInit().Forget();
        else if (ship.LastRewardIds.Count > 0) moduleOrder.ShipOrderGetReward().Forget();
        else if (moduleOrder.orderShipOpened)
            Open<MerchantShipView>(static view =>
            {
                if (OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo() is { } now) view.SetData(now, updateInfo: false);
                // Cells hold back their dropping crates while this is true, so only updates after
                // this first filling are animated.
                moduleOrder.fristOpenMerchant = false;
            });
    }

    public override void OnShow()
    {
        // Must come first, since it sets the _itemId that the next line looks up.
        UpdateSpeedUpInfo();
        if (moduleTpl.GetItemTpl(_itemId) is { icon.Length: 2 } item) tex_cd_item.SetTexture(item.icon);
        btn_deal.OnTap(OnSendMerchentShip);
        // Cost and remaining time are worked out at the tap, not when the window opens, because
        // both change while the ship is on its way.
        btn_speed_up.OnTap(static () => CostGemConfirmView.ShowHurry(OrderMerchantShipDataManager.Instance.GetShipSpeedCost(),
            TimeManager.Instance.GetRemainTime(moduleOrder.AsPlayerOrderShipInfo()?.StartTime ?? 0),
            static () => moduleOrder.ShipOrderOpen(useItem: false).Forget()));
        btn_use_item.OnTap(() =>
        {
            if (_current_num >= _request_num) moduleOrder.ShipOrderOpen(useItem: true).Forget();
            else moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING, CommonTexts.SOMETHING_MISSING);
        });
        Listen(EventConfig.SHIP_INFO_UPDATE, () =>
        {
            if (OrderMerchantShipDataManager.Instance.GetCurMerchantShipInfo() is not { } ship) return;
            // When the ship has come or gone, the window closes, so that the player sees the harbour.
            if (_ship_info is not null && is_start != (Now >= ship.StartTime)) Expire();
            else SetData(ship, updateInfo: true);
        });
        Listen(EventConfig.BAG_INFO_UPDATE, () =>
        {
            UpdateSpeedUpInfo();
            foreach (var place in Places) place.ShowWhetherThere(); // missing goods may have come in
        });
        // ShipOrderSubmit sends the goods as they were before the delivery, as the ship's own
        // entry may already be down to 0. If it found no such place, the null fails the pattern,
        // and there is neither sound nor pay.
        Listen(moduleOrder, ModuleOrder.MERCHANTSHIP_ORDER_REWARD_ANI, (_, args) =>
        {
            if (args is not [int index, Player.StructIDNum deal]) return;
            SoundManager.Instance.PlayEffect("crate");
            foreach (var place in Places) place.PlaySubminRewardtAni(index, deal);
        });
        foreach (var panel in (Component[])[deal_info_item, deal_other_info_item, tips_item]) panel.Node.SetActive(false);
    }

    public override void OnHide()
    {
        // Copied to an array first, so that destroying a flight can't disturb the list being
        // walked.
        foreach (var flight in pool_reward.Children.ToArray()) flight.Destroy();
        _ship_info = null;
    }

    public void UpdateSpeedUpInfo()
    {
        _itemId = Settings.SpeedShipOrderItemId;
        _request_num = Settings.SpeedShipOrderItemNum;
        _current_num = BagDataManager.Instance.GetItemCountById(_itemId.ToInt());
        lbl_item_num_status.Value = UtilsFunc.OutOf(_current_num, _request_num);
    }

    /// <param name="updateInfo">Whether places that have just been filled are animated.</param>
    public void SetData(Player.OrderShipInfo shipInfo, bool updateInfo)
    {
        // Compared before _ship_info is replaced. The bell rings only when a whole row has been
        // completed: with nine places, filling the third of a row whose other two are at 0 raises
        // the count from 0 to 1, while filling the second leaves it at 0.
        if (updateInfo && _ship_info is { } before && FullRows(shipInfo) > FullRows(before)) SoundManager.Instance.PlayEffect("ferry_bell");
        _ship_info = shipInfo;
        is_start = Now >= shipInfo.StartTime;
        lbl_desc_status.Value = UtilsFunc.I18n(is_start ? "ui.departuretime.next" : "ui.arrivaltime.next");
        int width = RowLength(shipInfo);
        var helps = Viewing ? moduleOtherUser.GetOrderShipExtend() : moduleOrder.GetOrderShipExtend();
        for (int row = 0; row < targetUIItems.Count; row++)
        {
            targetUIItems[row].Node.SetActive(is_start);
            // The flat list is cut into rows. With six goods the width is 2, so row 2 skips 4 and
            // takes places 4 and 5. A row without an entry in helps gets null.
            if (is_start)
                targetUIItems[row].SetData([.. shipInfo.OrderLists.Skip(row * width).Take(width)], row, animationPart, pool_reward,
                    helps.ElementAtOrDefault(row), updateInfo);
        }
        if (moduleOtherUser is { account: { } host } visit)
        {
            img_host.SetFace(host.icon);
            lbl_host.Value = UtilsFunc.I18n(visit.GetTrainNeedHelp() ? "ui.visit.ferry.ask" : "ui.visit.ferry.full");
        }
        // Needs _ship_info and is_start from above. Calling it here spares the player a frame with
        // the old panels and time.
        Refresh();
        // A full ship offers its departure by itself. The check for an empty list is needed
        // because TrueForAll is true for one.
        if (isShow && is_start && shipInfo.OrderLists is not [] && shipInfo.OrderLists.TrueForAll(static place => place.ItemNum == 0))
            OnSendMerchentShip();
    }

    protected override void Update() => Refresh();

    /// <summary>
    /// StartTime is the arrival of a ship that is away, and also the point from which the stay of
    /// one that is here is counted.
    /// </summary>
    void Refresh()
    {
        if (_ship_info is not { } ship) return;
        int now = Now, leaves = ship.StartTime + moduleOrder.orderShipOpenTotalTime;
        // Either the stay is over, or a ship that was away at the last SetData has arrived in the
        // meantime.
        if (now >= leaves || (!is_start && now >= ship.StartTime)) Expire();
        ShipCurInfo.SetActive(is_start && !Viewing);
        ShipNextInfo.SetActive(!is_start && !Viewing);
        ShipHostInfo.SetActive(Viewing);
        // Counts to the departure or to the arrival, and never below zero. If StartTime is 1000
        // and the stay 600 seconds, a ship that is here at 1300 has 300 seconds left, shown as 00,
        // 05 and 00.
        var left = TimeSpan.FromSeconds(Math.Max(0, (is_start ? leaves : ship.StartTime) - now));
        lbl_remain_time_hour.Value = $"{left.Hours:D2}";
        lbl_remain_time_minute.Value = $"{left.Minutes:D2}";
        lbl_remain_time_sec.Value = $"{left.Seconds:D2}";
        if (is_start) ShowRows(ship);
        else ShowNext(ship);
    }

    /// <summary>
    /// A place is filled once its ItemNum is 0. An empty list gives no chunks and so 0 full rows.
    /// </summary>
    static int FullRows(Player.OrderShipInfo ship) =>
        ship.OrderLists.Chunk(RowLength(ship)).Count(static row => Array.TrueForAll(row, static place => place.ItemNum == 0));

    void ShowRows(Player.OrderShipInfo ship)
    {
        int full = FullRows(ship);
        // The marks count full rows and don't point at them: if only the last row is full, the
        // first mark is lit.
        for (int i = 0; i < spr_mark.Count; i++) spr_mark[i].SetActive(i < full);
        ShowItems(tex_rewards, ship.RewardIds);
        for (int i = 0; i < lbl_reward_nums.Count; i++)
            lbl_reward_nums[i].Value = i < ship.RewardIds.Count ? $"{ship.RewardIds[i].ItemNum}" : "";
    }

    void ShowNext(Player.OrderShipInfo ship)
    {
        // Read again in every frame, because the price depends on the seconds left until
        // StartTime. Below it, only the goods of the first row are shown as a preview.
        lbl_cost_gem.Value = $"{OrderMerchantShipDataManager.Instance.GetShipSpeedCost()}";
        ShowItems(tex_deal_ids, [.. ship.OrderLists.Take(RowLength(ship))]);
    }

    /// <summary>Shows each item in its slot, and hides the slots without one.</summary>
    static void ShowItems(List<Picture> pictures, List<Player.StructIDNum> items)
    {
        for (int i = 0; i < pictures.Count; i++)
        {
            var picture = pictures[i];
            picture.Node.Parent!.SetActive(i < items.Count);
            // The node's name remembers which item the picture shows, so texture and tips are set
            // only for a new item. Renaming these nodes elsewhere would break that.
            if (i >= items.Count || picture.Node.Name == $"{items[i].ItemId}") continue;
            picture.Node.Name = $"{items[i].ItemId}"; // asked in every frame, set only when it changes
            picture.SetTexture(new BagItemData(items[i].ItemId).icon);
            moduleView.BindTipsForItem(picture.Node, $"{items[i].ItemId}");
        }
    }

    /// <summary>
    /// Reached by the button, and from SetData when everything is filled. A full ship gets a dialog
    /// with a single button; otherwise the player is warned, with another text if a helper is still
    /// waiting for thanks. Guests can't send a ship off.
    /// </summary>
    public void OnSendMerchentShip()
    {
        if (Viewing || _ship_info is not { } ship) return;
        bool isFull = ship.OrderLists is not [] && ship.OrderLists.TrueForAll(static place => place.ItemNum == 0);
        if (isFull)
            ConfirmView.Show(UtilsFunc.I18n("ui.congratulations"), UtilsFunc.I18n("ui.full.merchant"), funcOK: SendOff, oneBtn: true,
                btnOK: UtilsFunc.I18n("ui.sail.tips"));
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"),
                UtilsFunc.I18n(moduleOrder.GetIsSendThanksLetter() ? "ui.nextmerchant.2" : "ui.nextmerchant.1"), funcOK: SendOff);

        void SendOff()
        {
            // The window closes without waiting for the answer; ShipOrderDone plays the departure
            // only if the server agrees.
            moduleOrder.ShipOrderDone().Forget();
            Hide();
        }
    }

    // ---- the panels that open at a place

    static MerchantShipView? Current => moduleView.GetLayout(LayoutType.MerchantShipView) as MerchantShipView;

    /// <summary>
    /// Cells hold no reference to the window, so they come through here. Without a window of this
    /// type the call does nothing.
    /// </summary>
    public static void s_ShowDealInfo(Node parent, Player.StructIDNum deal, int index, int help, bool isTop) =>
        Current?.deal_info_item.SetData(parent, deal, index, help, isTop);

    public static void s_ShowOtherDealInfo(Node parent, Player.StructIDNum deal, int index, bool isTop) =>
        Current?.deal_other_info_item.SetData(parent, deal, index, isTop);

    public static void s_ShowStuffTipsItem(Node parent, int itemId, int index, bool isTop) =>
        Current?.tips_item.SetData(parent, itemId, index, isTop);

    public static void s_HideStuffTipsItem() => Current?.tips_item.Node.SetActive(false);
}
