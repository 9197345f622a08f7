/*
 * Shows one forecast in the research list and lets the player pull its picture out. The row fills
 * the labels and the picture's drag component; a long press opens the tips, a plain tap gives a
 * hint. The direction of a drag is judged once, at its start, and kept in horizontalBegin of the
 * research module: to the right the picture follows the finger, otherwise begin, move and end are
 * passed to the parent, which moves the list. The row reads the same flag, so that a hold opens no
 * tips during a pull.
 */
namespace Town;

/// <summary>A forecast in the list: how many the player has, or the level that brings it.</summary>
public sealed class ResearchTicketItem : Component
{
    const int BAG = 1;

    public Picture image_voucher;
    public Text lbl_voucher_num, lbl_unlock;

    public void SetData(string itemId, ResearchTicketItemTips tips)
    {
        image_voucher.Node.Get<ResearchTicketDragDropItem>()!.SetData(itemId);
        // Remembers that a long press has been reported, so that the next tap doesn't add the hint
        // to it. Letting go doesn't clear it; only that tap does.
        bool isTold = false;
        EventListener.Get(Node).onLongPress = (_, isHeld) =>
        {
            if (isHeld && !ZOZire.moduleResearchCenter.horizontalBegin) tips.SetData(itemId, Node);
            else tips.Node.SetActive(false);
            isTold |= isHeld;
        };
        Node.OnTap(() =>
        {
            if (!isTold) ZOZire.moduleView.ShowStaticTipsWithId("ui.researchcenter.drag");
            isTold = false;
        });
        if (ZOZire.moduleTpl.GetResearchCenterTpl(itemId) is not { } row) return;
        image_voucher.SetTexture(row.icon);
        int owned = ZOZire.moduleItem.GetItemCount(itemId, BAG);
        // A ticket in hand opens the row at any level: with 1 owned at level 3 and unlockLevel 8
        // it can be dragged. With none owned at level 8 it is open too, but shows a coloured 0.
        bool isOpen = owned > 0 || ZOZire.moduleUser.GetLevel() >= row.unlockLevel;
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

/// <summary>Its picture, which follows the finger to the right. Other drags move the list.</summary>
public sealed class ResearchTicketDragDropItem : DragDropItem
{
    /// <summary>It hangs there while it is dragged, above the list.</summary>
    public Node? tempParent;

    Node? parent;
    Picture? icon;

    public string itemId { get; private set; } = "";

    static ModuleResearchCenter Research => ZOZire.moduleResearchCenter;

    bool IsMine => !EventListener.CheckIsStory() || !EventListener.CheckStoryDeter(Node);

    public void SetData(string itemId) => (this.itemId, icon) = (itemId, Get<Picture>());

    public override void OnBeginDrag(PointerEvent it)
    {
        if (!IsMine) return;
        var way = it.Position - it.PressPosition;
        // The whole way since the press decides: (12, -5) pulls the picture, while (5, 12), (-12,
        // 5) and an exact diagonal go to the list.
        Research.horizontalBegin = way.X > 0 && way.X > MathF.Abs(way.Y);
        if (!Research.horizontalBegin)
        {
            PointerEvents.Send<IBeginDrag>(Node.Parent, above => above.OnBeginDrag(it));
            return;
        }
        base.OnBeginDrag(it);
        // Kept before the picture changes its parent, because OnEndDrag puts it back there.
        parent = Node.Parent;
        if ((tempParent ?? Node.GetAbove<ResearchCenterView>()?.Node) is { } hand) Node.SetParent(hand, keepPlace: true);
    }

    public override void OnDrag(PointerEvent it)
    {
        if (!IsMine) return;
        if (!Research.horizontalBegin)
        {
            PointerEvents.Send<IDrag>(Node.Parent, above => above.OnDrag(it));
            return;
        }
        base.OnDrag(it);
        icon!.Hits = false; // what lies below shall notice it
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        // Without an event the end is handled even where a story holds the picture back; otherwise
        // it would stay outside its row, with Hits still off.
        if (it is not null && !IsMine) return;
        if (!Research.horizontalBegin)
        {
            if (it is not null) PointerEvents.Send<IEndDrag>(Node.Parent, above => above.OnEndDrag(it));
            return;
        }
        Research.horizontalBegin = false;
        if (parent.Exists()) Node.SetParent(parent, keepPlace: false);
        Node.SetAsFirst();
        base.OnEndDrag(it);
        icon!.Hits = true;
    }
}

/// <summary>What a forecast brings, takes, and how long it holds.</summary>
public sealed class ResearchTicketItemTips : Component
{
    public Node mask;
    public Text lbl_item_name, lbl_item_desc, lbl_need, lbl_time;
    public Picture[] image_diamond;
    public Text[] lbl_diamond_num;

    public void SetData(string itemId, Node target)
    {
        if (ZOZire.moduleTpl.GetResearchCenterTpl(itemId) is not { } row) return;
        Node.SetActive(true);
        Node.Position = target.Position;
        mask.OnTap(() => Node.SetActive(false));
        (lbl_item_name.Value, lbl_item_desc.Value, lbl_time.Value) = (UtilsFunc.I18n(row.nameId), UtilsFunc.I18n(row.profile), UtilsFunc.formatH2M2S2Timer(row.time));
        // The slots are paired with the costs by index: with two costs and three slots, the third
        // slot's parent is hidden. Costs beyond the last slot aren't shown.
        lbl_need.Node.SetActive(row.costIds.Length > 0);
        for (int i = 0; i < image_diamond.Length; i++)
        {
            image_diamond[i].Node.Parent!.SetActive(i < row.costIds.Length);
            if (i >= row.costIds.Length) continue;
            image_diamond[i].SetTexture(ItemConfig.GetRow(row.costIds[i].ToInt())?.icon);
            lbl_diamond_num[i].Value = $"{row.costNums[i]}";
        }
    }
}
