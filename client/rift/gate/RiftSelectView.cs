/*
 * Builds the list of ways into the next rift and carries out the one that is tapped.
 * RiftSelectView turns the shelf, the bag and the next map into pairs of a kind and its data, and
 * hands one pair to each cell. RiftSelectItem switches its panels by that pair, then binds the
 * button to buying, hurrying, using or travelling. Buying and using both end in Enter, which
 * closes the windows and goes into the map. News about keys or the bag rebuilds the list, while a
 * filling bottle counts down in its own Update.
 */
namespace Town;

/// <summary>Lets the player choose a key, drawn as a bottle on a shelf, to open the next rift.</summary>
public sealed class RiftSelectView : LayoutBase
{
    public Node mask, btnClose;
    public LoopList scrollCtrl;

    public override bool HideMainMenu => true;

    public static void Show() => Open<RiftSelectView>(static view => view._Refresh());

    public override void OnShow()
    {
        Listen(moduleRift, ModuleRift.EVENT_RIFT_KEY_UPDATE, _Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, _Refresh);
    }

    void _Refresh()
    {
        // As this method also answers the events, a cooldown that starts while the window is open
        // closes it at the next one.
        if (moduleRift.GetCooldownRemainTime() >= 1)
        {
            Hide();
            return;
        }
        var entries = Entries();
        // The cells index the very list that was counted here, so a cell drawn later by scrolling
        // can't run past its end.
        scrollCtrl.Show<RiftSelectItem>(entries.Count, (cell, index) => cell.SetData(entries[index].Type, entries[index].Data));
    }

    /// <summary>Keys from the bag stand first where they fit, and last where they don't.</summary>
    static List<(RiftSelectItem.KeyType Type, object? Data)> Entries()
    {
        bool isSpecial = moduleRift.IsSpecialMapToOpen();
        int now = Now;
        var own = moduleRift.GetAllKeyItemIds()
            .Select(id => (isSpecial ? RiftSelectItem.KeyType.USE : RiftSelectItem.KeyType.UNUSE, (object?)id));
        // A place without a key stays in the list as long as its refresh time lies ahead, and is
        // drawn as waiting. One with neither a key nor a time to wait for is dropped.
        var shelf = moduleRift.GetRiftKeys().Where(key => key.tplId != "" || key.refreshTime > now)
            .Select(static key => (RiftSelectItem.KeyType.KEY, (object?)key));
        // With two keys in the bag and three on the shelf, a special map gives USE, USE, KEY, KEY,
        // KEY, LOCK; another map gives KEY, KEY, KEY, UNUSE, UNUSE, LOCK.
        return [.. isSpecial ? own.Concat(shelf) : shelf.Concat(own), (RiftSelectItem.KeyType.LOCK, moduleRift.GetNextRiftMapId())];
    }
}

/// <summary>One key: to be bought, still filling, from the bag, or one that there is no room for yet.</summary>
public sealed class RiftSelectItem : Component
{
    public enum KeyType { NONE, KEY, LOCK, USE, UNUSE }

    public Picture imageBg, rawKeyIcon, rawMapIcon, rawBtnItem, rawBtnIcon;
    public Picture[] rawRewards;
    public Node imageRound, panelBuy, panelOwn, panelWait, panelLock, panelUnuse, btnKeyBuy, btnKeyDel;
    public Text txtTitle, txtOwnNum, txtWaitTime, txtMapName, txtBtnName;

    KeyType _type;
    /// <summary>
    /// A RiftKeyInfo for KEY, the item's id for USE and UNUSE, the next map's id for LOCK. The type
    /// and the data must be set together, since _Refresh decides by both.
    /// </summary>
    object? _data;

    public void SetData(KeyType type, object? data)
    {
        _type = type;
        _data = data;
        _Refresh();
    }

    void _Refresh()
    {
        // Waiting is read from the clock and not from the type, so the same KEY cell changes from
        // the waiting panel to the buying one by being refreshed. At exactly refreshTime it counts
        // as ready, which agrees with the test in Update.
        bool isOwn = _type is KeyType.USE or KeyType.UNUSE, isWaiting = _data is RespCommon.RiftKeyInfo key && Now < key.refreshTime;
        panelBuy.SetActive(isOwn || (_type == KeyType.KEY && !isWaiting));
        panelWait.SetActive(isWaiting);
        panelLock.SetActive(_type == KeyType.LOCK);
        panelOwn.SetActive(isOwn);
        panelUnuse.SetActive(_type == KeyType.UNUSE);
        imageRound.SetActive(!isOwn);
        imageBg.SetSpriteTo(isOwn ? "special" : "normal");
        btnKeyBuy.SetActive(_type != KeyType.UNUSE);
        btnKeyDel.SetActive(_type == KeyType.KEY && !isWaiting);
        txtBtnName.SetColorTo("normal");
        // A cell may be drawn again for another kind of entry, so the grey button and the tap on
        // the panel that _ShowLock sets are undone before the new kind is drawn.
        btnKeyBuy.Grey(false);
        panelLock.OnTap((Action?)null);
        // The order matters. A waiting bottle has to be caught before the general bottle, and LOCK
        // before the string case, or a map's id would be shown as an item from the bag. The LOCK
        // case also takes null, which becomes an empty text.
        switch (_data)
        {
            case RespCommon.RiftKeyInfo bottle when isWaiting: _ShowWait(bottle); break;
            case RespCommon.RiftKeyInfo bottle: _ShowBuy(bottle); break;
            case var id when _type == KeyType.LOCK: _ShowLock($"{id}"); break;
            case string item: _ShowOwn(item); break;
        }
    }

    protected override void Update()
    {
        // Ready bottles and the other kinds leave here. With refreshTime 1000 the cell still
        // counts at 999, and at 1000 it is refreshed once into the buying state, whose hidden
        // panelWait ends the counting.
        if (_type != KeyType.KEY || !panelWait.ActiveSelf || _data is not RespCommon.RiftKeyInfo bottle) return;
        if (Now >= bottle.refreshTime) _Refresh();
        else _ShowCooldown(bottle);
    }

    /// <summary>
    /// Gives the button one look and one action. A null item or money hides the picture for it, so
    /// a caller names the one it wants, or neither for a plain text.
    /// </summary>
    void Button(string[]? item, string[]? money, string text, Action? action)
    {
        rawBtnItem.Node.SetActive(item is not null);
        rawBtnIcon.Node.SetActive(money is not null);
        rawBtnItem.SetTexture(item);
        rawBtnIcon.SetTexture(money);
        txtBtnName.Value = text;
        btnKeyBuy.OnTap(action);
    }

    void _ShowBuy(RespCommon.RiftKeyInfo bottle)
    {
        var key = moduleTpl.GetRiftKeyTpl(bottle.tplId);
        _ShowKeyDetail(key);
        QuickTaps.IgnoreTapsBelow(btnKeyBuy); // it may just have been tapped to hurry the bottle
        if (moduleTpl.GetGoodsTpl(key?.goodsId) is not { } goods) return;
        // Opening the map is passed to CostFinance as the step that follows the payment, and isn't
        // started here.
        Button(null, CoinOf(goods.financeType), $"{goods.financeNum}", () =>
            moduleUser.CostFinance(goods.financeType, goods.financeNum,
                () => Enter(moduleRift.OpenMapByKey(bottle.idx)).Forget()));
        btnKeyDel.OnTap(() => moduleRift.DeleteKey(bottle.idx).Forget());
    }

    static string[]? CoinOf(string finance) => new RewardItemData(finance, QMConfig.MAPITEM_TYPE_FINANCE, 1).icon;

    static async Task Enter(Task<bool> opening)
    {
        // When the opening yields false, both windows stay open and the player can choose again.
        if (!await opening) return;
        SoundManager.Instance.PlayEffect("yawn_opens");
        GUIManager.Instance.HideLayout(LayoutType.RiftSelectView);
        GUIManager.Instance.HideLayout(LayoutType.ChapterView);
        moduleRift.EnterMap();
    }

    void _ShowWait(RespCommon.RiftKeyInfo bottle)
    {
        txtTitle.Value = UtilsFunc.I18n("ui.rift.key.countdown");
        // Without its price the button would seem to show a new one each time, and its first taps wouldn't count.
        Button(null, CoinOf(QMConfig.PRICE_TYPE_SUPERMONEY), $"{PriceOf(bottle)}", () =>
        {
            // The price is worked out again at the tap, so the question names the present price
            // and not the one from when the cell was drawn. If nothing is left to pay, the tap
            // does nothing.
            if (PriceOf(bottle) is > 0 and var gems)
                CostGemConfirmView.ShowHurry(gems, TimeManager.Instance.GetRemainTime(bottle.refreshTime),
                    () => moduleRift.SpeedupKey(bottle.idx).Forget());
        });
        _ShowCooldown(bottle);
    }

    static int PriceOf(RespCommon.RiftKeyInfo bottle) => RiftRules.HurryPrice(bottle.refreshTime - Now, ModuleRift.KeySpeedupCost);

    void _ShowCooldown(RespCommon.RiftKeyInfo bottle)
    {
        txtWaitTime.Value = UtilsFunc.FormatCooldownTime(bottle.refreshTime - Now);
        // The price depends on the seconds left, so it is written along with the time in each
        // frame of the wait.
        txtBtnName.Value = $"{PriceOf(bottle)}";
    }

    void _ShowOwn(string itemId)
    {
        var item = moduleTpl.GetItemTpl(itemId);
        var key = moduleTpl.GetRiftKeyTpl(moduleRift.GetKeyIdFromItemId(itemId));
        _ShowKeyDetail(key);
        txtOwnNum.Value = $"{moduleItem.CountInMainBag(itemId)}";
        // The tap is bound for UNUSE as well, but _Refresh has hidden the button there, so it can
        // be reached for USE alone.
        Button(item?.icon, null, "1", () =>
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.rift.key.confirm"), tex_info: key?.icon,
                funcOK: () => Enter(moduleRift.OpenMapByItem(itemId)).Forget()));
    }

    void _ShowLock(string mapId)
    {
        txtTitle.Value = UtilsFunc.I18n("ui.unlock.in");
        txtMapName.Value = mapId == "" ? "" : UtilsFunc.I18n(moduleTpl.GetMapTpl(mapId)?.nameId ?? "");
        btnKeyBuy.Grey(mapId == "");
        // An empty id means there is no next map to go to: the button turns grey and says so, and
        // neither it nor the panel gets an action. Otherwise both lead to the map.
        Action? go = mapId == "" ? null : () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.RiftSelectView);
            TaskDataManager.Instance.GotoMapID(mapId.ToInt());
        };
        Button(null, null, UtilsFunc.I18n(mapId == "" ? "ui.rift.continued" : "button.goto"), go);
        panelLock.OnTap(go);
    }

    /// <summary>Shows where a key leads, and what can be gathered there.</summary>
    void _ShowKeyDetail(TplRiftKey? key)
    {
        if (key is null) return;
        txtTitle.Value = UtilsFunc.I18n(key.nameId);
        rawMapIcon.SetTexture(moduleTpl.GetMapTpl(key.mapList.FirstOrDefault())?.icon);
        rawKeyIcon.SetPair(key.icon);
        // With three pictures and two resource types the third picture is hidden. A fourth type
        // would get no picture, as the pictures set the limit.
        for (int i = 0; i < rawRewards.Length; i++)
        {
            bool isThere = i < key.resTypeList.Length;
            rawRewards[i].Node.SetActive(isThere);
            if (!isThere || moduleTpl.GetMapResourceTypeTpl(key.resTypeList[i]) is not { itemId: var item }) continue;
            rawRewards[i].SetTexture(moduleTpl.GetItemTpl(item)?.icon);
            moduleView.BindTipsForItem(rawRewards[i].Node, item);
        }
    }
}
