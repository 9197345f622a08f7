/*
 * Lists the layers at which a run can begin, and starts it at the chosen one. SetData copies the
 * unlocked ids and picks a layer; a tap on an open cell calls SeceltItem, which updates the price
 * and redraws the cells. A free layer goes straight to Enter, while a priced one passes through
 * Buy, which offers an order if items are missing. selectIdx and _tpl change together and describe
 * the same layer.
 */
namespace Town;

/// <summary>Lets players who have reached deeper layers start a run there, for a price.</summary>
public sealed class GuildMineJumpLayerView : LayoutBase, IForMembers
{
    public Node mask, btn_close, btn_enter, btn_buy;
    public GridView list_view;
    public RawImage icon_item;
    public Text lbl_item_count;

    List<string> _unlockList = [];
    int selectIdx;
    /// <summary>
    /// Null until a layer has been selected, which can't happen while the table is empty; Buy and
    /// Enter do nothing then.
    /// </summary>
    TplGuildMineJumpLayer? _tpl;

    static TplGuildMineJumpLayer[] Jumps => moduleTpl.guildMineJumpLayer;

    [Sample("dream-jump")]
    public static void Show() => Open<GuildMineJumpLayerView>(static view => view.SetData());

    protected override void OnCreated()
    {
        btn_enter.OnTap(() => Enter(autoBuy: false));
        btn_buy.OnTap(Buy);
    }

    /// <summary>
    /// Selecting the same layer again refreshes the owned amount after the bag has changed.
    /// </summary>
    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () => SeceltItem(selectIdx));

    void SetData()
    {
        _unlockList = [.. moduleGuildMine.GetUnlockJumpLayerIdList()];
        SeceltItem(_unlockList.Contains(_tpl?.id ?? "") ? selectIdx : 0); // last season's layers are locked again
    }

    public void SeceltItem(int index)
    {
        if (index >= Jumps.Length) return;
        selectIdx = index;
        _tpl = Jumps[index];
        // An empty item id marks a free layer, so exactly one of the two buttons is shown.
        bool isFree = _tpl.costItemId == "";
        btn_enter.SetActive(isFree);
        btn_buy.SetActive(!isFree);
        if (!isFree)
        {
            int owned = Owned(_tpl);
            icon_item.SetTexture(moduleTpl.GetItemTpl(_tpl.costItemId)?.icon);
            lbl_item_count.Value = owned < _tpl.costItemNum
                ? $"<color=#F23401>{owned}</color>/{_tpl.costItemNum}"
                : $"{owned}/{_tpl.costItemNum}";
        }
        // The whole list is drawn again, because the mark has to leave the old cell as well as
        // appear on the new one.
        list_view.Show<GuildMineJumpLayerItem>(Jumps.Length,
            (cell, i) => cell.SetData(Jumps[i], _unlockList.Contains(Jumps[i].id), i, this));
    }

    public bool IsSelected(int index) => index == selectIdx;

    static int Owned(TplGuildMineJumpLayer jump) => moduleItem.GetItemCount(jump.costItemId);

    void Buy()
    {
        if (_tpl is not { } jump) return;
        // With a price of 5 and 2 owned, 3 are missing: the order names all 5, but the gems are
        // worked out from the 3. With 5 or more owned, the run starts without an order.
        int missing = jump.costItemNum - Owned(jump);
        if (missing <= 0) Enter(autoBuy: false);
        else
            BuyOrderItemView.Show([new() { ItemId = jump.costItemId.ToInt(), ItemNum = jump.costItemNum }], () => Enter(autoBuy: true),
                "tips.product.1", "button.order.buy.1", gem_count: GuildMineRules.JumpGems(jump, missing));
    }

    void Enter(bool autoBuy)
    {
        if (_tpl is { } jump) moduleGuildMine.GuildMineEnterMap("", "", jump.id, autoBuy).Forget();
    }
}

/// <summary>A layer at which a run can begin.</summary>
public sealed class GuildMineJumpLayerItem : Component
{
    public Node bg_unlock, bg_lock, obj_select, obj_lock;
    public Text lbl_num, lbl_layer;

    public void SetData(TplGuildMineJumpLayer jump, bool isOpen, int index, GuildMineJumpLayerView view)
    {
        lbl_num.Value = $"{jump.jumpLayer}";
        lbl_layer.Value = UtilsFunc.I18n(jump.desc);
        bg_unlock.SetActive(isOpen);
        bg_lock.SetActive(!isOpen);
        obj_lock.SetActive(!isOpen);
        // Being selected isn't enough, since SetData falls back to index 0 even if that layer is
        // locked.
        obj_select.SetActive(isOpen && view.IsSelected(index));
        // The selection is checked at the moment of the tap: the first tap on an open cell selects
        // it, and another one only makes it bounce.
        Node.OnTap(() =>
        {
            if (isOpen && view.IsSelected(index)) Node.PunchScale(new(0.06f, 0.06f, 0), 0.2f, vibrato: 1);
            else if (isOpen) view.SeceltItem(index);
            else moduleView.ShowStaticTipsWithId("ui.guildmine.jumplayer.unlock");
        });
    }
}
