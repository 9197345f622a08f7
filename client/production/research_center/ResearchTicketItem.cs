/*
 * Fills one ticket cell and gives its gestures their meaning: holding shows the tips, a plain tap
 * explains how to drag, and a pull to the right takes the ticket out. The drag item and the hold
 * handler share moduleResearchCenter.horizontalBegin, so the tips stay closed while a drag is on.
 */
namespace Town;

/// <summary>A research ticket in the list: how many the player has, or the level that brings it.</summary>
public sealed class ResearchTicketItem : Component
{
    public Picture image_voucher;
    public Text lbl_voucher_num, lbl_unlock;

    public void SetData(string itemId, ResearchTicketItemTips tips)
    {
        image_voucher.Node.Get<ResearchTicketDragDropItem>()!.SetData(itemId);
        // Both handlers below capture this flag: a hold sets it, so that the next tap shows no
        // drag hint, and that tap clears it again.
        bool isTold = false;
        EventListener.Get(Node).onLongPress = (_, isHeld) =>
        {
            if (isHeld && !moduleResearchCenter.horizontalBegin) tips.SetData(itemId, Node);
            else tips.Node.SetActive(false);
            isTold |= isHeld;
        };
        Node.OnTap(() =>
        {
            if (!isTold) moduleView.ShowStaticTipsWithId("ui.researchcenter.drag");
            isTold = false;
        });
        if (moduleTpl.GetResearchCenterTpl(itemId) is not { } row) return;
        image_voucher.SetTexture(row.icon);
        int owned = moduleItem.CountInMainBag(itemId);
        // Owning a ticket opens it below its level too: with unlockLevel 10, a player at level 8
        // sees the count if one is owned, else the level text.
        bool isOpen = owned > 0 || moduleUser.GetLevel() >= row.unlockLevel;
        ShowTicketStatus(isOpen);
        if (isOpen) lbl_voucher_num.Value = $"<color=#{(owned > 0 ? "ffffff" : "ff8736")}>{owned}</color>";
        else lbl_unlock.Value = UtilsFunc.I18n("tips.levellimited", row.unlockLevel);
    }

    void ShowTicketStatus(bool unlock)
    {
        image_voucher.Node.Get<ResearchTicketDragDropItem>()!.Enabled = unlock;
        image_voucher.SetGreyColor(!unlock);
        lbl_voucher_num.Node.SetActive(unlock);
        lbl_unlock.Node.SetActive(!unlock);
    }
}

/// <summary>The picture of a ticket, which can be dragged to the right.</summary>
public sealed class ResearchTicketDragDropItem : DragOutItem
{
    public string itemId { get; private set; } = "";

    protected override bool IsOut
    {
        get => moduleResearchCenter.horizontalBegin;
        set => moduleResearchCenter.horizontalBegin = value;
    }

    /// <summary>
    /// Only a mainly rightward pull counts: (30, 10) leaves, while (10, 30), (-30, 0) and the exact
    /// diagonal (20, 20) don't.
    /// </summary>
    protected override bool Leaves(Vector2 way) => way.X > 0 && way.X > MathF.Abs(way.Y);

    public void SetData(string itemId) => this.itemId = itemId;
}

/// <summary>What a ticket brings, what it costs, and how long it lasts.</summary>
public sealed class ResearchTicketItemTips : Component
{
    public Node mask;
    public Text lbl_item_name, lbl_item_desc, lbl_need, lbl_time;
    public Picture[] image_diamond;
    public Text[] lbl_diamond_num;

    public void SetData(string itemId, Node target)
    {
        if (moduleTpl.GetResearchCenterTpl(itemId) is not { } row) return;
        Node.SetActive(true);
        Node.Position = target.Position;
        mask.Closes(Node);
        lbl_item_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_item_desc.Value = UtilsFunc.I18n(row.profile);
        lbl_time.Value = UtilsFunc.formatH2M2S2Timer(row.time);
        lbl_need.Node.SetActive(row.costIds.Length > 0);
        for (int i = 0; i < image_diamond.Length; i++)
        {
            // The parent is switched so that the whole slot goes: with two costs and three slots,
            // the third vanishes. costNums must be as long as costIds.
            image_diamond[i].Node.Parent!.SetActive(i < row.costIds.Length);
            if (i >= row.costIds.Length) continue;
            image_diamond[i].SetTexture(ItemConfig.GetRow(row.costIds[i].ToInt())?.icon);
            lbl_diamond_num[i].Value = $"{row.costNums[i]}";
        }
    }
}
