namespace Town;

/// <summary>A tooltip: a bubble over an item that tells what it is. Near the top of the screen it hangs below.</summary>
public abstract class ItemTips : Note
{
    public Node mask;

    /// <summary>The frame, which is turned over when the bubble hangs, and the text in it, which is turned back.</summary>
    public Node trans_root, obj_flat_2;

    public StuffTipsItem tips_obj;

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, FillAgain);

    protected void Place(Vector3 pos, bool isTop) => BubbleExtension.StandOrHang(trans_root, obj_flat_2, pos, isTop);

    /// <summary>How many the player has; null for what isn't counted.</summary>
    protected static int? CountOf(string itemId, int bagType) => itemId switch
    {
        QMConfig.PRICE_TYPE_MONEY or QMConfig.ITEM_MONEY => PlayerDataManager.Instance.Player?.GoldNum ?? 0,
        QMConfig.PRICE_TYPE_STAMINA or QMConfig.ITEM_STAMINA => PlayerDataManager.Instance.Player?.PowerNum ?? 0,
        QMConfig.PRICE_TYPE_SUPERMONEY or QMConfig.ITEM_SUPERMONEY => PlayerDataManager.Instance.Player?.GemNum ?? 0,
        QMConfig.ITEM_EXP => null,
        _ when int.TryParse(itemId, out int id) => BagDataManager.Instance.GetItemCountById(id, bagType),
        _ => null
    };

    /// <summary>Fills the bubble. The name and description in the tables, if there are any, replace those of the caller.</summary>
    protected void Fill(string itemId, string name, string desc, int? owned)
    {
        if (int.TryParse(itemId, out int id))
        {
            var item = new BagItemData(id);
            name = item.Name;
            desc = item.Desc;
        }
        tips_obj.SetData(name, desc, owned);
    }
}
