/*
 * Shows one of three panels for a chest, picked by the field name in the row's paraname1: a raised
 * danger level, a key, or stones to choose from. Show passes the row and the chest to SetData,
 * which fills the matching panel and binds its open button. Each of those buttons ends in Open,
 * which asks the chest object to open and hides the window. The stone panel also takes calls from
 * a dragged stone, which sets _select_item; RefreshGetIcon then redraws the panel from it.
 */
namespace Town;

/// <summary>The window of a chest that has a price:
/// it raises the danger level of the guild mine, needs a key, or takes a stone that decides what is in it.</summary>
public sealed class ChestCertainView : LayoutBase
{
    /// <summary>
    /// An index into showList, used when no stone is chosen. Groups 0 to 2 belong to the stones, in
    /// the order of itemListCost.
    /// </summary>
    const int WITHOUT_STONE = 3; // the last group in the list of what can be in it
    /// <summary>
    /// Read with the index of the chosen stone in itemListCost, so both lists must keep the same
    /// order, and a fourth stone would need a fourth text.
    /// </summary>
    static readonly string[] STONE_TEXTS = ["ui.guildmine.chest.purple", "ui.guildmine.chest.yellow", "ui.guildmine.chest.blue"];

    public Node mask;
    public AwakePanel awake;
    public KeyPanel key;
    public StonePanel stone;

    TplMapChestParam? _paramTpl;
    BaseGameObjectData? _chest;

    /// <summary>The stone that lies in the chest; empty for none.</summary>
    string _select_item = "";

    [Serializable]
    public sealed class AwakePanel
    {
        public Node panel, btn_cancel, btn_ok;
        public Text lbl_awake;
    }

    [Serializable]
    public sealed class KeyPanel
    {
        public Node panel, btn_close, btn_open, enough;
        public Text lbl_chest, lbl_key, lbl_count;
        public Image icon_chest, icon_key;
    }

    [Serializable]
    public sealed class StonePanel
    {
        public Node panel, btn_close, btn_open, drop_area, add;
        public Image icon_chosen;
        public Text lbl_chosen;
        public ItemCostDragDropSurface surface;
        public ChestCertainItem[] items;
        public Drop[] drops;
    }

    /// <summary>One of the things that can be in the chest.</summary>
    [Serializable]
    public sealed class Drop
    {
        public Node drop, more;
        public Image icon;
    }

    public static void Show(TplMapChestParam paramTpl, BaseGameObjectData data) =>
        Open<ChestCertainView>(view => view.SetData(paramTpl, data));

    public override void OnShow()
    {
        awake.btn_cancel.OnTap(Hide);
        foreach (var panel in (Node[])[awake.panel, key.panel, stone.panel]) panel.SetActive(false);
        _select_item = "";
        Listen(EventConfig.BAG_INFO_UPDATE, FillAgain);
    }

    /// <summary>
    /// Leaves _select_item alone, so filling the window again keeps the stone that was chosen.
    /// </summary>
    public void SetData(TplMapChestParam paramTpl, BaseGameObjectData data)
    {
        _paramTpl = paramTpl;
        _chest = data;
        // The table stores the name of the field that holds the price, so renaming one of these
        // fields without changing the table leaves its panel hidden. An unknown name shows no
        // panel.
        awake.panel.SetActive(paramTpl.paraname1 == nameof(paramTpl.addAwakeValue));
        key.panel.SetActive(paramTpl.paraname1 == nameof(paramTpl.itemIdCost));
        stone.panel.SetActive(paramTpl.paraname1 == nameof(paramTpl.itemListCost));
        switch (paramTpl.paraname1)
        {
            case nameof(paramTpl.addAwakeValue): ShowAwake(paramTpl.addAwakeValue); break;
            case nameof(paramTpl.itemIdCost): ShowKey(paramTpl.itemIdCost); break;
            case nameof(paramTpl.itemListCost): ShowStones(); break;
        }
    }

    /// <param name="isFree">Whether nothing is spent. The chest then opens on any map.</param>
    void Open(string costItem, bool isFree = false)
    {
        // The chest object can be null, as for a sample without a place on the map; then the
        // window only closes.
        if (isFree || moduleMap.IsGuildMineMap()) (_chest?.mBaseGameObject as ChestGameObject)?.GetChest(costItem);
        Hide();
    }

    void ShowAwake(int value)
    {
        // The bonus is a percentage and its share is rounded up: a value of 10 with a bonus of 25
        // gives 10 + 3 = 13.
        value += (int)MathF.Ceiling(moduleGuildMine.GetBuffValueByParam(QMConfig.GMINEAWAKEVALUEADDRATIO) / 100f * value);
        awake.lbl_awake.Value = UtilsFunc.I18n("ui.guildmine.chest.awake", value);
        awake.btn_ok.OnTap(() => Open("", isFree: true));
    }

    void ShowKey(string keyId)
    {
        var chest = moduleTpl.GetMapChestTpl(_chest?.resource_id);
        var item = moduleTpl.GetItemTpl(keyId);
        int owned = moduleItem.GetItemCount(keyId);
        key.lbl_chest.Value = UtilsFunc.I18n(chest?.nameId ?? "");
        key.icon_chest.SetTexture(moduleTpl.GetMapChestAppearanceTpl(chest?.appearanceId)?.icon);
        key.lbl_key.Value = UtilsFunc.I18n(item?.nameId ?? "");
        key.icon_key.SetTexture(item?.icon);
        key.lbl_count.Value = $"{owned}/1";
        key.lbl_count.Color = SettingConfig.ColorOf(owned, 1);
        key.enough.SetActive(owned > 0);
        // The price is one key, so without any the button is hidden and Open can't be reached from
        // here.
        key.btn_open.SetActive(owned > 0);
        moduleView.BindTipsForReward(key.icon_key.Node, keyId, QMConfig.MAPITEM_TYPE_ITEM, 1);
        key.btn_open.OnTap(() => Open(keyId));
    }

    // ---- stones

    void ShowStones()
    {
        // A tap takes the stone out again; if none lies there, it also explains what to do.
        stone.drop_area.OnTap(() =>
        {
            if (string.IsNullOrEmpty(_select_item)) moduleView.ShowStaticTipsWithId("ui.guildmine.chest.stone");
            SetSelectSpecialItem("");
        });
        // Reads _select_item at the time of the tap, so a later choice needs no new binding.
        stone.btn_open.OnTap(() => Open(_select_item));
        RefreshGetIcon();
    }

    public void SetSelectSpecialItem(string itemId)
    {
        _select_item = itemId;
        RefreshGetIcon();
    }

    public void RefreshGetIcon()
    {
        if (_paramTpl is not { } row) return;
        string[] stones = row.itemListCost;
        // -1 when no stone is chosen; the branches below rely on that.
        int chosen = Array.IndexOf(stones, _select_item);
        stone.icon_chosen.Node.SetActive(chosen >= 0);
        stone.add.SetActive(chosen < 0);
        if (chosen >= 0) stone.icon_chosen.SetTexture(moduleTpl.GetItemTpl(_select_item)?.icon);
        stone.lbl_chosen.Value = UtilsFunc.I18n(chosen < 0 ? "ui.guildmine.chest.stone" : STONE_TEXTS[chosen]);

        string[] drops = Split(row.showList.ElementAtOrDefault(chosen < 0 ? WITHOUT_STONE : chosen));
        // Flags matched to the drops by position: "0,1" marks only the second one. Split drops
        // empty entries, so a blank flag would shift those after it.
        string[] more = chosen < 0 ? [] : Split(row.extraDropPosList.ElementAtOrDefault(chosen));
        for (int i = 0; i < stone.drops.Length; i++)
        {
            stone.drops[i].drop.Parent!.SetActive(i < drops.Length); // the others close the gap
            stone.drops[i].more.SetActive(more.ElementAtOrDefault(i) == "1");
            if (i < drops.Length) stone.drops[i].icon.SetTexture(moduleTpl.GetItemTpl(drops[i])?.icon);
        }
        // Filled again on each choice, because a cell's number leaves out the stone that lies in
        // the chest.
        stone.items.Show(stones.Length, (cell, i) => cell.SetData(stones[i], _select_item, i));
    }

    static string[] Split(string? list) => list?.Split(',', StringSplitOptions.RemoveEmptyEntries) ?? [];
}
