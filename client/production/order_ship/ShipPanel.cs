namespace Town;

/// <summary>A small panel that opens at a place of the merchant ship.</summary>
public abstract class ShipPanel : CountingPanel
{
    /// <summary>How much higher it opens if there is room above. Otherwise it would hang out of the window at the lowest shelf.</summary>
    const float HIGHER = 40;

    /// <summary>Its paper, which is turned over for the first row, where it opens downwards, and what is turned back on it.</summary>
    public Node trans_bg, obj_flat_1, obj_flat_2;

    /// <param name="isTop">Whether there is room above.</param>
    protected void Place(Node place, bool isTop)
    {
        Node.SetActive(true);
        Node.Position = place.Position;
        if (isTop) Node.LocalPosition += new Vector3(0, HIGHER, 0);
        trans_bg.Angles = new(0, 0, isTop ? 0 : 180);
        obj_flat_1.LocalScale = obj_flat_2.LocalScale = new(1, isTop ? 1 : -1, 1);
    }
}

/// <summary>What a place waits for, in words.</summary>
public sealed class ShipDealInfoItemDesc : ShipPanel
{
    public Text lblName, lblDesc;

    public void SetData(Node place, int item_id, [ForScripts] int index, bool isTop)
    {
        Place(place, isTop);
        if (ItemConfig.GetRow(item_id) is { } item)
        {
            lblName.Value = UtilsFunc.I18n(item.name);
            lblDesc.Value = UtilsFunc.I18n(item.desc);
        }
    }
}

/// <summary>What a place waits for and pays, with a button that loads it.</summary>
public abstract class ShipDealPanel : ShipPanel
{
    public Node mask;
    public Text lbl_exp_num, lbl_gold_num, lbl_num;
    public Picture tex_icon;
    public Node btn_deal;

    /// <param name="load">Loads the goods. Its argument says whether gems pay for what is missing.</param>
    protected void Fill(Player.StructIDNum deal, Action<bool> load)
    {
        tex_icon.SetTexture(ItemConfig.GetRow(deal.ItemId)?.icon);
        int owned = BagDataManager.Instance.GetItemCountById(deal.ItemId);
        lbl_num.Value = $"{owned}/{deal.ItemNum}";
        lbl_num.Color = SettingConfig.ColorOf(owned, deal.ItemNum);
        if (moduleTpl.GetOrderItemTpl(deal.ItemId) is { } row)
        {
            lbl_exp_num.Value = Pay(row.exp * deal.ItemNum, QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_EXP);
            lbl_gold_num.Value = Pay(row.money * deal.ItemNum, QMConfig.RESEARCH_CENTER_LOGIC_ORDERSHIP_MONEY);
        }
        new Bill([deal]).SetUpButton(btn_deal, "ui.ferry.load", this, load);
        mask.Closes(Node);
    }

    static string Pay(int plain, string logic)
    {
        int rate = moduleResearchCenter.GetResearchCenterBuffVal(logic), pay = plain + OrderPay.Extra(plain, rate);
        return rate > 0 ? $"<color=#{OrderPay.HELPED}>{pay}</color>" : $"{pay}";
    }
}

/// <summary>A place of the player's own ship: it can be filled with the goods, with a ticket, or by a friend.</summary>
public sealed class ShipDealInfoItem : ShipDealPanel
{
    public Node btn_help, btn_speedup, btn_ticket_help;
    public Picture tex_speed_item;
    public Text lbl_speed_cost;

    /// <param name="help_idx">The column of this row for which friends were asked to help; -1 for none.</param>
    public void SetData(Node place, Player.StructIDNum deal, int index, int help_idx, bool isTop)
    {
        var orders = moduleOrder;
        Follow(() => SetData(place, deal, index, help_idx, isTop));
        Place(place, isTop);
        Fill(deal, autoBuy => orders.ShipOrderSubmit(index, autoBuy, useTicket: false).Forget());
        var item = ItemConfig.GetRow(deal.ItemId);
        moduleView.BindStaticTipsForItem(tex_icon.Node, $"{deal.ItemId}", item?.name ?? "", item?.desc ?? "", isTop);

        string ticket = Settings.OrderShipTicket;
        int tickets = moduleItem.GetItemCount(ticket);
        if (moduleTpl.GetItemTpl(ticket) is { } row) tex_speed_item.SetTexture(row.icon);
        lbl_speed_cost.Value = UtilsFunc.OutOf(tickets, 1);
        moduleView.BindTipsForItem(btn_ticket_help, ticket);
        btn_speedup.OnTap(() =>
        {
            if (moduleItem.GetItemCount(ticket) < 1)
            {
                moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING, CommonTexts.SOMETHING_MISSING);
                return;
            }
            orders.ShipOrderSubmit(index, autoBuy: false, useTicket: true).Forget();
            Node.SetActive(false);
        });

        btn_help.Grey(help_idx != -1);
        btn_help.OnTap(() =>
        {
            if (help_idx != -1)
            {
                moduleView.ShowStaticTipsWithId("ui.friend.alreadyset");
                return;
            }
            orders.SetOrderShipHelp(index).Forget();
            Node.SetActive(false);
        });
    }
}

/// <summary>A place of a friend's ship.</summary>
public sealed class ShipOtherDealInfoItem : ShipDealPanel
{
    public void SetData(Node place, Player.StructIDNum deal, int index, bool isTop)
    {
        Follow(() => SetData(place, deal, index, isTop));
        Place(place, isTop);
        Fill(deal, autoBuy => moduleOrder.HelpPlayerOrderShip(moduleOtherUser.account?.gId ?? "", index, autoBuy).Forget());
        moduleView.BindTipsForItem(tex_icon.Node, $"{deal.ItemId}", isTop: isTop);
    }
}
