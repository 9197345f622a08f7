namespace Town;

/// <summary>The description of a stack in the bag. The player can use it, or choose how many of it to sell.</summary>
public sealed partial class BagLayoutUITips : Component
{
    public Node mask;

    /// <summary>The frame, mirrored to open to the free side of the tapped cell, and its content, which is mirrored back.</summary>
    public Node trans_Bg, trans_InfoNode;

    public Text lblName;
    public Picture texIcon;
    public Text objNoSell;
    public Node objSell;
    public Text lblDesc, lblSellNum, lblSellPrice;
    public Node btnReduce, btnAdd, btnSell;
    public Node imgCoin, goldPos;
    public Text txtSell;

    int curItemID;
    string curGID = "";
    int bagNum, sellNum;

    protected override void OnCreated()
    {
        mask.OnTap(() =>
        {
            Node.SetActive(false);
            EventListener.TapBelow(); // the tap was meant for what lies below
        });
        btnSell.OnTap(RequestSell);
        ListenToHolds();
    }

    /// <param name="bRight">Whether it opens to the right.</param>
    public void SetData(int itemID, string gid, Node target, bool bRight)
    {
        Node.SetActive(true);
        trans_Bg.Position = target.Position;
        trans_Bg.LocalScale = trans_InfoNode.LocalScale = new(bRight ? -1 : 1, 1, 1);
        curItemID = itemID;
        curGID = gid;
        bagNum = moduleItem.GetItemByGid(gid)?.stack ?? 0;
        _held.LetGo();

        var item = ItemConfig.GetRow(itemID);
        lblName.Value = UtilsFunc.I18n(item?.name ?? "");
        texIcon.SetTexture(item?.icon);
        string use = UseLabelOf(moduleTpl.GetItemTpl(itemID));
        bool isSold = use == "" && item is { sell_price: > 0 } && !moduleMap.IsGuildMineMap();
        objSell.SetActive(isSold || use != "");
        objNoSell.Node.SetActive(!objSell.ActiveSelf);
        objNoSell.Value = lblDesc.Value = UtilsFunc.I18n(item?.desc ?? "");
        foreach (var part in new[] { lblSellPrice.Node, lblSellNum.Node, btnReduce, btnAdd, imgCoin }) part.SetActive(isSold);
        txtSell.Value = UtilsFunc.I18n(use == "" ? "button.sell.1" : use);
        SetSellNum(bagNum / 2);
        trans_InfoNode.Parent!.KeepOnScreen(target.GetAbove<GridView>()?.Node);
    }

    /// <summary>Returns the key of the button's label for an item that can be used; empty for one that can only be sold.</summary>
    static string UseLabelOf(TplItem? item) => item?.logic switch
    {
        QMConfig.ITEM_LOGIC_REVIEW or QMConfig.ITEM_LOGIC_CAMERA_PICTURE or QMConfig.ITEM_LOGIC_PAY_CONTINUITY => "ui.adchest.watch",
        QMConfig.ITEM_LOGIC_MEMOIR => "ui.guild.view",
        QMConfig.ITEM_LOGIC_UNION_BUILD or QMConfig.ITEM_LOGIC_PICTURE => "ui.use.title",
        _ => item is not null && moduleDreamStarPlate.IsGemUpgradeMaterial(item.id) ? "ui.use.title" : ""
    };

    public async Task RequestSell()
    {
        var item = moduleTpl.GetItemTpl(curItemID);
        if (item is null || UseLabelOf(item) == "")
        {
            await Sell();
            return;
        }
        Leave();
        switch (item.logic)
        {
            case QMConfig.ITEM_LOGIC_REVIEW: StoryReviewView.Show(item.reviewId, null, isStory: true, null); break;
            case QMConfig.ITEM_LOGIC_CAMERA_PICTURE or QMConfig.ITEM_LOGIC_PAY_CONTINUITY:
                StoryReviewView.Show("", null, isStory: false, item);
                break;
            case QMConfig.ITEM_LOGIC_PICTURE: PictureView.Show(item.pictureId, "", showOnly: true); break;
            case QMConfig.ITEM_LOGIC_UNION_BUILD: UnionBuildNameView.Show(item, curGID); break;
            case QMConfig.ITEM_LOGIC_MEMOIR:
                MemoirView.Show(item.memoirId, trans_Bg.Position, trans_Bg.Position, posFromUI: true);
                break;
            default: DreamStarPlateSetView.Show(2); break;
        }
    }

    /// <summary>Closes the description. An accidental second tap doesn't open the stack that lies below the button.</summary>
    void Leave()
    {
        Node.SetActive(false);
        QuickTaps.IgnoreTapsBelow(Node);
    }

    /// <summary>Sells the chosen number. The coins only fly once the server has agreed.</summary>
    async Task Sell()
    {
        int gold = (ItemConfig.GetRow(curItemID)?.sell_price ?? 0) * sellNum;
        var from = imgCoin.Position;
        Leave();
        if (await moduleItem.ItemSell(curGID, sellNum) && goldPos.Exists())
            UIItemAnimationManager.Instance.PlayCloverAnim(from, goldPos.Position,
                new RewardItemData(QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE, gold).icon,
                gold, null, fromUI: true, "X");
    }
}
