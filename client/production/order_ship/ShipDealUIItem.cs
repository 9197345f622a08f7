/*
 * Draws one place of the ship and decides what a tap or a long press on it does. SetData compares
 * the new goods with those it held before, lets a crate drop if the place has just been filled,
 * and then shows it as done or, through ShowGoods, as open. ShowWhetherThere recolours the number
 * when the bag changes, and PlaySubminRewardtAni answers the window's call after a delivery.
 */
namespace Town;

/// <summary>A place of the merchant ship: what it waits for, that it is filled, or who has helped.</summary>
public sealed class ShipDealUIItem : Component
{
    const float HIGH = 140, REST = 62, SPREAD = 0.2f, STAYS = 0.5f;
    const string GREEN = "11EE00";

    public Node obj_done, obj_todo;
    public Picture tex_icon;
    public Text lbl_num;

    /// <summary>The mark of a filled place, and the frames of filled and open places, each without and with a call for help.</summary>
    public Node obj_done_tag, image_done, image_done_help, image_todo, image_todo_help;

    /// <summary>The face of the friend who has helped. It pulses until they have been thanked.</summary>
    public Picture account_icon;
    public Node thanks_letter_nosent, thanks_letter_sended;

    /// <summary>
    /// The goods from the last SetData, with ItemNum 0 once filled. The next SetData needs them to
    /// tell a new delivery from an old one.
    /// </summary>
    Player.StructIDNum? _deal_info;
    int _cur_index;
    RewardFlyAnimationPart _animationPart;
    Node _pool_reward;

    public async Task SetData(Player.StructIDNum deal, int row, int index, int column, RewardFlyAnimationPart animationPart,
        Node pool_reward, RespCommon.OrderShipExtend? help, bool updateInfo)
    {
        // wasFilled has to be read before _deal_info is overwritten below. Without a call for help
        // in this row, help is null and isHelpHere is false.
        bool isHelpHere = help?.idx == column, isFilled = deal.ItemNum == 0, wasFilled = _deal_info is { ItemNum: 0 };
        // On the player's own ship a helped place can still have an ItemNum above 0. It looks done
        // all the same, and a tap then sends the thanks.
        bool hasHelper = isHelpHere && help!.accountId != "", isVisit = moduleOtherUser.Viewing, looksDone = isFilled || hasHelper;
        _deal_info = deal;
        _cur_index = index;
        _animationPart = animationPart;
        _pool_reward = pool_reward;
        StopWaiting(); // what has just dropped in is drawn anew
        Node.OnTap((Action?)null);
        if (looksDone) EventListener.Get(Node).StopTelling();

        // Going from 4 to 0 drops a crate; a second update at 0 doesn't, as wasFilled is then
        // true. A place whose helper has been thanked is left out. For a guest, the help itself
        // counts as the delivery.
        bool drops = isFilled ? !wasFilled && !(isHelpHere && help!.isSend == 1) : hasHelper && isVisit;
        if (drops && updateInfo && !moduleOrder.fristOpenMerchant)
        {
            Crates.DropIn(tex_icon, HIGH, REST);
            // The swap to the done look waits for the crate. The old tap is already gone by now,
            // so the place can't be loaded again meanwhile.
            await Here(Delay(Crates.DROPS));
        }
        obj_done.SetActive(looksDone);
        obj_todo.SetActive(!looksDone);
        foreach (var (frame, isSeen) in ((Node, bool)[])[(image_done, !isHelpHere), (image_done_help, isHelpHere),
                (image_todo, !isHelpHere), (image_todo_help, isHelpHere), (obj_done_tag, !hasHelper)])
            frame.SetActive(isSeen);
        Crates.ShowHelper(hasHelper ? help : null, account_icon.Node, account_icon, thanks_letter_nosent, thanks_letter_sended,
            isThanked: isFilled);
        if (hasHelper && !isFilled && !isVisit) Node.OnTap(() => moduleFriend.SendThanksLetterToFriend(index, help!.name));
        // The column of the row's call for help is passed on even if it is another place, because
        // the panel allows no second call while it isn't -1.
        if (!looksDone) ShowGoods(deal, row, column, help?.idx ?? -1, isVisit);
    }

    void ShowGoods(Player.StructIDNum deal, int row, int column, int help, bool isVisit)
    {
        tex_icon.SetTexture(new BagItemData(deal.ItemId).icon);
        lbl_num.Value = $"{deal.ItemNum}";
        ShowWhetherThere();
        Node.OnTap(() =>
        {
            QuickTaps.IgnoreTapsBelow(Node, makesRoom: true); // the button that loads it comes under the finger
            // The first row has no room above, so row 0 makes the panel open downwards.
            if (!isVisit) MerchantShipView.s_ShowDealInfo(Node, deal, _cur_index, help, row != 0);
            else if (moduleOtherUser.GetIsShowTips(row, _cur_index, column))
                MerchantShipView.s_ShowOtherDealInfo(Node, deal, _cur_index, row != 0);
        });
        EventListener.Get(Node).onLongPress = (_, isHeld) =>
        {
            // The description comes up only for goods the player is short of. Letting go, or
            // having enough, hides it.
            if (isHeld && BagDataManager.Instance.GetItemCountById(deal.ItemId) < deal.ItemNum)
                MerchantShipView.s_ShowStuffTipsItem(Node, deal.ItemId, _cur_index, row != 0);
            else MerchantShipView.s_HideStuffTipsItem();
        };
    }

    public void ShowWhetherThere()
    {
        if (_deal_info is { } deal)
            lbl_num.Color = SettingConfig.ColorOf(BagDataManager.Instance.GetItemCountById(deal.ItemId), deal.ItemNum);
    }

    /// <summary>Lets the pay fly from this place, once the server has paid it.</summary>
    public void PlaySubminRewardtAni(int index, Player.StructIDNum deal)
    {
        // Every cell gets the call, and only the one with this index goes on. The goods come as an
        // argument because _deal_info may already hold the emptied place.
        if (!Node.Active || index != _cur_index || deal.ItemNum == 0 || moduleTpl.GetOrderItemTpl(deal.ItemId) is not { } row) return;
        var rewards = new List<RewardItemData>();
        Add("exp", QMConfig.MAPITEM_TYPE_EXP, row.exp * deal.ItemNum, QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_EXP);
        Add(QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE, row.money * deal.ItemNum,
            QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_MONEY);
        var start = Node.Position;
        // X is set rather than shifted: rewards 0, 1 and 2 get -0.2, 0 and 0.2, with the other
        // coordinates taken from this place.
        _animationPart.FlyOver(_pool_reward, rewards, start, STAYS, i => start with { X = (i - 1) * SPREAD });

        void Add(string id, int type, int pay, string logic)
        {
            rewards.Add(new(id, type, pay));
            int rate = moduleResearchCenter.GetResearchCenterBuffVal(logic);
            // A research bonus flies as a separate green entry beside the plain pay, so up to four
            // rewards can fly.
            if (rate > 0) rewards.Add(new(id, type, OrderPay.Extra(pay, rate)) { textColor = GREEN });
        }
    }
}
