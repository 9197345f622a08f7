namespace Town;

/// <summary>A small panel that opens at a crate: what it waits for, the experience that it gives, and a button that loads it.</summary>
public abstract class FreighterDealPanel : CountingPanel
{
    static readonly Vector3 Upside = new(0, 0, 180);

    /// <summary>The panel's paper, which is upside down for crates of the first ship, and the parts that are turned back on it.</summary>
    public Node mask, trans_bg, obj_flat_1, obj_flat_2;
    public Picture tex_icon;
    public Text lbl_num, lbl_exp_num;
    public Node btn_deal;

    Node? _place;

    /// <param name="load">Loads the crate. Its argument says whether gems pay for what is missing.</param>
    protected void Open(Node place, ItemData crate, string tplId, bool isTop, Action<bool> load)
    {
        Node.SetActive(true);
        _place = place;
        LateUpdate();
        foreach (var piece in (Node[])[trans_bg, obj_flat_1, obj_flat_2]) piece.LocalAngles = isTop ? Upside : default;
        int item = crate.itemId.ToInt(), owned = BagDataManager.Instance.GetItemCountById(item);
        tex_icon.SetTexture(ItemConfig.GetRow(item)?.icon);
        lbl_num.Value = $"{owned}/{crate.num}";
        lbl_num.Color = SettingConfig.ColorOf(owned, crate.num);
        var (plain, extra) = FreighterOrderUIItem.ExpOf(crate, tplId);
        lbl_exp_num.Value = $"{plain + extra}";
        new Bill([new() { ItemId = item, ItemNum = crate.num }]).SetUpButton(btn_deal, "ui.freighter.load", this, load);
        mask.Closes(Node);
    }

    /// <summary>Stays at its crate while the ship comes in.</summary>
    protected override void LateUpdate()
    {
        if (_place.Exists()) Node.Position = _place.Position;
    }
}

/// <summary>The panel for a crate on the player's own ship, which takes the goods, a ticket, or a friend's help.</summary>
public sealed class FreighterDealInfoItem : FreighterDealPanel
{
    public Node btn_help, btn_speedup, btn_ticket_help;
    public Picture tex_speed_item;
    public Text lbl_speed_cost;

    /// <param name="help_idx">The crate for which the player has asked for help; -1 for none.</param>
    public void SetData(Node tran_parent, ItemData deal_info, string tplId, int cur_index, int help_idx, bool is_top)
    {
        Follow(() => SetData(tran_parent, deal_info, tplId, cur_index, help_idx, is_top));
        Open(tran_parent, deal_info, tplId, is_top,
            autoBuy => moduleFreighter.FreighterOrderSubmit(tplId, cur_index, useTicket: false, autoBuy).Forget());
        var item = ItemConfig.GetRow(deal_info.itemId.ToInt());
        moduleView.BindStaticTipsForItem(tex_icon.Node, deal_info.itemId, item?.name ?? "", item?.desc ?? "", !is_top);

        string ticket = Settings.FreighterTicket;
        int tickets = moduleItem.GetItemCount(ticket);
        if (moduleTpl.GetItemTpl(ticket) is { } row) tex_speed_item.SetTexture(row.icon);
        lbl_speed_cost.Value = UtilsFunc.OutOf(tickets, 1);
        moduleView.BindTipsForItem(btn_ticket_help, ticket, isTop: !is_top);
        btn_speedup.OnTap(() =>
        {
            if (moduleItem.GetItemCount(ticket) < 1)
                moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING, CommonTexts.SOMETHING_MISSING);
            else Do(moduleFreighter.FreighterOrderSubmit(tplId, cur_index, useTicket: true, autoBuy: false));
        });

        btn_help.Grey(help_idx != -1);
        btn_help.OnTap(() =>
        {
            if (help_idx == -1) Do(moduleFreighter.SetFreighterHelp(tplId, cur_index));
            else moduleView.ShowStaticTipsWithId(help_idx == cur_index ? "ui.freighter.help.alreadyset" : "ui.freighter.help.only");
        });
    }

    void Do(Task request)
    {
        request.Forget();
        Node.SetActive(false);
    }
}

/// <summary>The panel for a crate on a friend's ship.</summary>
public sealed class FreighterOtherDealInfoItem : FreighterDealPanel
{
    public void SetData(Node tran_parent, ItemData deal_info, string tplId, int cur_index, bool is_top)
    {
        Follow(() => SetData(tran_parent, deal_info, tplId, cur_index, is_top));
        Open(tran_parent, deal_info, tplId, is_top, autoBuy =>
            moduleFreighter.HelpPlayerFreighter(moduleOtherUser.account?.gId ?? "", tplId, cur_index, autoBuy).Forget());
        moduleView.BindTipsForItem(tex_icon.Node, deal_info.itemId, isTop: !is_top);
    }
}
