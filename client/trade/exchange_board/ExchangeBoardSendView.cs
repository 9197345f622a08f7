/*
 * Builds a new wish from three strips, where each depends on the ones before it: the good to give,
 * its amount, and the good to get. Refresh sets all of them to their first entry; after that
 * ChooseItem, ChooseAmount and ChooseWish take over whatever a drag or a tap brings to the middle.
 * The choices live in _itemId, _itemNum and _exItemId, and RefreshSettings has to run after a
 * change to them, as it decides whether Send is offered.
 */
namespace Town;

/// <summary>A new wish: what to give, how much of it, and what to get for it. What is in the middle of each strip is chosen.</summary>
public sealed class ExchangeBoardSendView : LayoutBase
{
    const string TOO_FEW = "ui.exboard.tips.sendorder.insufficient";

    public Node mask, btn_send, btn_send_bg, btn_close;
    public GridView gv_item, gv_item_num, gv_exItem;
    public Text lbl_title, lbl_itemBagCount;

    string _buildId = "", _itemId = "", _exItemId = "";
    TplExchangeBoardLib[] _exLib = [];
    int _itemBagCount, _itemNum;

    int[] Amounts => Array.Find(_exLib, row => row.itemId == _itemId)?.selNumList ?? [];

    /// <summary>What the player can ask for: all goods but the one that is given.</summary>
    string[] Wishes => [.. _exLib.Select(static row => row.itemId).Where(item => item != _itemId)];

    int WantedNum => moduleExchangeBoard.GetExItemNum(_buildId, _itemId, _itemNum, _exItemId);

    public static void Show(string buildId) => Open<ExchangeBoardSendView>(view => view.Refresh(buildId), about: buildId);

    public override void OnShow()
    {
        btn_send.OnTap(Send);
        btn_send_bg.OnTap(static () => moduleView.ShowStaticTipsWithId(TOO_FEW));
        gv_item.onEndDragCenter = ChooseItem;
        gv_item_num.onEndDragCenter = ChooseAmount;
        gv_exItem.onEndDragCenter = ChooseWish;
        // A change in the bag only renews the count of the given good, so the chosen amount and
        // wish stay as they are.
        Listen(EventConfig.BAG_INFO_UPDATE, () =>
        {
            SetItem(_itemId);
            RefreshSettings();
        });
    }

    public void Refresh(string buildId)
    {
        _buildId = buildId;
        _exLib = moduleExchangeBoard.GetExLib(buildId) ?? [];
        lbl_title.Value = UtilsFunc.I18n("ui.exboard.text.sendorder.title");
        // The order matters: the amounts are looked up by the good that is set here, and the wish
        // cells are priced with the first amount.
        RefreshItemView(0);
        RefreshItemNumView(_itemId);
        RefreshExItemView(_itemId);
        RefreshSettings();
        // Filling a strip doesn't move it, so all three are rolled to the first entries, which the
        // calls above have chosen.
        foreach (var strip in (GridView[])[gv_item, gv_item_num, gv_exItem]) strip.MoveToItemPos(0, tween: false);
    }

    public void RefreshItemView(int _index)
    {
        SetItem(_exLib.ElementAtOrDefault(_index)?.itemId ?? "");
        Fill(gv_item, _exLib.Length, ChooseItem, (cell, i) => cell.SetData(_exLib[i].itemId, ExchangeBoardSelectItem.ITEM, 0));
    }

    void SetItem(string itemId)
    {
        _itemId = itemId;
        _itemBagCount = BagDataManager.Instance.GetItemCountById(itemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL);
        lbl_itemBagCount.Value = $"{UtilsFunc.I18n("ui.researchcenter.own")}{_itemBagCount}";
    }

    public void RefreshItemNumView([ForScripts] string itemId)
    {
        int[] amounts = Amounts;
        // Without amounts this is 0, which keeps the send button hidden.
        _itemNum = amounts.FirstOrDefault();
        Fill(gv_item_num, amounts.Length, ChooseAmount, (cell, i) => cell.SetData($"{amounts[i]}", ExchangeBoardSelectItem.AMOUNT, 0));
    }

    public void RefreshExItemView([ForScripts] string itemId)
    {
        string[] wishes = Wishes;
        _exItemId = wishes.FirstOrDefault() ?? "";
        // The cells read _itemNum when they are drawn, not when the strip is filled, so
        // ChooseAmount can renew the counts with a reload.
        Fill(gv_exItem, wishes.Length, ChooseWish, (cell, i) =>
            cell.SetData(wishes[i], ExchangeBoardSelectItem.WANTED,
                moduleExchangeBoard.GetExItemNum(_buildId, _itemId, _itemNum, wishes[i])));
    }

    /// <summary>Fills a strip. A tap brings a cell to the middle, as a drag does.</summary>
    static void Fill(GridView strip, int count, Action<int> choose, Action<ExchangeBoardSelectItem, int> fill) =>
        strip.Show<ExchangeBoardSelectItem>(count, (cell, i) =>
        {
            fill(cell, i);
            cell.OnTap(() =>
            {
                strip.MoveToItemPos(i, tween: true);
                choose(i);
            });
        });

    /// <summary>Offers the button only if the player has what the wish gives, and the wish asks for something.</summary>
    public void RefreshSettings() => btn_send.SetActive(_itemNum > 0 && _itemBagCount >= _itemNum && WantedNum >= 1);

    void ChooseItem(int index)
    {
        // A drag that ends on the same good stops here; going on would set the amount and the wish
        // back to the first.
        if (_exLib.ElementAtOrDefault(index) is not { } row || row.itemId == _itemId) return;
        SetItem(row.itemId);
        RefreshItemNumView(_itemId);
        RefreshExItemView(_itemId);
        gv_item_num.MoveToItemPos(0, tween: true);
        gv_exItem.MoveToItemPos(0, tween: true);
        RefreshSettings();
    }

    /// <summary>Takes over an amount. If the player has less than that, the strip rolls back to an amount that leaves them some.</summary>
    void ChooseAmount(int index)
    {
        int[] amounts = Amounts;
        if (index < 0 || index >= amounts.Length || amounts[index] == _itemNum) return;
        if (_itemBagCount < amounts[index])
        {
            // With amounts 5, 10 and 20 and 10 in the bag, choosing 20 rolls back to 5, as 10 is
            // not below 10. With 3 in the bag nothing is found, -1 becomes 0, and RefreshSettings
            // hides the button because 3 is less than 5.
            index = Math.Max(0, Array.FindLastIndex(amounts, amount => amount < _itemBagCount));
            moduleView.ShowStaticTipsWithId(TOO_FEW);
            gv_item_num.MoveToItemPos(index, tween: true, () => gv_item_num.MoveToItemPos(index, tween: false));
        }
        _itemNum = amounts[index];
        RefreshSettings();
        gv_exItem.ReloadData();
    }

    void ChooseWish(int index)
    {
        // An index outside the list keeps the wish chosen before.
        _exItemId = Wishes.ElementAtOrDefault(index) ?? _exItemId;
        RefreshSettings();
    }

    async Task Send()
    {
        // Hidden before the request, so that it can't be tapped again meanwhile. After a refusal
        // RefreshSettings decides anew, unless the window was closed during the wait.
        btn_send.SetActive(false);
        if (await HideIf(moduleExchangeBoard.SendExchangeBoard(_buildId, _itemId, _itemNum, _exItemId, WantedNum)))
            SoundManager.Instance.PlayEffect("peg");
        else if (isShow) RefreshSettings();
    }
}
